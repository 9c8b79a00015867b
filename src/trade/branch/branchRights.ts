import { type AppRight, eitherRight, may } from '#/services/rights/may';
import { EDIT_BRANCH } from '#/services/user/userCenterService';

const ofCompany = (...names: string[]): AppRight => eitherRight(undefined, names, 'USER_MIX');
const holds = (...names: string[]): boolean => may(ofCompany(...names));

/** The rights for the company's branches. */
export const EDIT_BRANCH_FEES = ofCompany('企业-门店费用-编辑');
export const mayEditBranchFees = (): boolean => may(EDIT_BRANCH_FEES);
export const maySeeBranchPhone = (): boolean =>
  holds('企业-门店管理-联系电话-查询', '企业-门店管理-档案门店-联系电话-查询');
export const mayEditBranchPhone = (): boolean => holds(...EDIT_BRANCH);
