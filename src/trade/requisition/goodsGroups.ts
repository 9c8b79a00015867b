import { Modal } from '#/components/overlay/Modal';
import type { CategoryTreeNode } from '#/services/goods/categoryTree';
import { categoriesAtLevel, categoryTree } from '#/services/goods/categoryTree';
import { getBrands, getLabels } from '#/services/goods/goodsService';
import { getSuppliers } from '#/services/partners/partners';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Cart } from '#/trade/requisition/cart';
import {
  getItemDepartment,
  getOverdueCategories,
  getRequisitionCategories,
} from '#/trade/requisition/requestGoodsService';

/** The groups of requisition goods. */
export enum ReplenishForm {
  Category,
  Template,
  Department,
  Supplier,
  Brand,
  MainSupplier,
}

/** The property that the goods of a group share. */
type GroupKind =
  | 'overdue'
  | 'label'
  | 'new'
  | 'recommended'
  | 'promoted'
  | 'template'
  | 'supplier'
  | 'mainSupplier'
  | 'brand'
  | 'department'
  | 'category';

export interface GoodsGroup {
  kind: GroupKind;
  /** The name or number of the group, or the codes of a category. */
  value: string;
  /** The goods of this label have a manual order. */
  isSorted?: boolean;
}

export interface GoodsGroups {
  menu: CategoryTreeNode[];
  /** Groups by the keys of the menu. */
  groups: Map<string, GoodsGroup>;
  /** The number of goods that weren't ordered for too long. */
  overdueCount: number;
  /** Categories whose goods may be ordered above the stock of the centre. */
  overStock: ReadonlySet<string | undefined>;
  /** The property by which the menu counts the lines of the requisition. */
  countedBy: ReplenishForm;
}

type Entry = GoodsGroup & { label: string; children?: Entry[] };

/**
 * Keys begin with the kind, as a brand may have the name of a fixed group. Categories keep their codes, by which lines
 * are counted.
 */
const keyOf = ({ kind, value }: GoodsGroup): string =>
  kind === 'category' ? value : kind === 'overdue' ? `overdue,${value}` : `${kind}:${value}`;

const fromTree =
  (kind: 'category' | 'overdue') =>
  ({ key, label, children }: CategoryTreeNode): Entry => ({
    kind,
    value: key,
    label,
    children: children.map(fromTree(kind)),
  });

const ADD_ON = 1;
const OTHERWISE = [ReplenishForm.Supplier, ReplenishForm.MainSupplier, ReplenishForm.Brand, ReplenishForm.Department];

async function grouped(form: ReplenishForm, cart: Cart): Promise<Entry[]> {
  const { user } = getSession();
  const { branchNum, requestBatchId } = cart;
  switch (form) {
    case ReplenishForm.Supplier:
    case ReplenishForm.MainSupplier: {
      const kind = form === ReplenishForm.Supplier ? 'supplier' : 'mainSupplier';
      const suppliers = await getSuppliers({ offset: 0, limit: 9999 });
      return suppliers.map(({ supplierNum, supplierName }) => ({
        kind,
        value: String(supplierNum),
        label: supplierName,
      }));
    }
    case ReplenishForm.Brand:
      return (await getBrands()).map(({ posItemBrandName: name }) => ({ kind: 'brand', value: name, label: name }));
    case ReplenishForm.Department: {
      const own = user.appUserDepartment?.split(',').filter(Boolean) ?? [];
      const names = own.length
        ? own
        : (await getItemDepartment({ branchNum, requestBatchId, itemDepartment: user.appUserDepartment })).map(
            ({ itemDepartmentName }) => itemDepartmentName,
          );
      return names.map((name) => ({ kind: 'department', value: name, label: name }));
    }
    default:
      return [];
  }
}

function readCategories({ branchNum, requestBatchId, requestOrderType }: Cart) {
  const { user } = getSession();
  const offersDormant = hasFeature('sleepItemFilter');
  return getRequisitionCategories({
    branchNum,
    itemDepartment: user.appUserDepartment,
    requestBatchId,
    ...(requestOrderType === ADD_ON && {
      requestAdd: true,
      ...(offersDormant && { filterTypeFilterSleepItem: false }),
    }),
  });
}

async function templates(): Promise<Entry[]> {
  const found = await getLabels(1);
  if (!found.length) Modal.error($t({ defaultMessage: '未设置要货模板' }));
  return found.map(({ paramName }) => ({ kind: 'template', value: paramName, label: paramName }));
}

async function overdue(cart: Cart, byCategory: boolean): Promise<{ group?: Entry; count: number }> {
  const { user, setting } = getSession();
  if (!setting.appShowMonthNoRequestItem) return { count: 0 };
  const { itemCount, itemCategories } = await getOverdueCategories({
    branchNum: cart.branchNum,
    itemDepartment: user.appUserDepartment,
    requestBatchId: cart.requestBatchId,
    loginBranchNum: user.branchNum,
    ...(setting.itemRequestByFatherItem && { filterItemTypeQuery: '4,5,6,11' }),
  });
  const level = setting.appMaxCategoryLevelSet || 1;
  const children = byCategory ? categoriesAtLevel(categoryTree(itemCategories), level).map(fromTree('overdue')) : [];
  return {
    group: { kind: 'overdue', value: '', label: $t({ defaultMessage: '超期未订货' }), children },
    count: itemCount,
  };
}

/** Reads the menu of goods groups for a shop. */
export async function readGoodsGroups(cart: Cart): Promise<GoodsGroups> {
  const { preferences, setting } = getSession();
  const own = preferences.replenishmentUseTemplate ? await templates() : [];
  const form: ReplenishForm = own.length ? ReplenishForm.Template : preferences.replenishForm;
  const isByCategory = !own.length && !OTHERWISE.includes(form);
  const [chosen, categories, labels, { group: late, count }] = await Promise.all([
    own.length ? own : grouped(form, cart),
    isByCategory ? readCategories(cart) : [],
    getLabels(2, cart.branchNum),
    overdue(cart, isByCategory),
  ]);
  const fixed: (Entry | false | undefined)[] = [
    late,
    ...labels
      .filter(({ appType }) => appType)
      .map(
        ({ itemLabelNum, paramName, appItemSortBySerial }): Entry => ({
          kind: 'label',
          value: String(itemLabelNum),
          label: paramName,
          isSorted: appItemSortBySerial,
        }),
      ),
    { kind: 'new', value: '', label: $t({ defaultMessage: '新品' }) },
    setting.appShowRecommendedCategoryFlag && {
      kind: 'recommended',
      value: '',
      label: $t({ defaultMessage: '推荐商品' }),
    },
    setting.appRequestShowPolicyCategoryFlag && {
      kind: 'promoted',
      value: '',
      label: $t({ defaultMessage: '促销商品' }),
    },
  ];
  const groups = new Map<string, GoodsGroup>();
  const noted = ({ label, children = [], ...group }: Entry): CategoryTreeNode => {
    const key = keyOf(group);
    groups.set(key, group);
    return { key, label, children: children.map(noted) };
  };
  const level = setting.appMaxCategoryLevelSet || 1;
  const shelves = categoriesAtLevel(categoryTree(categories), level).map(fromTree('category'));
  const menu = [...fixed.filter((entry) => !!entry), ...chosen, ...shelves].map(noted);
  const exceeding = categories.filter(({ requestOverCenterInventoryQty }) => requestOverCenterInventoryQty);
  return {
    menu,
    groups,
    overdueCount: count,
    overStock: new Set(exceeding.map(({ categoryCode }) => categoryCode)),
    countedBy: form,
  };
}
