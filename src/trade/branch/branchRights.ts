import { eitherRight, may } from '#/services/rights/may';
import { EDIT_BRANCH } from '#/services/user/userCenterService';

const holds = (...names: string[]): boolean => may(eitherRight(undefined, names, 'USER_MIX'));

/** What a user may do with the branches of the company. */
export const mayEditBranchFees = (): boolean => holds('企业-门店费用-编辑');
export const maySeeBranchPhone = (): boolean =>
  holds('企业-门店管理-联系电话-查询', '企业-门店管理-档案门店-联系电话-查询');
export const mayEditBranchPhone = (): boolean => holds(...EDIT_BRANCH);
