import type { PeriodType } from '#/services/dates/periods';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import type { Option } from '#/services/text/sharedEnums';
import { maySeeCost } from '#/trade/report/costRight';
import { goodsLabel } from '#/trade/report/groups';
import type { ColumnSort } from '#/trade/report/report';
import { getReport, recordsOf } from '#/trade/report/reportService';

/** A figure by which goods are classed. Each report has two. */
interface AbcMeasure {
  key: string;
  /** The column with the class. */
  letter: string;
  title: string;
  /** Only shown to users who may see costs. */
  isProfit?: boolean;
}
interface AbcReport {
  name: string;
  measures: readonly [AbcMeasure, AbcMeasure];
}

const earnings = (): AbcReport['measures'] => [
  { key: 'money', letter: 'moneyABC', title: $t({ defaultMessage: '销售' }) },
  { key: 'profit', letter: 'profitABC', title: $t({ defaultMessage: '毛利' }), isProfit: true },
];

const TILLS = 'saleABCReport';
export const STOCK_ABC = 'inventoryABCReport';

/** The reports by the names of the report service. */
export const reports = (): Record<string, AbcReport> => ({
  [TILLS]: { name: $t({ defaultMessage: '前台销售' }), measures: earnings() },
  wholesaleABCReport: { name: $t({ defaultMessage: '批发' }), measures: earnings() },
  transferABCReport: { name: $t({ defaultMessage: '调出' }), measures: earnings() },
  [STOCK_ABC]: {
    name: $t({ defaultMessage: '库存' }),
    measures: [
      { key: 'money', letter: 'moneyABC', title: $t({ defaultMessage: '库存额' }) },
      { key: 'amount', letter: 'amountABC', title: $t({ defaultMessage: '库存量' }) },
    ],
  },
});

type ABCLetter = 'A' | 'B' | 'C';
const LETTERS: readonly ABCLetter[] = ['A', 'B', 'C'];
const ABCType = (): Record<ABCLetter, string> => ({
  A: $t({ defaultMessage: '高' }),
  B: $t({ defaultMessage: '中' }),
  C: $t({ defaultMessage: '低' }),
});

/** Whether the user may see profits. The classes are visible to all users. */
const maySeeProfit = (): boolean => maySeeCost('商品销售成本');

/** Returns the figures that the user may see. The answer always holds both. */
export const permittedMeasures = (report: string): AbcMeasure[] =>
  reports()[report]!.measures.filter(({ isProfit }) => !isProfit || maySeeProfit());

/** Returns the reports that are offered to the user. */
export const offeredReports = (): Option<string>[] =>
  Object.entries(reports())
    .filter(([key]) => key !== TILLS || maySeeProfit())
    .map(([value, { name }]) => ({ value, label: name }));

/** A product with its classes and figures, in the order of the measures. */
export interface AbcRow {
  itemNum: number;
  /** The name in the user's preferred form. */
  name: string;
  itemName: string;
  letters: readonly [string, string];
  values: readonly [number, number];
}

export interface AbcQuery {
  /** A key of `reports`. */
  report: string;
  start: string;
  end: string;
  type: PeriodType;
  branches: Option<number>[];
}

export async function loadAbcRows({ report, start, end, branches }: AbcQuery): Promise<AbcRow[]> {
  const table = await getReport(report, { start, end, branchNums: branches.map(({ value }) => value) });
  const [first, second] = reports()[report]!.measures;
  return recordsOf(table).map((row) => {
    const letter = ({ letter }: AbcMeasure) => String(row[letter] ?? '');
    const value = ({ key }: AbcMeasure) => Number(row[key]) || 0;
    return {
      itemNum: Number(row.itemNum),
      name: goodsLabel(row.itemName, row),
      itemName: String(row.itemName ?? ''),
      letters: [letter(first), letter(second)],
      values: [value(first), value(second)],
    };
  });
}

/** Returns "高销售" for the class A. */
const gradeName = (letter: string, figure: string): string =>
  $t({ defaultMessage: '{grade}{figure}' }, { grade: (ABCType() as Record<string, string>)[letter] ?? '', figure });

/** Returns "高销售低毛利" for the classes A and C. */
export function className(report: string, letters: readonly string[]): string {
  const [first = '', second = ''] = reports()[report]!.measures.map(({ title }, i) => gradeName(letters[i]!, title));
  return $t({ defaultMessage: '{first}{second}' }, { first, second });
}

export interface AbcClass {
  key: string;
  name: string;
  data: AbcRow[];
}

/** Returns the nine classes from the best to the worst. */
export const classesOf = (report: string, rows: readonly AbcRow[]): AbcClass[] =>
  LETTERS.flatMap((first) =>
    LETTERS.map((second) => ({
      key: first + second,
      name: className(report, [first, second]),
      data: rows.filter(({ letters }) => letters[0] === first && letters[1] === second),
    })),
  );

/** Returns the classes by one figure: "高销售" … "低毛利". All users see them. */
export const abcTabs = (report: string) =>
  reports()[report]!.measures.flatMap(({ title }, place) =>
    LETTERS.map((letter) => ({ key: `${place}${letter}`, name: gradeName(letter, title) })),
  );

interface Wanted {
  words: string;
  /** The scanned product, which replaces the other filters. */
  itemNum?: number;
}

/** Returns the goods of a tab, sorted by its figure. A hidden figure doesn't sort them either. */
export function sortedAbcRows(
  report: string,
  rows: readonly AbcRow[],
  [tab, direction]: ColumnSort,
  { words, itemNum }: Wanted,
): AbcRow[] {
  const place = Number(tab[0]);
  const by = place < permittedMeasures(report).length ? place : 0;
  const turn = direction === 'ASC' ? 1 : -1;
  return rows
    .filter((row) => row.letters[place] === tab[1])
    .filter((row) => (itemNum ? row.itemNum === itemNum : mentions(words, row.name, row.itemName)))
    .sort((one, other) => turn * (one.values[by]! - other.values[by]!));
}
