import { StyleSheet, View } from 'react-native';
import { SortedItem } from '#/components/money/SortedItem';
import { CardView } from '#/components/page/CardView';
import { Carousel } from '#/components/page/Carousel';
import { Text } from '#/components/text/Text';
import { whitespace_lg } from '#/components/theme/themeTokens';
import { type Comparison, isYearOnYear } from '#/services/dates/periods';
import { ComparisonRow } from '#/trade/report/ComparisonRow';
import { hiddenNames } from '#/trade/report/columns';
import { sortKeyOf } from '#/trade/report/figureText';
import { MoreLink } from '#/trade/report/MoreLink';
import type { GroupRow, ReportColumn, ReportParams } from '#/trade/report/report';
import { reportRequest } from '#/trade/report/reportRequest';
import { getReport, present, type ReportQuery, type ReportValue } from '#/trade/report/reportService';
import { ShortList } from '#/trade/report/ShortList';
import { queryReport } from '#/trade/report/shaping';
import { useAnswer } from '#/trade/report/useAnswer';

/** A short list of the best rows of a report. */
export interface TopListOption {
  title: string;
  report: string;
  /** The columns: what tells the rows apart, what names them, and the figures. With `compares` the first does both. */
  query: readonly string[];
  /** How many rows; 5 unless given. With `Infinity` all are shown. */
  limit?: number;
  /** Win over everything else. */
  params?: ReportParams;
  /** Puts the rows with the most of the active figure first. */
  sortable?: boolean;
  /** Shows each figure beside that of the compared period. */
  compares?: boolean;
  /** What the rows show; the columns of all lists unless given. */
  columns?: readonly ReportColumn[];
  formatter?: (value: ReportValue, place: number, row: ReportValue[]) => ReportValue;
  /** Opens the whole list. */
  more?: () => void;
}

interface Question {
  query: ReportQuery;
  /** The key of the active figure. */
  active: string;
  option: TopListOption;
  regionNums?: readonly number[];
  /** What the period is compared with. Default: the one before. */
  comparison?: Comparison;
}

type IsHidden = (name: string) => boolean;

async function loadTop(
  { query, active, option, regionNums, comparison }: Question,
  isHidden: IsHidden,
): Promise<GroupRow[]> {
  if (!query.branches.length) return [];
  const { report, query: names, limit = 5, params, sortable, compares, formatter } = option;
  // The first column names the rows.
  const before = compares ? names.slice(1).map((name) => `*${name}`) : [];
  const wanted = [...names, ...before].filter((name) => !isHidden(name));
  const request = {
    ...Object.fromEntries(wanted.map((name) => [name, 'VISIBLE'])),
    ...reportRequest({ query, sort: sortable ? [active, 'DESC'] : undefined }),
    ...{ OFFSET: 0, LIMIT: Number.isFinite(limit) ? limit : undefined, regionNums },
    ...present(params),
  };
  const table = await getReport(report, request, { useCompare: compares, comparison });
  return queryReport(table, [...names, ...before], { defaultValue: 0, fillColumn: true }).rows.map((raw) => {
    const cells = formatter ? raw.map((value, place) => formatter(value, place, raw)) : raw;
    return {
      key: String(cells[0]),
      label: String(cells[compares ? 0 : 1]),
      values: Object.fromEntries([...names, ...before].map((name, i) => [name, cells[i]])),
    };
  });
}

interface Props extends Omit<Question, 'option'> {
  options: readonly TopListOption[];
  columns: readonly ReportColumn[];
  /** The figures of the cards. The lists say nothing of those that the user may not see. */
  figures: readonly ReportColumn[];
}

/** The best rows of one or several reports, by the active figure. Several lists lie side by side. */
export function TopLists({ options, ...rest }: Props) {
  const lists = options.map((option, index) => <TopList key={index} option={option} {...rest} />);
  return (
    <CardView style={styles.card}>
      {lists.length > 1 ? <Carousel style={styles.carousel}>{lists}</Carousel> : lists}
    </CardView>
  );
}

type ListProps = Question & Omit<Props, keyof Question | 'options'>;

function TopList({ option, columns: usual, figures, ...asked }: ListProps) {
  const { title, more, compares, sortable = false } = option;
  const declared = option.columns?.length ? option.columns : usual;
  const isHidden = hiddenNames([...figures, ...declared]);
  const columns = declared.filter(({ key }) => !isHidden(key));
  const rows = useAnswer({ ...asked, option }, (question) => loadTop(question, isHidden));
  const active = Math.max(
    0,
    columns.findIndex(({ key }) => key === asked.active),
  );
  return (
    <View>
      <View style={styles.head}>
        <Text size="h1" color="dark" fontWeight="bold">
          {title}
        </Text>
        {more && <MoreLink onPress={more} />}
      </View>
      <ShortList
        from={rows}
        renderRow={({ label, values }, index) =>
          compares ? (
            <ComparisonRow name={label} columns={columns} values={values} isYoY={isYearOnYear(asked.comparison)} />
          ) : (
            <SortedItem
              item={values}
              name={label}
              index={index}
              sort={columns.map(sortKeyOf)}
              active={active}
              sortable={sortable}
            />
          )
        }
        onMore={more}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  card: { margin: whitespace_lg },
  carousel: { paddingBottom: whitespace_lg * 2 },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    padding: whitespace_lg,
  },
});
