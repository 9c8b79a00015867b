import { getSession } from '#/services/session/session';

/** The branch of the signed-in user, and the departments that the user is limited to. */
export const ownScope = () => {
  const { branchNum, appUserDepartment } = getSession().user;
  return { branchNum, itemDepartment: appUserDepartment };
};

/** The same with the centre of the branch, whose stock is read, too. */
export const scopeWithCentre = () => ({ ...ownScope(), centerBranchNum: getSession().user.centerBranchNum });
