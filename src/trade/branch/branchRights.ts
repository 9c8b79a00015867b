import { APP_TYPE_USER } from '#/services/platform/appConstants';
import { authDisabled } from '#/services/rights/rights';

const may = (...names: string[]): boolean => names.some((name) => !authDisabled(name, { appType: APP_TYPE_USER }));

/** What a user may do with the branches of the company. */
export const mayEditBranchFees = (): boolean => may('企业-门店费用-编辑');
export const maySeeBranchPhone = (): boolean =>
  may('企业-门店管理-联系电话-查询', '企业-门店管理-档案门店-联系电话-查询');
export const mayEditBranchPhone = (): boolean =>
  may('企业-门店管理-联系电话-编辑', '企业-门店管理-档案门店-联系电话-编辑');
