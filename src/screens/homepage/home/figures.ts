import type { Dayjs } from 'dayjs';
import { presetRange } from '#/services/dates/duration';
import { comparedRange, SAME_DAYS } from '#/services/dates/periods';
import type { RouteName } from '#/services/navigation/routes';
import { compareFigure } from '#/services/numbers/change';
import { product } from '#/services/numbers/round';
import { type AppRight, may, reportRights } from '#/services/rights/may';
import type { ReportVisiableParams } from '#/services/session/reportVisiableParams';
import type { User } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { maySeeCost } from '#/trade/report/costRight';
import { getHomePageData, type HomeAnalysisQuery } from '#/trade/report/homeAnalysisService';

type FigureLayout = ReportVisiableParams['homePageReportShow'];
export type FigureGroup = keyof FigureLayout;
type FigureKey = keyof FigureLayout['first'] | keyof FigureLayout['second'];

/** The figures by their keys. Figures of the compared period have the key followed by "Month". */
export type HomeFigures = Record<FigureKey | `${FigureKey}Month`, number>;

export interface HomeFigure {
  title: string;
  /** The figure's name in the layout, in the request and in the reply. */
  client: FigureKey;
  /** The report that the figure opens. */
  path: RouteName;
  /** Any of these report rights allows the figure. */
  authority: AppRight;
  /** The figure reveals the cost of goods, so it also requires the right to see that. */
  isProfit?: boolean;
  /** Further parameters of the report. */
  extraProps?: object;
  isRate?: boolean;
}

const business = {
  path: 'report/business-report/data',
  authority: reportRights(['经营分析']),
} satisfies Partial<HomeFigure>;
const profit = { ...business, isProfit: true } satisfies Partial<HomeFigure>;
const member = {
  path: 'crm/analysis-member/detail',
  authority: reportRights(['会员分析']),
} satisfies Partial<HomeFigure>;
const collection = {
  path: 'report/revenue-collection-report/detail',
  authority: reportRights(['收款分析']),
  extraProps: { filterPayType: '收款金额合计' },
} satisfies Partial<HomeFigure>;

/** All figures in their order. The headline figures are sales and open the business report like the others. */
export const allFieldList = (): Record<FigureGroup, HomeFigure[]> => ({
  first: [
    { client: 'saleMoney', title: $t({ defaultMessage: '营业额' }), ...business },
    { client: 'saleProfit', title: $t({ defaultMessage: '营业毛利' }), ...profit },
    { client: 'saleCouponMoney', title: $t({ defaultMessage: '营业额(含券售价)' }), ...business },
    { client: 'saleReceiptMoney', title: $t({ defaultMessage: '营业额(消费券)' }), ...business },
    { client: 'saleCouponProfit', title: $t({ defaultMessage: '营业毛利(含券售价)' }), ...profit },
    { client: 'saleProfitRate', title: $t({ defaultMessage: '营业毛利率' }), isRate: true, ...profit },
    {
      client: 'saleCouponProfitRate',
      title: $t({ defaultMessage: '营业毛利率(含券售价)' }),
      isRate: true,
      ...profit,
    },
  ],
  second: [
    { client: 'saleAvgPrice', title: $t({ defaultMessage: '客单价' }), ...business },
    { client: 'couponSalePrice', title: $t({ defaultMessage: '客单价(含券售价)' }), ...business },
    { client: 'saleOrderCount', title: $t({ defaultMessage: '客单数' }), ...business },
    { client: 'money', title: $t({ defaultMessage: '收款金额' }), ...collection },
    { client: 'newCardCount', title: $t({ defaultMessage: '新增会员' }), ...member },
    { client: 'cardDepositCash', title: $t({ defaultMessage: '付款金额' }), ...member },
    { client: 'cardDeposit', title: $t({ defaultMessage: '存款金额' }), ...member },
    { client: 'saleCardOrderCount', title: $t({ defaultMessage: '会员客单量' }), ...member },
    { client: 'cardReceiptMoney', title: $t({ defaultMessage: '会员消费金额' }), ...member },
    { client: 'cardSalePrice', title: $t({ defaultMessage: '会员客单价' }), ...member },
    { client: 'cardCouponSalePrice', title: $t({ defaultMessage: '会员客单价(含券售价)' }), ...member },
    { client: 'cardSaleRate', title: $t({ defaultMessage: '会员消费占比' }), isRate: true, ...member },
  ],
});

