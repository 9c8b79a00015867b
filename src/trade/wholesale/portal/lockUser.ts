import { getSession } from '#/services/session/session';

/** The signed-in client as locks of wholesale documents name it. */
export function wholesaleClient() {
  const { bookCode, branchNum, userCode, userId, userName, appUserDepartment } = getSession().user;
  return { bookCode, branchNum, userCode, userId, userName, appUserDepartment, source: 'Tamblo零售APP' };
}
