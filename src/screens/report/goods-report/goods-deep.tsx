import { useState } from 'react';
import { ListItem } from '#/components/list/ListItem';
import type { PageQuery } from '#/components/list/loadedPages';
import { Page } from '#/components/page/Page';
import { type GoodsReportParams, groupingFilter, isByGrade } from '#/screens/report/goods-report/goodsAnalysis';
import { SaleCells, SaleHeads } from '#/screens/report/goods-report/SaleHeads';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { $t } from '#/services/text/intl';
import { tickedColumns } from '#/trade/report/columns';
import { goodsMeasures } from '#/trade/report/goodsMeasures';
import { comparisonOf, loadFigures, logView } from '#/trade/report/loadReport';
import { Overview } from '#/trade/report/Overview';
import type { ColumnSort } from '#/trade/report/report';
import { handedOver, reportRequest } from '#/trade/report/reportRequest';
import { type Opened, type ReportScreenProps, reportScreen, useReport } from '#/trade/report/reportScreen';
import { fetchReport, type ReportRecord } from '#/trade/report/reportService';
import { SortedList } from '#/trade/report/SortedList';
import { datetimeutc } from '#/trade/report/serverTime';
import { useAnswer } from '#/trade/report/useAnswer';

export type Params = GoodsReportParams;

const LIMIT = 200;
const GRADE = ['itemGradeNum', 'itemGradeName', 'itemGradeType', 'itemGradeUnit'];

/** Shows the single sales behind a figure, one for each line of a till receipt, under their totals. */
const Sales = reportScreen(function Sales(props: ReportScreenProps & Opened) {
  const { report, navigation } = props;
  const { query, fields, values, filters, panel, bar, against } = useReport(props);
  const [sort, setSort] = useState<ColumnSort>(['orderTime', 'DESC']);
  const columns = tickedColumns(report.columns, fields);
  const params = { ...handedOver(query.otherParams, report.filters), ...filters, vioReport: 'TRUE' };
  const figures = useAnswer({ query, params, columns }, (question) => {
    logView(report.pageName, query);
    return loadFigures({ ...report, columns }, question, { dateField: 'bizday' });
  });

  const isGraded = isByGrade(params);
  const amount = isGraded ? 'totalAmount' : 'totalParentAmount';
  const names = values.group === 'item' ? ['itemNum', 'itemName'] : ['branchNum', 'branchName'];
  const texts = [...names, 'orderNo', 'orderTime', 'itemUnit', ...(isGraded ? GRADE : [])];
  const numbers = ['itemPrice', amount, 'totalMoney'].map((name) => [name, 0] as const);
  // The request marks the sorted column with its direction, and as visible.
  const question = { query, names, params: { ...params, [sort[0]]: [sort[1], 'VISIBLE'] } };
  const fetch = async (page: PageQuery) => {
    const { rows } = await fetchReport('newApi/itemReportInfo', reportRequest({ ...question, page }), {
      fields: [...texts, ...numbers],
      comparison: comparisonOf(report, columns),
    });
    return rows;
  };
  const drawSale = ({ orderNo, orderTime, itemPrice, totalMoney, itemGradeUnit, itemUnit, ...sale }: ReportRecord) => (
    <ListItem
      arrow
      onPress={() =>
        navigation.navigate('retail/pos-bills-closed/detail', {
          id: String(orderNo),
          order_time: String(orderTime ?? ''),
        })
      }
    >
      <SaleCells
        texts={[
          datetimeutc(String(orderTime)),
          formatNumberWithCommas(itemPrice),
          `${formatNumberWithCommas(sale[amount])}${itemGradeUnit || itemUnit || ''}`,
          formatNumberWithCommas(totalMoney),
        ]}
      />
    </ListItem>
  );
  return (
    <Page>
      {bar}
      <Overview
        query={query}
        from={figures}
        cards={columns}
        active={undefined}
        against={against}
        renderChart={() => null}
      />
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
      {panel}
    </Page>
  );
});

/** Shows sales, which can be grouped by goods unless they belong to one product. */
function SalesOfGoods({ navigation, route: { params } }: ScreenProps<Params>) {
  const { otherParams } = params;
  const isOfGoods = !!otherParams?.filterItemNum;
  return (
    <Sales
      navigation={navigation}
      query={{ ...params, isOneBranch: false }}
      report={{
        name: 'newApi/itemReport',
        pageName: '商品分析',
        columns: goodsMeasures({ isGraded: isByGrade(otherParams) }),
        groups: [],
        filters: isOfGoods ? [] : [groupingFilter()],
        filterValues: { group: 'branch' },
        keepsView: false,
      }}
      hasFilter={!isOfGoods}
      hasFields={false}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/goods-report/goods-deep',
  component: SalesOfGoods,
  options: ({ route }) => ({ title: route.params.title ?? '' }),
});
