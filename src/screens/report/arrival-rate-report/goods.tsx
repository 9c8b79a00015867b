import { useState } from 'react';
import { scanByCamera } from '#/components/media/CameraScanner';
import { Scanner } from '#/devices/scanner/Scanner';
import { ARRIVALS, arrivalColumns, arrivalRight } from '#/screens/report/arrival-rate-report/arrival';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { byGoods } from '#/trade/report/groups';
import { RankedList } from '#/trade/report/RankedList';
import { withReportRight } from '#/trade/report/ReportRight';
import type { GroupRow, ReportGroup, ReportParams } from '#/trade/report/report';
import type { ReportQuery } from '#/trade/report/reportService';
import { scanProduct } from '#/trade/report/scanProduct';
import { useReportFilter } from '#/trade/report/useReportFilter';
import { categoriesFilter, departmentsFilter, goodsFilter } from '#/trade/report/usualFilters';

export type Params = ReportQuery;

const groups = (): ReportGroup[] => [
  byGoods({
    key: 'itemNum',
    title: $t({ defaultMessage: '商品' }),
    params: { itemEnName: 'VISIBLE', summary: '商品' },
    search: { placeholder: $t({ defaultMessage: '输入商品名称搜索' }), param: 'filterItemName', remembers: true },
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

/** What has arrived of each product, or of the goods of a department or category. */
function ArrivedGoods({ navigation, route }: ScreenProps<Params>) {
  const [query, setQuery] = useState(route.params);
  const [group, setGroup] = useState('itemNum');
  const { sent, panel } = useReportFilter({
    navigation,
    filters: filters(),
    actions: [{ title: $t({ defaultMessage: '扫一扫' }), icon: 'scan', onPress: () => void scanByCamera() }],
  });
  const open = ({ key, label }: Pick<GroupRow, 'key' | 'label'>, given?: ReportParams) =>
    navigation.navigate('report/arrival-rate-report/branches', {
      ...query,
      title: label,
      otherParams: { ...given, itemNums: [key] },
    });
  return (
    <>
      {/* A scanned product may be none of those that were searched for. */}
      <Scanner onSuccess={(code) => scanProduct(code, open)} />
      <RankedList
        report={ARRIVALS}
        query={query}
        onQuery={setQuery}
        columns={arrivalColumns()}
        params={sent}
        groups={groups()}
        onGroup={setGroup}
        onPress={group === 'itemNum' ? (row) => open(row, sent) : undefined}
      />
      {panel}
    </>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/arrival-rate-report/goods',
  component: withReportRight(arrivalRight, ArrivedGoods),
  options: () => ({ title: $t({ defaultMessage: '到货率分析明细' }) }),
});
