import { Modal } from '#/components/overlay/Modal';
import { type AuthoritySpec, authUser } from '#/services/rights/authority';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** For what is pressed: whether the user holds the right. Shows why nothing happens where it is missing. */
export function isAllowed(
  right: AuthoritySpec,
  refusal = $t({ defaultMessage: '当前用户无权限，请联系管理员' }),
): boolean {
  const isHeld = authUser(getSession().user.privileges, right);
  if (!isHeld) Modal.error(refusal);
  return isHeld;
}
