import { getNotices } from '#/services/commonService/messages';
import { getSession } from '#/services/session/session';

/** The notices for the user's branch and roles. */
export function findNotices() {
  const { branchNum, roleIds } = getSession().user;
  return getNotices(branchNum, { roleId: roleIds?.length ? roleIds.join(',') : undefined });
}
