import { useState } from 'react';
import { Queries } from '#/components/filter/Queries';
import { Page } from '#/components/page/Page';
import {
  getSaleInventoryDetail,
  type SaleInventoryFilters,
  saleInventoryQuery,
  salesInventoryColumns,
} from '#/screens/report/sales-inventory-report/salesInventory';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { tickedColumns } from '#/trade/report/columns';
import { branchLabel } from '#/trade/report/groups';
import { ListOrTable } from '#/trade/report/ListOrTable';
import type { ColumnFlags } from '#/trade/report/report';
import type { ReportQuery } from '#/trade/report/reportService';

export interface Params extends ReportQuery {
  itemNum: number;
  itemName: string;
  isTable: boolean;
  fields: ColumnFlags;
  filters: SaleInventoryFilters;
}

/** Shows the sales and the stock of a product by branch. */
function BranchesOfProduct({ route }: ScreenProps<Params>) {
  const { itemNum, itemName: _, isTable: opensTable, fields, filters, ...opened } = route.params;
  const [query, setQuery] = useState<ReportQuery>(opened);
  const [isTable, setTable] = useState(opensTable);
  return (
    <Page>
      <Queries.Branch value={query} onChange={setQuery} />
      <ListOrTable
        title={$t({ defaultMessage: '门店明细' })}
        rowName={{
          key: 'branchName',
          name: $t({ defaultMessage: '门店名称' }),
          text: (row) => branchLabel(row.branchName, row),
        }}
        columns={tickedColumns(salesInventoryColumns(), fields)}
        isTable={isTable}
        onTable={setTable}
        question={{ query }}
        load={async (question) =>
          query.branches.length
            ? getSaleInventoryDetail(saleInventoryQuery(query, question, { ...filters, itemNums: [itemNum] }))
            : []
        }
      />
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/sales-inventory-report/detail',
  component: BranchesOfProduct,
  options: ({ route }) => ({ title: route.params?.itemName || $t({ defaultMessage: '销售库存分析' }) }),
});
