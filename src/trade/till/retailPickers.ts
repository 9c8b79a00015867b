import { pickFrom } from '#/components/picker/pickFrom';
import type { RouteName } from '#/services/navigation/routes';
import type { Option } from '#/services/text/sharedEnums';
import type { GradedGoods } from '#/trade/goods/pickGrade';
import type { Grant } from '#/trade/till/account/privileges';
import type { PosRole } from '#/trade/till/account/systemRoleService';
import type { BranchGroup, CardType, TillEmployee, TillPaymentType } from '#/trade/till/retailBusinessService';
import type { PricedGoods, WorkingBranch } from '#/trade/till/retailGoods';

/**
 * Choices for tills. Like the functions of `components/picker/pickers.ts`, each returns the result of its screen, or
 * undefined when the user cancels. `value` is the current choice.
 */

type Screen = Extract<RouteName, `common/retail/${string}`>;

interface Many<Item> {
  value?: readonly Item[];
  /** False allows one choice at most. */
  multiple?: boolean;
  /** False makes the choice read-only. */
  editable?: boolean;
}

const many =
  <Item, Query extends object = object>(route: Screen) =>
  async (params: Many<Item> & Query = {} as Query): Promise<Item[] | undefined> =>
    (await pickFrom<[Item[]]>(route, params))?.[0];

/** A branch in the form of the retail service. */
export interface RetailBranch {
  branch_num: number;
  branch_name: string;
  branch_code?: string;
  branch_region_name?: string;
}

/** Open branches of the user. The choice may be empty. */
export const pickRetailBranches = many<RetailBranch>('common/retail/select-branches');
export const pickBranchGroups = many<BranchGroup>('common/retail/select-branch-group');
export const pickCardTypes = many<CardType>('common/retail/select-card-types');
/** Member levels by their ids. */
export const pickMemberLevels = many<Option<number>>('common/retail/select-crm-levels');
export const pickTillPaymentTypes = many<TillPaymentType>('common/retail/select-payment-types');
export const pickSchedules = many<Option<number>>('common/retail/select-schedule');
/** Sales staff of these branches. Default: all branches of the user. */
export const pickSalesStaff = many<TillEmployee & Option<number>, { branch_nums?: readonly number[] }>(
  'common/retail/select-sales-man',
);

/** Roles for accounts of this branch. */
export const pickPosRole = many<PosRole, { branch_num?: number }>('common/retail/select-pos-role');

/** The rights of an authorization code for this account. */
export const pickGrant = async (appUserNum: number, value: Grant): Promise<Grant | undefined> =>
  (await pickFrom<[Grant]>('common/retail/select-pos-auth', { appUserNum, value }))?.[0];

/** Lets the user choose one product by a press or a scan, and a grade if it has grades. */
export const pickPricedGoods = async (branch: WorkingBranch): Promise<GradedGoods<PricedGoods> | undefined> => {
  const picked = await pickFrom<[PricedGoods, GradedGoods<PricedGoods>['grade']]>(
    'common/retail/select-promotion-goods',
    { branch },
    'onPress',
  );
  return picked && { goods: picked[0], grade: picked[1] };
};
