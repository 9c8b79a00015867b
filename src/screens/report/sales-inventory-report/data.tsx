import { useState } from 'react';
import { CheckRows } from '#/components/filter/CheckRows';
import { Queries } from '#/components/filter/Queries';
import { Page } from '#/components/page/Page';
import { Spin } from '#/components/page/Spin';
import {
  type ChosenGoods,
  filtersOf,
  getSaleInventoryData,
  leftOutGoods,
  type StockOfGoods,
  saleInventoryQuery,
  salesInventoryColumns,
} from '#/screens/report/sales-inventory-report/salesInventory';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { keptFlags, tickedColumns } from '#/trade/report/columns';
import type { TableQuestion } from '#/trade/report/DataTable';
import { goodsLabel } from '#/trade/report/groups';
import { ListOrTable } from '#/trade/report/ListOrTable';
import type { ColumnFlags, ReportFilter } from '#/trade/report/report';
import type { ReportQuery } from '#/trade/report/reportService';
import { keptQuery, storedQuery } from '#/trade/report/storedQuery';
import { useReportFilter } from '#/trade/report/useReportFilter';
import { keepView, useStoredView } from '#/trade/report/useStoredView';
import { categoriesFilter, departmentsFilter, goodsFilter, queryTemplateFilter } from '#/trade/report/usualFilters';

const STORAGE = 'sales-inventory-report';
const TICKS = 'report/sales-inventory-report/dataFilterValue';

interface View {
  query: ReportQuery;
  isTable: boolean;
}

/** Returns the view that the device has stored. */
const storedView = ({ dateBranchParams, displayMode }: Record<string, unknown>): View => ({
  query: storedQuery(dateBranchParams),
  isTable: displayMode === 1,
});

/** Returns the record of the view for the device. */
const viewRecord = ({ query, isTable }: View) => ({
  dateBranchParams: keptQuery(query),
  displayMode: isTable ? 1 : 0,
});

const filters = (): ReportFilter<ChosenGoods>[] => [
  queryTemplateFilter(),
  goodsFilter(),
  departmentsFilter('departments'),
  categoriesFilter('categoryCodes'),
  {
    key: 'leftOut',
    label: $t({ defaultMessage: '不显示商品' }),
    render: ({ leftOut }, change) => <CheckRows options={leftOutGoods()} value={leftOut} onChange={change} />,
  },
];

/** Shows the sales of each product, with its stock and the quantity on the way. */
function SalesInventory(props: ScreenProps) {
  const opened = useStoredView(STORAGE, storedView);
  const ticks = useStoredView(TICKS, ({ fields }) => keptFlags(salesInventoryColumns(), fields));
  return opened && ticks ? <Contents {...props} opened={opened} ticks={ticks} /> : <Spin />;
}

function Contents({ navigation, opened, ticks }: ScreenProps & { opened: View; ticks: ColumnFlags }) {
  const [view, setView] = useState(opened);
  const { query, isTable } = view;
  const columns = salesInventoryColumns();
  const { flags, values, panel } = useReportFilter<ChosenGoods>({
    navigation,
    columns,
    flags: ticks,
    usualFlags: ticks,
    filters: filters(),
    values: { leftOut: [] },
    onChange: (chosen) => keepView(TICKS, chosen),
  });
  const chosen = filtersOf(values);

  const load = async (question: TableQuestion) => {
    keepView(STORAGE, viewRecord(view));
    return query.branches.length ? getSaleInventoryData(saleInventoryQuery(query, question, chosen)) : [];
  };
  const openBranches = (row: StockOfGoods) =>
    navigation.navigate('report/sales-inventory-report/detail', {
      ...query,
      itemNum: row.itemNum,
      itemName: goodsLabel(row.itemName, row) || $t({ defaultMessage: '未知商品' }),
      isTable,
      fields: flags,
      filters: chosen,
    });
  return (
    <Page>
      <Queries.Branch value={query} onChange={(next) => setView({ ...view, query: next })} />
      <ListOrTable
        title={$t({ defaultMessage: '商品明细' })}
        rowName={{
          key: 'itemName',
          name: $t({ defaultMessage: '商品名称' }),
          text: (row) => goodsLabel(row.itemName, row) || '- -',
        }}
        columns={tickedColumns(columns, flags)}
        isTable={isTable}
        onTable={(next) => setView({ ...view, isTable: next })}
        question={{ query, chosen }}
        load={load}
        onPress={openBranches}
      />
      {panel}
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'report/sales-inventory-report/data',
  component: SalesInventory,
  options: { title: $t({ defaultMessage: '销售库存分析' }) },
});
