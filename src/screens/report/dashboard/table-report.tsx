import { useState } from 'react';
import { Queries } from '#/components/filter/Queries';
import { useLoad } from '#/components/hooks/useLoad';
import { ListItem } from '#/components/list/ListItem';
import { choose } from '#/components/overlay/ask';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { pickFrom } from '#/components/picker/pickFrom';
import { FrozenTable } from '#/components/table/FrozenTable';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { DashboardDetail } from '#/trade/report/dashboard/dashboardService';
import {
  isByGoods,
  loadDashboardTable,
  sortOf,
  type TableReportGroup,
  type TableView,
} from '#/trade/report/dashboard/loadDashboardTable';
import { useOpenRows } from '#/trade/report/dashboard/openRows';
import { columnsOf, figureTableRows } from '#/trade/report/dashboard/tableReport';
import type { ReportQuery } from '#/trade/report/reportService';

export interface Params extends ReportQuery {
  /** The cards of a dashboard. */
  data: readonly DashboardDetail[];
}

const SIZES = { name: 300, cell: 240, row: 90, text: 28 };

const groups = (): { value: TableReportGroup; label: string }[] => [
  { value: 'Date', label: $t({ defaultMessage: '时段' }) },
  { value: 'Branch', label: $t({ defaultMessage: '区域/门店' }) },
  { value: 'Goods', label: $t({ defaultMessage: '商品' }) },
  { value: 'GoodsTemplate', label: $t({ defaultMessage: '商品查询模版' }) },
];

/** Shows the cards of a dashboard as columns of a table, by day, branch or goods. */
function TableReports({ route }: ScreenProps<Params>) {
  const { data, ...asked } = route.params;
  const [columns] = useState(() => columnsOf(data));
  const [query, setQuery] = useState<ReportQuery>(asked);
  const [view, setView] = useState<TableView>({ group: 'Date' });
  const { open, onFold } = useOpenRows();
  const found = useLoad(() => loadDashboardTable(query, view, columns), [query, view, columns]);

  const divide = async () => {
    const group = await choose($t({ defaultMessage: '选择分组' }), groups());
    if (!group || (group === view.group && group !== 'GoodsTemplate')) return;
    if (group !== 'GoodsTemplate') return setView({ ...view, group });
    const picked = await pickFrom<[NonNullable<TableView['itemFlag']>]>(
      'report/dashboard/goods-template',
      {},
      'onSelect',
    );
    if (picked) setView({ ...view, group, itemFlag: picked[0] });
  };

  const sort = isByGoods(view.group) ? sortOf(view, columns) : undefined;
  const [sorted, direction] = sort ?? [];
  const sortBy = (key: string) =>
    setView({ ...view, sort: [key, sorted === key && direction === 'DESC' ? 'ASC' : 'DESC'] });
  const headOf = (key: string) => ({
    name: columns.find((column) => column.key === key)?.name ?? '',
    ...(sort && { onPress: () => sortBy(key) }),
    mark: sorted === key ? (direction === 'DESC' ? ('sort-down' as const) : ('sort-up' as const)) : undefined,
  });
  const title =
    (view.group === 'GoodsTemplate' && view.itemFlag?.itemFlagName) ||
    groups().find(({ value }) => value === view.group)!.label;

  return (
    <Page>
      <Queries.Branch value={query} onChange={setQuery} />
      {/* Without a table its head is missing, which has the button for another one. */}
      {!found.data && !found.isLoading && (
        <ListItem title={$t({ defaultMessage: '选择分组' })} extra={title} arrow onPress={() => void divide()} />
      )}
      <Loaded from={found}>
        {(table) => (
          <FrozenTable
            title={{ name: title, mark: 'arrow-down', onPress: () => void divide() }}
            columns={table.columns.map(headOf)}
            rows={figureTableRows(table.rows, table.columns, open)}
            sizes={SIZES}
            onFold={onFold}
          />
        )}
      </Loaded>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/dashboard/table-report',
  component: TableReports,
  options: { title: $t({ defaultMessage: '报表明细' }) },
});
