import { Modal } from '#/components/overlay/Modal';
import { may, noRight, type Right } from '#/services/rights/may';

/** For what is pressed: whether the user holds the right. Shows why nothing happens where it is missing. */
export function isAllowed(right: Right, refusal = noRight()): boolean {
  const isHeld = may(right);
  if (!isHeld) Modal.error(refusal);
  return isHeld;
}
