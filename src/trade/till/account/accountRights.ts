import { eitherRight, may } from '#/services/rights/may';

/** Rights of the back office for managing till accounts. */
export const EDIT_ACCOUNTS = eitherRight('前台用户编辑', '设置管理-基础资料-前台用户-编辑');
export const DELETE_ACCOUNTS = eitherRight('前台用户删除', '设置管理-基础资料-前台用户-删除');
/** The right to bind accounts to the user, who can then create codes for them. */
export const BIND_ACCOUNTS = eitherRight('授权码编辑', 'Tamblo零售app-授权码-编辑');
export const mayEditAccounts = (): boolean => may(EDIT_ACCOUNTS);
export const mayDeleteAccounts = (): boolean => may(DELETE_ACCOUNTS);
export const mayBindAccounts = (): boolean => may(BIND_ACCOUNTS);
