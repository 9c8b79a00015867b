import { getSession } from '#/services/session/session';

/** Where the signed-in user works, and the departments that the user is limited to. */
export const ownScope = () => {
  const { branchNum, appUserDepartment } = getSession().user;
  return { branchNum, itemDepartment: appUserDepartment };
};

/** The same with the centre of the branch, whose stock is asked for, too. */
export const scopeWithCentre = () => ({ ...ownScope(), centerBranchNum: getSession().user.centerBranchNum });
