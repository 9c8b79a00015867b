import { CheckRows } from '#/components/filter/CheckRows';
import type { FilterField } from '#/components/filter/filterField';
import { PriceInterval, type PriceRange, sortedRange } from '#/components/filter/PriceInterval';
import type { CategoryTreeNode } from '#/services/goods/categoryTree';
import type { GoodsQuery, SingleParam } from '#/services/goods/goodsService';
import { setPreferences } from '#/services/session/preferences';
import { dispatch, getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';

type GoodsLabel = Pick<SingleParam, 'itemLabelNum' | 'paramName'>;

type Switch = 'enableOnlineWholesale' | 'filterRequestNoStock' | 'replenishOnlyNew';
const SWITCHES: readonly Switch[] = ['enableOnlineWholesale', 'filterRequestNoStock', 'replenishOnlyNew'];

/** The filters of the catalogue. */
export interface CatalogueFilter {
  switches: readonly Switch[];
  price: PriceRange;
  tags: readonly Option<number>[];
  goodsSort: string;
}

const switches = (): Option<Switch>[] => [
  { value: 'enableOnlineWholesale', label: $t({ defaultMessage: '过滤不允许在线批发商品' }) },
  { value: 'filterRequestNoStock', label: $t({ defaultMessage: '过滤中心无库存商品' }) },
  { value: 'replenishOnlyNew', label: $t({ defaultMessage: '仅查看新品' }) },
];

/** The filter after "重置", which shows the whole catalogue. */
export const wholeCatalogue: CatalogueFilter = { switches: [], price: [], tags: [], goodsSort: 'itemAppSequence' };

/** Returns the first filter, with the switches as the user has last set them. */
export function initialCatalogueFilter(): CatalogueFilter {
  const { wholesale } = getSession().preferences.filter;
  return { ...wholeCatalogue, switches: SWITCHES.filter((name) => wholesale[name]) };
}

const isOn = ({ switches: chosen }: CatalogueFilter, name: Switch): boolean => chosen.includes(name);

export function keepSwitches(chosen: CatalogueFilter): void {
  const { filter } = getSession().preferences;
  const wholesale = Object.fromEntries(SWITCHES.map((name) => [name, isOn(chosen, name)])) as Record<Switch, boolean>;
  if (SWITCHES.some((name) => filter.wholesale[name] !== wholesale[name])) {
    dispatch(setPreferences({ filter: { ...filter, wholesale } }));
  }
}

const staffSorts = (): Option[] => [
  { value: 'itemAppSequence', label: $t({ defaultMessage: '总部排序' }) },
  { value: 'itemCode', label: $t({ defaultMessage: '商品代码' }) },
  { value: 'itemName', label: $t({ defaultMessage: '商品名称' }) },
];

/** Returns the orders in which a client can sort the goods. */
export const clientSorts = (): Option[] => [
  { value: 'itemAppSequence', label: $t({ defaultMessage: '总部排序' }) },
  { value: 'itemPriceAsc', label: $t({ defaultMessage: '低价优先' }) },
  { value: 'itemPriceDesc', label: $t({ defaultMessage: '高价优先' }) },
  { value: 'itemCreateTime', label: $t({ defaultMessage: '最新上架' }) },
];

export const catalogueFields = (
  labels: readonly GoodsLabel[],
  { hidden, sorts = staffSorts() }: { hidden?: Switch; sorts?: Option[] } = {},
): FilterField<CatalogueFilter>[] => [
  {
    key: 'switches',
    label: $t({ defaultMessage: '商品查询' }),
    render: (filter, change) => (
      <CheckRows
        options={switches().filter(({ value }) => value !== hidden)}
        value={filter.switches}
        onChange={change}
      />
    ),
  },
  {
    key: 'price',
    label: $t({ defaultMessage: '价格区间' }),
    render: ({ price }, change) => <PriceInterval value={price} onChange={change} />,
  },
  {
    key: 'tags',
    type: 'checkbox',
    label: $t({ defaultMessage: '商品标签' }),
    group: labels.map(({ paramName, itemLabelNum }) => ({ label: paramName, value: itemLabelNum })),
  },
  {
    key: 'goodsSort',
    type: 'radio',
    label: $t({ defaultMessage: '商品排序' }),
    group: sorts,
  },
];

/** Choices that need more than the name of a field to sort by. */
const SORTS: Record<string, Pick<GoodsQuery, 'sortField' | 'sortType'>> = {
  itemPriceAsc: { sortField: 'itemWholesalePrice', sortType: 'asc' },
  itemPriceDesc: { sortField: 'itemWholesalePrice', sortType: 'desc' },
  itemCreateTime: { sortField: 'itemCreateTime', sortType: 'desc' },
};

export function catalogueQuery(filter: CatalogueFilter): GoodsQuery {
  // A price of 0 is no limit either.
  const [from, to] = filter.price;
  const [minPrice, maxPrice] = sortedRange([from || undefined, to || undefined]);
  return {
    itemWholesaleFlag: isOn(filter, 'enableOnlineWholesale') || undefined,
    filterInverytoryAmountZero: isOn(filter, 'filterRequestNoStock'),
    queryOnlyNew: isOn(filter, 'replenishOnlyNew'),
    minPrice,
    maxPrice,
    itemLabelNums: filter.tags.map(({ value }) => value).join(',') || undefined,
    ...(SORTS[filter.goodsSort] ?? { sortField: filter.goodsSort, sortType: 'asc' }),
  };
}

const BY_LABEL = 'itemLabelNums=';

/** Entries of the menu that aren't categories, with the queries for their goods. */
const specials: Record<string, GoodsQuery> = {
  __new__: { queryOnlyNew: true },
  _new_: { queryOnlyNew: true },
  __recent__: { queryRecentOrder: true },
  __promote__: { queryRecommend: false, queryRecommendPage: true },
};

/** Returns the query of an entry that isn't a category, or undefined for a category. */
export const specialQuery = (key: string): GoodsQuery | undefined =>
  key.startsWith(BY_LABEL) ? { itemLabelNums: key.slice(BY_LABEL.length) } : specials[key];

const entry = (key: string, label: string): CategoryTreeNode => ({ key, label, children: [] });
export const newGoodsEntry = () => entry('__new__', $t({ defaultMessage: '新品' }));
const byLabel = ({ itemLabelNum, paramName }: GoodsLabel) => entry(`${BY_LABEL}${itemLabelNum}`, paramName);
export const usualGoods = () => [
  entry('__recent__', $t({ defaultMessage: '最近订购' })),
  entry('__promote__', $t({ defaultMessage: '推荐' })),
];

/** Returns the menu: labels, then new, recent and recommended goods, then categories. Empty without categories. */
export function catalogueMenu(labels: readonly SingleParam[], tree: readonly CategoryTreeNode[]): CategoryTreeNode[] {
  if (!tree.length) return [];
  const shown = labels.filter(({ appType }) => appType === true);
  return [...shown.map(byLabel), newGoodsEntry(), ...usualGoods(), ...tree];
}

/** Returns the menu for a client, where new goods are one of the categories. */
export const clientMenu = (
  labels: readonly (GoodsLabel & { appWholesaleBookType?: boolean })[],
  tree: readonly CategoryTreeNode[],
): CategoryTreeNode[] => [
  ...labels.filter(({ appWholesaleBookType }) => appWholesaleBookType === true).map(byLabel),
  ...usualGoods(),
  ...tree,
];
