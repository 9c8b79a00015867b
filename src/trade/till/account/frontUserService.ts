import { isGone, once } from '#/documents/takeOnce';
import { backOffice } from '#/services/http/calls';
import { DELETE_ACCOUNTS, EDIT_ACCOUNTS } from '#/trade/till/account/accountRights';
import type { PosRole } from '#/trade/till/account/systemRoleService';
import type { BranchGroup } from '#/trade/till/retailBusinessService';
import type { RetailBranch } from '#/trade/till/retailPickers';

/** An account for signing in at the tills of a branch. */
export interface FrontUser {
  /** Absent before the first save. */
  app_user_num?: number;
  /** The sign-in name of the cashier. */
  app_user_code: string;
  app_user_name: string;
  app_user_password?: string;
  branch: RetailBranch;
  system_role?: PosRole;
  branch_groups?: BranchGroup[];
  app_user_enable: boolean;
  app_user_authorize_card: string;
  /** The largest discount of a manager, as an amount or a rate. The other one is 0. */
  user_max_discount?: number;
  user_max_discount_rate?: number;
  /** The largest discount rate that the cashier can type. */
  app_user_max_hand_discount?: number;
  /** The number of orders that can be suspended at once. */
  user_max_order_number?: number;
  /** Allows signing in at terminals with a touch screen. */
  touch_posuser: boolean;
}

/** A saved account. */
export interface SavedFrontUser extends FrontUser {
  app_user_num: number;
}

export interface FrontUserForm extends FrontUser {
  branch_num: number;
  branch_group_nums: number[];
  system_role_num?: number;
}

interface FrontUserQuery {
  keywords: string;
  branch_nums: number[];
  /** Begins with 1. */
  page_number: number;
  page_size: number;
}

const accounts = backOffice('/vireon-retail/quorix.retail.business.appuser.', 'result');

export const appUserPage = accounts.postList<SavedFrontUser, FrontUserQuery>('page');
export const appUserRead = accounts.get<SavedFrontUser, { app_user_num: number }>('read');
export const appUserSave = accounts.post<void, FrontUserForm>('save', { right: EDIT_ACCOUNTS });
export const appUserDelete = once(
  accounts.post<void, { app_user_num: number }>('delete', { right: DELETE_ACCOUNTS }),
  isGone(appUserRead),
);
/** Returns an unused code, or an empty text. */
export const createAppUserCode = accounts.post<string | undefined, { branch_num: number }>('createappusercode');
