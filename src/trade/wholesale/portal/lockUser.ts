import { getSession } from '#/services/session/session';

/** Returns the signed-in client as the owner of locks. */
export function wholesaleClient() {
  const { bookCode, branchNum, userCode, userId, userName, appUserDepartment } = getSession().user;
  return { bookCode, branchNum, userCode, userId, userName, appUserDepartment, source: 'Tamblo零售APP' };
}
