import { CheckRows } from '#/components/filter/CheckRows';
import type { FilterField } from '#/components/filter/filterField';
import { pickOptions } from '#/components/picker/pickers';
import { getLabels } from '#/services/goods/goodsService';
import { setItem } from '#/services/session/preferences';
import { dispatch, getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import type { Cart } from '#/trade/requisition/cart';
import { ReplenishForm } from '#/trade/requisition/goodsGroups';
import { getItemDepartment } from '#/trade/requisition/requestGoodsService';

const SWITCHES = [
  'filterRequestTime',
  'filterRequestNoStock',
  'replenishOnlyNew',
  'queryInverytoryAmountZero',
] as const;

type Switch = (typeof SWITCHES)[number];

export interface RequestGoodsFilter {
  replenishForm: ReplenishForm;
  goodsSort: string;
  queryFileds: Switch[];
  departments: Option[];
  tags: Option<number>[];
}

/** The filter after "重置". */
export const usualGoodsFilter: RequestGoodsFilter = {
  replenishForm: ReplenishForm.Category,
  goodsSort: 'itemAppSequence',
  queryFileds: [],
  departments: [],
  tags: [],
};

export function firstGoodsFilter(): RequestGoodsFilter {
  const { preferences } = getSession();
  return {
    ...usualGoodsFilter,
    replenishForm: preferences.replenishForm,
    goodsSort: preferences.goodsSort,
    queryFileds: SWITCHES.filter((name) => preferences[name]),
  };
}

/** Stores grouping, order and switches for later visits. */
export function keepGoodsFilter({ replenishForm, goodsSort, queryFileds }: RequestGoodsFilter): void {
  const switches = Object.fromEntries(SWITCHES.map((name) => [name, queryFileds.includes(name)]));
  dispatch(setItem({ replenishForm, goodsSort, ...switches }));
}

const switches = (): Option<Switch>[] => [
  { value: 'filterRequestTime', label: $t({ defaultMessage: '过滤未到要货时间的商品' }) },
  ...(getSession().setting.requestCenterInvenoryIgnore
    ? []
    : [{ value: 'filterRequestNoStock' as const, label: $t({ defaultMessage: '过滤中心无库存商品' }) }]),
  { value: 'replenishOnlyNew', label: $t({ defaultMessage: '仅查看新品' }) },
  { value: 'queryInverytoryAmountZero', label: $t({ defaultMessage: '仅查看门店无库存商品' }) },
];

export function goodsFilterFields(cart: Cart): FilterField<RequestGoodsFilter>[] {
  const { setting, user } = getSession();
  const { branchNum, requestBatchId } = cart;
  return [
    {
      key: 'replenishForm',
      type: 'radio',
      label: $t({ defaultMessage: '商品分组' }),
      group: [
        { value: ReplenishForm.Category, label: $t({ defaultMessage: '类别' }) },
        { value: ReplenishForm.Department, label: $t({ defaultMessage: '部门' }) },
        { value: ReplenishForm.Supplier, label: $t({ defaultMessage: '供应商' }) },
        { value: ReplenishForm.MainSupplier, label: $t({ defaultMessage: '主供应商' }) },
        { value: ReplenishForm.Brand, label: $t({ defaultMessage: '品牌' }) },
      ],
    },
    {
      key: 'goodsSort',
      type: 'radio',
      label: $t({ defaultMessage: '排序' }),
      group: [
        { value: 'itemAppSequence', label: $t({ defaultMessage: '总部排序' }) },
        { value: 'itemCode', label: $t({ defaultMessage: '商品代码' }) },
        { value: 'itemName', label: $t({ defaultMessage: '商品名称' }) },
        { value: 'itemCreateTime', label: $t({ defaultMessage: '建档时间' }) },
        ...(setting.appRequestBoundGoods
          ? [{ value: 'sevenDayOutQty', label: $t({ defaultMessage: '总部销量' }) }]
          : []),
        { value: 'itemBarcode', label: $t({ defaultMessage: '商品条码' }) },
      ],
    },
    {
      key: 'queryFileds',
      label: $t({ defaultMessage: '商品筛选' }),
      render: ({ queryFileds }, change) => <CheckRows options={switches()} value={queryFileds} onChange={change} />,
    },
    {
      key: 'departments',
      type: 'multi-select',
      label: $t({ defaultMessage: '部门' }),
      group: ({ departments }) =>
        pickOptions({
          title: $t({ defaultMessage: '部门' }),
          value: departments,
          fetch: async () =>
            (await getItemDepartment({ branchNum, requestBatchId, itemDepartment: user.appUserDepartment })).map(
              ({ itemDepartmentName: name }) => ({ value: name, label: name }),
            ),
        }),
    },
    {
      key: 'tags',
      type: 'multi-select',
      label: $t({ defaultMessage: '商品标签' }),
      group: ({ tags }) =>
        pickOptions({
          title: $t({ defaultMessage: '商品标签' }),
          value: tags,
          fetch: async () =>
            (await getLabels(2, branchNum))
              .filter(({ appType }) => appType)
              .map(({ itemLabelNum = 0, paramName }) => ({ value: itemLabelNum, label: paramName })),
        }),
    },
  ];
}
