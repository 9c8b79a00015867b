import { authDisabled } from '#/services/rights/rights';

/** What a user of the back office may do with the accounts of tills. */
export const mayEditAccounts = (): boolean => !authDisabled('设置管理-基础资料-前台用户-编辑', {}, '前台用户编辑');
export const mayDeleteAccounts = (): boolean => !authDisabled('设置管理-基础资料-前台用户-删除', {}, '前台用户删除');
/** Binds accounts to the user, who then makes codes for them. */
export const mayBindAccounts = (): boolean => !authDisabled('Tamblo零售app-授权码-编辑', {}, '授权码编辑');
