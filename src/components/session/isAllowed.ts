import { Modal } from '#/components/overlay/Modal';
import { may, noRight, type Right } from '#/services/rights/may';

/** Returns whether the user holds the right for a press, and shows what is missing otherwise. */
export function isAllowed(right: Right, refusal = noRight()): boolean {
  const isHeld = may(right);
  if (!isHeld) Modal.error(refusal);
  return isHeld;
}
