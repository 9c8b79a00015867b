import { arrivals } from '#/screens/report/arrival-rate-report/arrival';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DetailScreen } from '#/trade/report/DetailScreen';
import { byGoods } from '#/trade/report/groups';
import type { ReportGroup, ShownReport } from '#/trade/report/report';
import { categoriesFilter, departmentsFilter, goodsFilter } from '#/trade/report/usualFilters';

export type Params = Partial<ShownReport>;

const BRANCHES = 'report/arrival-rate-report/branches';

const groups = (): ReportGroup[] => [
  byGoods({
    key: 'itemNum',
    title: $t({ defaultMessage: '商品' }),
    params: { itemEnName: 'VISIBLE', summary: '商品' },
    search: { placeholder: $t({ defaultMessage: '输入商品名称搜索' }), param: 'filterItemName', remembers: true },
    link: BRANCHES,
    // A scanned product may not match the typed search.
    narrows: (key, { values }) => ({
      itemNums: [Number(key)],
      ...(!values && { itemDepartments: undefined, itemCategoryCodes: undefined }),
    }),
  }),
  {
    key: 'itemDepartment',
    title: $t({ defaultMessage: '部门' }),
    primaryKey: 'itemDepartment',
    labelKey: 'itemDepartment',
    params: { summary: '部门' },
  },
  {
    key: 'categoryCode',
    title: $t({ defaultMessage: '类别' }),
    primaryKey: 'categoryCode',
    labelKey: 'categoryName',
    params: { summary: '类别' },
  },
];

const filters = () => [goodsFilter(), departmentsFilter('itemDepartments'), categoriesFilter('itemCategoryCodes')];

/** Shows the arrived part of each product, or of the goods of a department or category. */
const ArrivedGoods = (props: ScreenProps<Params>) => (
  <DetailScreen
    {...props}
    query={{ sort: 'requestQty' }}
    report={{ ...arrivals(groups()), filters: filters() }}
    hasFields={false}
    scannerLink={BRANCHES}
    alwaysScans
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'report/arrival-rate-report/goods',
  component: ArrivedGoods,
  options: { title: $t({ defaultMessage: '到货率分析明细' }) },
});
