import {
  type BranchPurchases,
  getCacheLevel,
  getPurchaseAnalyse,
  type PartPurchases,
  type PurchaseAnalyseResult,
  type PurchaseBucket,
  type PurchaseFigures,
  type PurchaseQuery,
} from '#/screens/crm/analysis-member-purchase/memberPurchaseService';
import { difference } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { figureOf } from '#/trade/report/loadReport';
import { amount, count } from '#/trade/report/measures';
import type {
  Figure,
  GroupRow,
  Report,
  ReportColumn,
  ReportFilter,
  ReportQuestion,
  RowsQuestion,
} from '#/trade/report/report';
import { paramsOf } from '#/trade/report/reportRequest';
import { userCenterIds } from '#/trade/report/reportService';
import { wholeList } from '#/trade/report/whole';

/** The figures, each with the field that holds its change since the period before. */
const CHANGES = {
  received_count: 'received_contrast_num',
  received_amount: 'received_amount_contrast_num',
  refund_count: 'refund_contrast_num',
  refund_amount: 'refund_amount_contrast_num',
} as const satisfies Partial<Record<keyof PurchaseFigures, keyof PurchaseFigures>>;
type FigureKey = keyof typeof CHANGES;
const keys = Object.keys(CHANGES) as FigureKey[];

const current = (figures: PurchaseFigures, key: FigureKey): number => figures[key] ?? 0;
const previous = (figures: PurchaseFigures, key: FigureKey): number =>
  difference(current(figures, key), figures[CHANGES[key]] ?? 0);

const columns = (): ReportColumn[] => [
  count('received_count', $t({ defaultMessage: '新购会员数' })),
  amount('received_amount', $t({ defaultMessage: '付款金额' }), { hasCommas: false }),
  count('refund_count', $t({ defaultMessage: '退款会员数' })),
  amount('refund_amount', $t({ defaultMessage: '退款金额' })),
];

/** The report about bought and returned memberships. */
export const paidMembers = (): Report => ({
  name: 'crm/analysis-member-purchase',
  columns: columns(),
  groups: [
    {
      key: 'branch',
      title: $t({ defaultMessage: '门店分组' }),
      primaryKey: 'branch_id',
      labelKey: 'branch_name',
    },
    {
      key: 'date',
      title: $t({ defaultMessage: '日期分组' }),
      primaryKey: 'cut_day',
      labelKey: 'cut_day',
      keepsOrder: true,
    },
  ],
  keepsView: false,
  loadFigures: loadPurchaseFigures,
  loadRows: wholeList(loadPurchaseRows),
});

/** Returns the levels that are sold. Without any the filter only offers "全部". */
export async function loadLevels(): Promise<ReportFilter['group']> {
  const levels = await getCacheLevel();
  return levels.filter(({ need_pay }) => need_pay).map(({ id, name }) => ({ value: id, label: name }));
}

export const levelFilter = (levels: ReportFilter['group']): ReportFilter => ({
  key: 'level_ids',
  label: $t({ defaultMessage: '会员等级' }),
  type: 'radio',
  group: [{ label: $t({ defaultMessage: '全部' }), value: '' }, ...(Array.isArray(levels) ? levels : [])],
});

const TYPES: Record<string, PurchaseQuery['type']> = { 日: 'DAY', 周: 'WEEK', 月: 'MONTH' };

interface Held {
  asked: string;
  view: string;
  answer: Promise<PurchaseAnalyseResult>;
}
/** The answer for each choice of a period. It holds all groups, so only a reload of the same view asks again. */
const answers = new WeakMap<object, Held>();

function analyse({ query, ...narrowed }: ReportQuestion, view: string): Promise<PurchaseAnalyseResult> {
  const { level_ids: level, ...others } = paramsOf(narrowed);
  const sent = {
    ...others,
    type: TYPES[query.type] ?? 'CUSTOM',
    start: query.start,
    end: query.end,
    branch_ids: userCenterIds(query.branches),
    ...(level ? { level_ids: [level] } : {}),
  };
  const asked = JSON.stringify(sent);
  const held = answers.get(query);
  const isKnown = held?.asked === asked && held.view !== view;
  const answer = isKnown ? held.answer : getPurchaseAnalyse(sent).then((found) => found ?? {});
  answers.set(query, { asked, view, answer });
  answer.catch(() => answers.delete(query));
  return answer;
}

const bucketsOf = ({ hour_analyse, date_analyses }: PurchaseAnalyseResult): PurchaseBucket[] =>
  hour_analyse?.length ? hour_analyse : (date_analyses ?? []);

async function loadPurchaseFigures(_: Report, question: ReportQuestion): Promise<Figure[]> {
  const answer = await analyse(question, 'figures');
  return columns().map((column) => {
    const key = column.key as FigureKey;
    const pair = (figures: PurchaseFigures) => [previous(figures, key), current(figures, key)] as const;
    return {
      ...figureOf(
        column,
        pair(answer),
        bucketsOf(answer).map((bucket) => [bucket.cut_day, ...pair(bucket)]),
      ),
      parts: answer.branch_analyses?.map((branch) => [branch.branch_name, current(branch, key)]) ?? [],
    };
  });
}

const PAYMENT = 'payment ';

function rowOf(key: string | number, label: string, figures: PartPurchases): GroupRow {
  const both = keys.flatMap((name) => [
    [name, current(figures, name)],
    [`*${name}`, previous(figures, name)],
  ]);
  const payments = Object.entries(figures.payments ?? {}).map(([name, amount]) => [PAYMENT + name, amount]);
  return { key: String(key), label, values: Object.fromEntries([...both, ...payments]) };
}

const rowsOf = (answer: PurchaseAnalyseResult, group: string): GroupRow[] =>
  group === 'branch'
    ? (answer.branch_analyses ?? []).map((branch: BranchPurchases) =>
        rowOf(branch.branch_id, branch.branch_name, branch),
      )
    : bucketsOf(answer).map((bucket) => rowOf(bucket.cut_day, bucket.cut_day, bucket));

async function loadPurchaseRows({ group, ...question }: RowsQuestion): Promise<GroupRow[]> {
  return rowsOf(await analyse(question, JSON.stringify([group.key, question.sort])), group.key);
}

/** Returns the columns of a row. The ways to pay follow the paid money. */
export const purchaseColumns = (shown: readonly ReportColumn[], { values }: GroupRow): ReportColumn[] => {
  const payments = Object.keys(values)
    .filter((key) => key.startsWith(PAYMENT))
    .map((key) => ({
      key,
      name: `-${key.slice(PAYMENT.length)}`,
      precision: 2,
      hasCommas: false as const,
      compares: false as const,
    }));
  return shown.flatMap((column) => {
    if (column.key === 'received_amount') return [column, ...payments];
    // Rows show this figure without rounding.
    return column.key === 'refund_amount' ? { ...column, precision: 0 } : column;
  });
};
