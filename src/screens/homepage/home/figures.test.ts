import {
  fetchSummary,
  figureTexts,
  type HomeQuery,
  permitted,
  shownHomeFigures,
  summaryQuery,
  switchFigure,
} from '#/screens/homepage/home/figures';
import { reportVisiableParamsSlice } from '#/services/session/reportVisiableParams';
import { answerWith, bindPlainSession, speakChinese } from '#test/wire';

const layout = reportVisiableParamsSlice.initialState.homePageReportShow;
const off = <Group extends object>(group: Group): Group =>
  Object.fromEntries(Object.keys(group).map((key) => [key, false])) as Group;

const grant = (...reports: string[]) => grantNames(reports.map((name) => `Tamblo零售APP/${name}`));
const grantNames = (names: string[]) =>
  bindPlainSession({
    unionUser: { app_types: ['VIO'], auth: { VIO: new Set(names.map((name) => `报表/${name}/查询`)) } },
  });
const ask = (query: Partial<HomeQuery> = {}) =>
  summaryQuery({ period: '日', branches: [{ branchNum: 11 }], user: { appUserDepartment: '' }, layout, ...query });

beforeEach(() => {
  speakChinese();
  grant('经营分析', '收款分析', '会员分析');
});
afterEach(() => jest.useRealTimers());

test.each([
  [0, 0, false, '0.00', '0.00%', '0.00'],
  [0, 5, false, '5.00', '--', '5.00'],
  [200, 150, false, '150.00', '-25.00%', '-50.00'],
  [0.3, 0.1 + 0.2, false, '0.30', '0.00%', '0.00'],
  [1_000_000, 1_234_567.5, false, '1,234,567.50', '23.46%', '234,567.50'],
  [0.1, 0.1234, true, '12.34%', '23.40%', '2.34%'],
])('from %p to %p (a rate: %p) reads %s, %s, %s', (saleMoneyMonth, saleMoney, isRate, value, rate, difference) => {
  const texts = figureTexts({ client: 'saleMoney', isRate }, { saleMoney, saleMoneyMonth });
  expect(texts).toMatchObject({ value, rate, difference });
});

describe('what shows', () => {
  const keys = (shown = shownHomeFigures(layout)) =>
    [shown.headline, shown.dropDown].map((all) => all.map((it) => it.client));

  test('the first two headline figures, and what the rights allow below', () => {
    grant('会员分析');
    const three = { ...layout, first: { ...layout.first, saleProfit: true } };
    const shown = shownHomeFigures(three);
    expect(keys(shown)).toEqual([
      ['saleMoney', 'saleProfit'],
      ['newCardCount', 'cardDepositCash', 'cardDeposit'],
    ]);
    expect(shown.headline.map(permitted)).toEqual([false, false]);
  });

  test('what is hidden or not permitted is not asked for', () => {
    grant('收款分析');
    expect(ask()?.names).toEqual(['money']);
    grant('经营分析');
    expect(ask()?.names).toEqual(['saleMoney', 'saleAvgPrice', 'saleOrderCount']);
  });

  test('profits take the right to costs beside that to the report', () => {
    const isProfit = (name: string) => /profit/i.test(name);
    const first = Object.fromEntries(Object.keys(layout.first).map((key) => [key, true])) as typeof layout.first;
    const profitsAsked = () => ask({ layout: { ...layout, first } })?.names.filter(isProfit);
    grantNames(['Tamblo零售APP/经营分析', '数据字典/营业成本']);
    expect(profitsAsked()).toEqual(Object.keys(first).filter(isProfit));
    grant('经营分析');
    expect(profitsAsked()).toEqual([]);
  });

  test('the last figure of a group stays', () => {
    const only = { ...layout, first: { ...off(layout.first), saleProfit: true } };
    const [figure] = shownHomeFigures(only).headline;
    expect(switchFigure(only, 'first', figure!, false)).toBeUndefined();
    expect(switchFigure(layout, 'first', figure!, true)?.first).toEqual({ ...layout.first, saleProfit: true });
  });
});

test.each([
  // A Sunday, whose week began six days before.
  ['日', '2026-03-29', '2026-03-29', '2026-03-28', '2026-03-28'],
  ['周', '2026-03-29', '2026-03-23', '2026-03-16', '2026-03-22'],
  // February has no 29th.
  ['月', '2026-03-29', '2026-03-01', '2026-02-01', '2026-02-28'],
  // The last day of a month isn't over yet.
  ['月', '2026-04-30', '2026-04-01', '2026-03-01', '2026-03-30'],
] as const)('%s up to now on %s began on %s and is set against the one before', (period, today, from, ...before) => {
  jest.useFakeTimers().setSystemTime(new Date(`${today}T10:20:30`));
  expect(ask({ period })).toMatchObject({
    dateFrom: `${from} 00:00:00`,
    dateTo: `${today} 10:20:30`,
    lastDateFrom: `${before[0]} 00:00:00`,
    lastDateTo: `${before[1]} 10:20:30`,
  });
});

test('departments narrow the question', () => {
  expect(ask()?.itemDepartments).toBeUndefined();
  expect(ask({ user: { appUserDepartment: '01,02' } })?.itemDepartments).toEqual(['01', '02']);
});

test('what the reply lacks is 0, texts are numbers, and without a right nobody is asked', async () => {
  const requests = answerWith(() => ({
    body: { code: 0, content: { saleMoney: 8, saleMoneyMonth: null, saleProfitRate: '0.25' } },
  }));
  const query = { period: '日', branches: [], user: { appUserDepartment: '' }, layout } as const;
  const figures = await fetchSummary(query);
  expect(Object.keys(figures)).toHaveLength(38);
  expect(figures).toMatchObject({ saleMoney: 8, saleMoneyMonth: 0, saleProfitRate: 0.25, cardSaleRate: 0 });

  grant();
  expect(Object.values(await fetchSummary(query)).every((value) => value === 0)).toBe(true);
  expect(requests).toHaveLength(1);
});
