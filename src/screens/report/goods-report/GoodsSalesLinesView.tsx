import { useState } from 'react';
import { Queries } from '#/components/filter/Queries';
import { ListItem } from '#/components/list/ListItem';
import type { PageQuery } from '#/components/list/usePages';
import { Page } from '#/components/page/Page';
import { isByGrade } from '#/screens/report/goods-report/goodsAnalysis';
import { SaleCells, SaleHeads } from '#/screens/report/goods-report/SaleHeads';
import type { useGoodsAnalysis } from '#/screens/report/goods-report/useGoodsAnalysis';
import { navigate } from '#/services/navigation/rootNavigation';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { $t } from '#/services/text/intl';
import { tickedColumns } from '#/trade/report/columns';
import { loadFigures, logView } from '#/trade/report/loadReport';
import { loadRanked } from '#/trade/report/loadTable';
import { Overview } from '#/trade/report/Overview';
import type { ColumnSort, GroupRow } from '#/trade/report/report';
import { SortedList } from '#/trade/report/SortedList';
import { datetimeutc } from '#/trade/report/serverTime';
import { useAnswer } from '#/trade/report/useAnswer';

const LIMIT = 200;

interface Props {
  analysis: ReturnType<typeof useGoodsAnalysis>;
  /** The columns that tell by what the sales are grouped. */
  group: readonly string[];
}

/** The single sales of goods, one for each line of a till receipt, under their totals. */
export function GoodsSalesLinesView({ analysis, group }: Props) {
  const { query, setQuery, otherParams, flags } = analysis;
  const columns = tickedColumns(analysis.columns, flags);
  const isGraded = isByGrade(otherParams);
  const amount = isGraded ? 'totalAmount' : 'totalParentAmount';
  const [sort, setSort] = useState<ColumnSort>(['orderTime', 'DESC']);
  const params = { ...otherParams, vioReport: 'TRUE' };

  const figures = useAnswer({ query, params, columns }, (question) => {
    logView('商品分析', query);
    return loadFigures({ name: 'newApi/itemReport', columns, groups: [] }, question, { dateField: 'bizday' });
  });
  const asked = [...group, 'orderNo', 'orderTime', 'itemPrice', amount, 'totalMoney', 'itemUnit'];
  const grades = isGraded ? ['itemGradeNum', 'itemGradeName', 'itemGradeType', 'itemGradeUnit'] : [];
  const question = {
    report: 'newApi/itemReportInfo',
    query,
    // The column that orders the sales is marked with the direction, and as visible.
    params: { ...params, [sort[0]]: sort[1] },
    columns: [...asked, ...grades].map((key) => ({ key })),
    compares: true,
  };
  const fetch = (page: PageQuery) => loadRanked({ ...question, page });

  const open = ({ values }: GroupRow) =>
    navigate('retail/pos-bills-closed/detail', {
      id: String(values.orderNo),
      order_time: String(values.orderTime ?? ''),
    });
  const drawSale = (sale: GroupRow) => {
    const { orderTime, itemPrice, totalMoney, itemGradeUnit, itemUnit } = sale.values;
    return (
      <ListItem arrow onPress={() => open(sale)}>
        <SaleCells
          texts={[
            datetimeutc(String(orderTime)),
            formatNumberWithCommas(itemPrice),
            `${formatNumberWithCommas(sale.values[amount])}${itemGradeUnit || itemUnit || ''}`,
            formatNumberWithCommas(totalMoney),
          ]}
        />
      </ListItem>
    );
  };
  return (
    <Page>
      <Queries.Branch value={query} onChange={setQuery} hiddenBranch={query.isOneBranch} />
      <Overview type={query.type} from={figures} cards={columns} active={undefined} renderChart={() => null} />
      <SortedList
        question={question}
        fetch={fetch}
        limit={LIMIT}
        heads={SaleHeads}
        columns={[
          { key: 'orderTime', name: $t({ defaultMessage: '销售时间' }) },
          { key: 'itemPrice', name: $t({ defaultMessage: '实售单价(元)' }) },
          { key: amount, name: $t({ defaultMessage: '销售量' }) },
          { key: 'totalMoney', name: $t({ defaultMessage: '销售额(元)' }) },
        ]}
        sort={sort}
        onSort={(next) => next && setSort(next)}
        mayBeUnsorted={false}
        renderRow={drawSale}
      />
    </Page>
  );
}
