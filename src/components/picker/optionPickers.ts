import {
  type BranchName,
  pickBranch,
  pickBranches,
  pickBrandByTap,
  pickBrands,
  pickCategories,
  pickClient,
  pickEmployee,
  pickGoods,
  pickOptions,
  pickOwnBranch,
  pickSettlementTypes,
  pickSupplier,
  pickSuppliers,
  pickUser,
  pickUsers,
} from '#/components/picker/pickers';
import { type Brand, getLabels } from '#/services/goods/goodsService';
import type { AppUser } from '#/services/partners/partners';
import type { Employee } from '#/services/partners/wholesaleClients';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import type { BranchFields } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import type { Option } from '#/services/text/sharedEnums';

/**
 * Pickers for filters, which hold their choice as options of name and key: `{ key: 'supplier', type: 'select', group:
 * () => supplierOption({ queryPool: true }) }` and `{ key: 'goods', type: 'multi-select', group: ({ goods }) =>
 * goodsOptions(goods) }`.
 */

const GOODS_LABELS = 2;

/** Turns the picker for one record into one for an option. */
const option =
  <Item, Params extends unknown[], Value>(
    pick: (...params: Params) => Promise<Item | undefined>,
    optionOf: (item: Item) => Option<Value>,
  ) =>
  async (...params: Params): Promise<Option<Value> | undefined> => {
    const picked = await pick(...params);
    return picked && optionOf(picked);
  };

/** Turns the picker that ticks the chosen record into one for an option. */
const chosenOption =
  <Item, Query extends object, Value>(
    pick: (params: { value?: Item } & Query) => Promise<Item | undefined>,
    optionOf: (item: Item) => Option<Value>,
    itemOf: (option: Option<Value>) => Item,
  ) =>
  async (chosen?: Option<Value>, query: Query = {} as Query): Promise<Option<Value> | undefined> => {
    const picked = await pick({ ...query, value: chosen && itemOf(chosen) });
    return picked && optionOf(picked);
  };

/** Turns the picker for a list of records into one that takes and returns options. */
const options =
  <Item, Query extends object, Value>(
    pick: (params?: { value?: readonly Item[] } & Query) => Promise<Item[] | undefined>,
    optionOf: (item: Item) => Option<Value>,
    itemOf: (option: Option<Value>) => Item,
  ) =>
  async (chosen: readonly Option<Value>[] = [], query: Query = {} as Query): Promise<Option<Value>[] | undefined> =>
    (await pick({ ...query, value: chosen.map(itemOf) }))?.map(optionOf);

const ofBranch = ({ branchNum, branchName }: BranchName): Option<number> => ({
  value: branchNum,
  label: branchName,
});
const branchOf = ({ value, label }: Option<number>) => ({ branchNum: value, branchName: label });

/** The branch that the user works for. */
export const usersBranch = (): Option<number> => ofBranch(getSession().user);

const hasTills = ({ branchNum, branchRdc }: BranchFields): boolean => branchNum !== HEAD_OFFICE && !branchRdc;

/** The default shop for lists about tills. For head office or a centre it is the user's first shop. */
export const usersShop = (): Option<number> => {
  const { user } = getSession();
  return ofBranch((!hasTills(user) && user.branchs.find(hasTills)) || user);
};

export const branchOption = option(pickBranch<BranchName>, ofBranch);
export const branchOptions = options(pickBranches, ofBranch, branchOf);
/** One of the user's branches, found by its name. */
export const searchOwnBranch = () =>
  branchOption({
    fetch: async (text) => getSession().user.branchs.filter(({ branchName }) => mentions(text, branchName)),
  });
/** One of the user's branches; the present one is ticked. */
export const ownBranchOption = chosenOption(pickOwnBranch, ofBranch, branchOf);

export const goodsOptions = options(
  pickGoods,
  ({ itemNum, itemName }) => ({ value: itemNum, label: itemName }),
  ({ value, label }) => ({ itemNum: value, itemName: label }),
);
const ofBrand = (brand: Brand): Option => ({ value: brand.posItemBrandCode, label: brand.posItemBrandName });
export const brandOption = option(pickBrandByTap, ofBrand);
export const brandOptions = options(pickBrands, ofBrand, ({ value, label }) => ({
  posItemBrandCode: value,
  posItemBrandName: label,
}));
export const categoryOptions = async (chosen: readonly Option[] = []): Promise<Option[] | undefined> => {
  const picked = await pickCategories({ value: chosen.map(({ value }) => value) });
  return picked?.map(({ categoryCode, categoryName }) => ({ value: categoryCode, label: categoryName }));
};

/** The labels that goods carry. */
export const goodsLabelOptions = (chosen?: readonly Option<number>[]): Promise<Option<number>[] | undefined> =>
  pickOptions({
    title: $t({ defaultMessage: '商品标签' }),
    value: chosen,
    fetch: async () =>
      (await getLabels(GOODS_LABELS)).map(({ paramName, itemLabelNum = 0 }) => ({
        label: paramName,
        value: itemLabelNum,
      })),
  });

const ofSupplier = (supplier: { supplierNum: number; supplierName: string }): Option<number> => ({
  value: supplier.supplierNum,
  label: supplier.supplierName,
});
export const supplierOption = option(pickSupplier, ofSupplier);
export const supplierOptions = options(pickSuppliers, ofSupplier, ({ value, label }) => ({
  supplierNum: value,
  supplierName: label,
}));
export const clientOption = option(pickClient, ({ clientFid, clientName }) => ({
  value: clientFid,
  label: clientName,
}));

type EmployeeName = Pick<Employee, 'employeeNum' | 'employeeName'>;
const ofEmployee = ({ employeeNum, employeeName }: EmployeeName) => ({ value: employeeNum, label: employeeName });
const employeeOf = ({ value, label }: Option<number>) => ({ employeeNum: value, employeeName: label });
export const employeeOption = chosenOption(pickEmployee, ofEmployee, employeeOf);

type UserName = Pick<AppUser, 'appUserNum' | 'appUserName'>;
const ofUser = ({ appUserNum, appUserName }: UserName) => ({ value: appUserNum, label: appUserName });
const userOf = ({ value, label }: Option<number>) => ({ appUserNum: value, appUserName: label });
export const userOption = chosenOption(pickUser, ofUser, userOf);
export const userOptions = options(pickUsers, ofUser, userOf);

/** Limits employees and users to those of the user's branches. */
export const inOwnBranches = () => ({
  branchNums: getSession()
    .user.branchs.map(({ branchNum }) => branchNum)
    .join(),
});

export const settlementTypeOptions = options(
  pickSettlementTypes,
  ({ id, name }) => ({ value: id, label: name ?? '' }),
  ({ value, label }) => ({ id: value, name: label }),
);