export const isOn = (layout: FigureLayout, group: FigureGroup, { client }: HomeFigure): boolean =>
  (layout[group] as Record<string, boolean>)[client] === true;

/** Returns the layout with a figure switched on or off, or undefined if its group would be empty. */
export function switchFigure(
  layout: FigureLayout,
  group: FigureGroup,
  { client }: HomeFigure,
  value: boolean,
): FigureLayout | undefined {
  const figures = { ...layout[group], [client]: value };
  return Object.values(figures).includes(true) ? { ...layout, [group]: figures } : undefined;
}

/** Returns the figures that are switched on, in their order. */
function figuresOn(layout: FigureLayout): HomeFigure[] {
  const { first, second } = allFieldList();
  return [
    ...first.filter((figure) => isOn(layout, 'first', figure)),
    ...second.filter((figure) => isOn(layout, 'second', figure)),
  ];
}

/** Returns the figures that the request named. Others would be shown as 0. */
export function askedFigures(figures: HomeFigures, layout: FigureLayout): Partial<HomeFigures> {
  const keys = figuresOn(layout).flatMap(({ client }) => [client, `${client}Month`] as const);
  return Object.fromEntries(keys.map((key) => [key, figures[key]]));
}

export const permitted = ({ authority, isProfit }: HomeFigure): boolean =>
  may(authority) && (!isProfit || maySeeCost('营业成本'));

/** Returns the visible figures: up to two headline figures, whatever the rights, and those that fold out. */
export function shownHomeFigures(layout: FigureLayout): Record<'headline' | 'dropDown', HomeFigure[]> {
  const { first, second } = allFieldList();
  return {
    headline: first.filter((figure) => isOn(layout, 'first', figure)).slice(0, 2),
    dropDown: second.filter((figure) => isOn(layout, 'second', figure) && permitted(figure)),
  };
}

// Loading

export const periods = ['日', '周', '月'] as const;
export type Period = (typeof periods)[number];

const TIME = 'YYYY-MM-DD HH:mm:ss';

export interface HomeQuery {
  period: Period;
  branches: readonly { branchNum: number }[];
  user: Pick<User, 'appUserDepartment'>;
  layout: FigureLayout;
}

/** Returns a period up to now, and the same days of the one before if it has them. */
export function bothPeriods(period: Period): { now: [Dayjs, Dayjs]; before: [Dayjs, Dayjs] } {
  const now = presetRange(period);
  const [start, end] = now.map((date) => date.format(TIME)) as [string, string];
  return { now, before: comparedRange(period, { start, end }, SAME_DAYS)! };
}

/** Returns the request for the figures that are switched on and allowed, or undefined without any. */
export function summaryQuery({ period, branches, user, layout }: HomeQuery): HomeAnalysisQuery | undefined {
  const names = figuresOn(layout)
    .filter(permitted)
    .map(({ client }) => client);
  if (!names.length) return undefined;

  const { now, before } = bothPeriods(period);
  return {
    dateFrom: now[0].format(TIME),
    dateTo: now[1].format(TIME),
    lastDateFrom: before[0].format(TIME),
    lastDateTo: before[1].format(TIME),
    branchNums: branches.map(({ branchNum }) => branchNum),
    itemDepartments: user.appUserDepartment ? user.appUserDepartment.split(',') : undefined,
    names,
  };
}

export async function fetchSummary(asked: HomeQuery): Promise<HomeFigures> {
  const query = summaryQuery(asked);
  const reply = query && (await getHomePageData(query));
  const { first, second } = allFieldList();
  const keys = [...first, ...second].flatMap(({ client }) => [client, `${client}Month`] as const);
  // The back office sends some figures as texts.
  return Object.fromEntries(keys.map((key) => [key, Number(reply?.[key] ?? 0)])) as HomeFigures;
}

// The texts of a figure

/** Returns a figure and its change as texts. Rates are fractions. */
export function figureTexts(
  { client, isRate }: Pick<HomeFigure, 'client' | 'isRate'>,
  data: Partial<HomeFigures> = {},
) {
  const [value = Number.NaN, prevValue = Number.NaN] = [data[client], data[`${client}Month`]];
  const shown = (amount: number) => (isRate && Number.isFinite(amount) ? product(amount, 100) : amount);
  const texts = compareFigure({ value: shown(value), prevValue: shown(prevValue), unit: isRate ? '%' : '' });
  // The change between two days without sales is 0.
  return value === 0 && prevValue === 0 ? { ...texts, rate: '0.00%' } : texts;
}
