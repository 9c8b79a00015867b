import type { useGoodsAnalysis } from '#/screens/report/goods-report/useGoodsAnalysis';
import type { RankedColumn } from '#/trade/report/loadTable';
import { RankedList } from '#/trade/report/RankedList';
import type { GroupRow, ReportGroup, ReportParams, RowLook, WordSearch } from '#/trade/report/report';

interface Props {
  analysis: ReturnType<typeof useGoodsAnalysis>;
  report?: string;
  group: ReportGroup;
  /** Columns that are only asked for. */
  more?: readonly RankedColumn[];
  /** What this list alone is asked for: it isn't handed on. */
  params?: ReportParams;
  search?: WordSearch;
  /** Drawn beside the switch of a row. */
  extra?: RowLook['extra'];
  /** Without it the rows take no press. */
  onPress?: (row: GroupRow) => void;
}

/** What was sold, ranked by one of its measures and set against the compared period. */
export const GoodsAnalysisList = ({
  analysis: { columns, query, setQuery, otherParams, flags, ratio, panel },
  report = 'itemReport',
  group,
  more = [],
  params,
  search,
  extra,
  onPress,
}: Props) => (
  <>
    <RankedList
      report={report}
      pageName="商品分析"
      query={query}
      onQuery={setQuery}
      columns={[...more, ...columns]}
      fields={flags}
      groups={[group]}
      hideGroups
      params={{ ...otherParams, ...params, filterHeaders: columns.map(({ key }) => key) }}
      compares
      rows={{ medals: true, isOpen: ratio, extra }}
      search={search}
      onPress={onPress}
    />
    {panel}
  </>
);
