import { screen, waitFor, within } from '@testing-library/react';
import type { RouteName } from '#/services/navigation/routes';
import { sum } from '#/services/numbers/round';
import { createBackOffice } from '#backoffice/backOffice';
import { costRights } from '#backoffice/seed/privileges';
import { arriveAt, onDay, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';
import type { AppOptions } from '#test/signedInApp';

/**
 * Rules for every report: the rows of a screen add up to the figure that opens it, in both periods, and a figure
 * without the right to it is neither shown nor requested. A new report needs a line in `reports`.
 */
interface ReportCase {
  /** The first screen of the report. */
  route: RouteName;
  /** Its name at the report service, or the names for its screens. */
  report: string | readonly string[];
  /** The list to choose on the first screen, which then opens as a whole. Default: the first one. */
  list?: string;
  /** The button that opens the whole lists. Default: 查看明细. */
  more?: string;
  /** The columns that add up. Averages and rates don't. */
  adds: readonly string[];
  /** The period to choose first, by its name in the bar; null leaves the default. Default: 月. */
  period?: string | null;
  /** The user's preferences, by list. */
  prefers?: Readonly<Record<string, object>>;
  /** The tabs of its whole lists. Default: 门店明细 and 日期明细. */
  groups?: readonly string[];
  /**
   * Rows of the last tab to press one after the other, by name. Each opens its parts. If a press first asks something,
   * the answers follow the name.
   */
  rows?: readonly (string | readonly [name: string, ...answers: string[]])[];
  /** The texts and columns that are hidden from a user without this right of `costRights`. */
  hidden?: { right: string; texts: readonly string[]; columns: readonly string[] };
}

const businessCost = '数据字典/营业成本/查询';
const goodsCost = '数据字典/商品销售成本/查询';

const reports: ReportCase[] = [
  {
    route: 'report/business-report/data',
    report: 'newApi/saleMemberReport',
    adds: ['actualMoney', 'offlineActualMoney', 'receiptMoney', 'orderCount', 'memberActualMoney'],
  },
  {
    route: 'report/integral-redemption-report/data',
    report: 'api/findConsumePoint',
    adds: ['consumePointPoint', 'consumePointAmount', 'consumePointCount'],
    groups: ['门店明细', '商品排行'],
  },
  {
    route: 'report/history-report/data',
    report: 'api/historyBusiness',
    adds: ['actualMoney', 'cost', 'profit', 'orderNoTaxMoney', 'orderCount', 'memberActualMoney'],
    period: '去年',
    hidden: { right: businessCost, texts: ['营业成本', '营业毛利'], columns: ['cost', 'profit'] },
  },
  {
    route: 'report/customer-report/data',
    report: 'newApi/customerDetailAnalysisReport',
    adds: ['receiveMoney', 'customerNewNum', 'receiveMoneyVip', 'customerNewNumVip', 'profit'],
    hidden: { right: businessCost, texts: ['营业毛利', '营业毛利率'], columns: ['profit', 'profitRate'] },
  },
  {
    route: 'report/gross-profit-report/data',
    report: 'newApi/profitReport2',
    adds: ['profit', 'totalMoney', 'cost', 'totalAmount'],
    groups: ['门店明细', '日期明细', '类别分组', '商品分组', '部门分组'],
    rows: [['生鲜部', '确定'], ['人民路店', '确定'], '苹果'],
    hidden: { right: goodsCost, texts: ['毛利', '毛利率', '销售成本'], columns: ['profit', 'noTaxProfit', 'cost'] },
  },
  {
    route: 'report/business-gross-profit-report/data',
    report: 'api/itemInOutAnalyisReport',
    adds: ['realInoutProfitMoney', 'realInoutMoney', 'realInoutCost'],
    list: '类别分组',
    groups: ['类别分组', '日期分组', '商品分组', '部门分组', '门店分组', '类别分组'],
    rows: ['水果'],
  },
  {
    route: 'report/salesperson-commission-report/data',
    report: ['api/findSalerCommissionAnalysis', 'api/findSalerCommissionDetailAnalysis'],
    adds: ['saleCommission', 'saleMoney'],
    groups: ['门店汇总', '销售员汇总'],
    rows: ['周敏'],
  },
  {
    route: 'report/distribution-report/data',
    report: 'api/itemTransferSaleAnalysis2',
    adds: ['transferMoney', 'transferProfit', 'outOrderMoney', 'inOrderMoney', 'requestOrderDetailSubtotal'],
    groups: ['门店明细', '日期明细', '商品分组', '类别分组'],
    hidden: {
      right: '数据字典/商品配送成本/查询',
      texts: ['配送毛利', '配送毛利率'],
      columns: ['transferProfit'],
    },
  },
  ...(
    [
      ['门店明细', '湖滨店'],
      ['类别分组', '水果'],
    ] as const
  ).map(([group, row]) => ({
    route: 'report/distribution-sale-report/data' as const,
    report: 'api/findCategoryAnalysisReport',
    adds: ['saleMoney', 'totalAmount', 'transferMoney', 'transferQty', 'profitMoney'],
    list: group,
    groups: [group, '商品分组', group],
    rows: [row],
    hidden: {
      right: '数据字典/商品配销毛利/查询',
      texts: ['配销毛利', '配销毛利率'],
      columns: ['profitMoney', 'profitRate'],
    },
  })),
  {
    route: 'report/procurement-report/data',
    report: 'newApi/itemPurchaseDeliveryAnalysis',
    adds: ['itemreceiveMoney', 'itemreceiveAmount', 'itemoutOrderMoney', 'itemWhosaleAmount'],
    groups: ['商品', '日期', '类别'],
    rows: ['水果'],
  },
  {
    route: 'crm/analysis-member/data',
    report: 'newApi/memberAnalysis',
    adds: ['newCardNum', 'consumeMoney', 'depositCash', 'depositMoney', 'changeDepositMoney'],
  },
  {
    route: 'report/arrival-rate-report/data',
    report: 'app/quorix.vireon.app.branchreceiverate',
    more: '查看更多',
    adds: ['requestQty', 'outRequestQty', 'inRequestQty'],
    groups: ['商品', '部门', '类别', '商品'],
    rows: ['鸡精400g'],
  },
  {
    route: 'report/wholesale-report/data',
    report: 'api/wholesaleAnalysis',
    more: '查看更多',
    adds: ['money', 'qty', 'profit', 'cost', 'bookDetailMoney'],
    groups: ['客户明细', '类别明细', '商品明细', '门店明细', '部门明细'],
  },
  // Pressed rows open other reports, and at last single sales.
  ...(
    [
      ['商品排行', 'branch', ['东北大米5kg', '人民路店']],
      ['部门排行', 'branch', ['食百部', '人民路店', '东北大米5kg']],
      ['类别排行', 'branch', ['粮油', '湖滨店', '东北大米5kg']],
      ['类别排行', 'item', ['粮油', '东北大米5kg', '人民路店']],
      ['品牌排行', 'branch', ['福满']],
    ] as const
  ).map(([list, type, rows]) => ({
    route: 'report/goods-report/data' as const,
    report: ['itemReport', 'api/itemReport', 'newApi/itemReport', 'newApi/itemReportInfo'],
    adds: ['totalMoney', 'totalParentAmount'],
    list,
    prefers: { analysisGoods: { type } },
    groups: [],
    rows,
  })),
];

const AVERAGE = /^[^\d-]*(率|占比|比|价|平均[^\d-]*)(?=[\s\d-])/;

test.each([...new Set(reports.map(({ route }) => route))])('%s adds no averages up', async (route) => {
  await renderApp(route);
  const cards = (await screen.findAllByRole('button', { name: /\d/ })).filter((card) => card.ariaPressed !== null);
  expect(cards.length).toBeGreaterThan(1);
  for (const card of cards) {
    await user.click(card);
    const isAverage = AVERAGE.test(card.textContent ?? '');
    const adds = screen.queryByLabelText('累加图') !== null;
    expect([card.textContent, adds]).toEqual([card.textContent, !isAverage]);
  }
});

type Cell = string | number | null;
interface Reply {
  form: URLSearchParams;
  header: string[];
  rows: Cell[][];
  summary: Cell[];
}

/** Parses a query of a report, sent as a form or as JSON. */
const formOf = (body: string): URLSearchParams =>
  new URLSearchParams(
    body.startsWith('{')
      ? Object.entries<unknown>(JSON.parse(body)).flatMap(([name, value]) =>
          [value].flat().map((each) => [name, String(each)]),
        )
      : body,
  );

/** Returns a back office, and its replies for a report. */
function observed(report: ReportCase['report']) {
  const names = [report].flat();
  const backOffice = createBackOffice();
  const replies: Reply[] = [];
  const { handle } = backOffice;
  backOffice.handle = async (request) => {
    const answer = await handle(request);
    const reply = names.some((name) => request.url.endsWith(`/report/${name}`)) ? JSON.parse(answer.text) : {};
    const table = reply.content ?? reply.data;
    if (table) replies.push({ ...table, form: formOf(String(request.body)) });
    return answer;
  };
  /** Waits for a reply after the first `before` ones. */
  const next = (before: number, isList: boolean) =>
    waitFor(() => {
      const found = replies.slice(before).findLast(({ form }) => form.has('OFFSET') === isList);
      expect(found).toBeTruthy();
      return found!;
    });
  return { backOffice, replies, next };
}

type Figures = Record<string, string>;
/** Returns the figures by column, for both periods where the screen has both. */
const figuresOf = (header: string[], columns: readonly string[], of: (place: number) => number): Figures =>
  Object.fromEntries(
    columns
      .flatMap((key) => (header.includes(`*${key}`) ? [key, `*${key}`] : [key]))
      .map((key) => [key, of(header.indexOf(key)).toFixed(2)]),
  );
const pressed = (header: string[], row: Cell[], columns: readonly string[]) =>
  figuresOf(header, columns, (place) => Number(row[place]));

/** Checks that the rows of a list add up to a figure, in the columns that both have. Skips lists with further pages. */
function expectSum({ form, header, rows }: Reply, columns: readonly string[], [name, whole]: [string, Figures]) {
  if (rows.length === Number(form.get('LIMIT'))) return;
  const sums = figuresOf(header, columns, (place) => sum(rows.map((row) => row[place])));
  const shared = Object.keys(sums).filter((key) => key in whole);
  expect([name, ...shared.map((key) => [key, sums[key]])]).toEqual([name, ...shared.map((key) => [key, whole[key]])]);
}

/** Opens the whole list of a report from its first screen. */
async function openWhole(
  { route, report, adds, period = '月', list: shown, prefers, more = '查看明细' }: ReportCase,
  options: AppOptions = {},
) {
  const { backOffice, replies, next } = observed(report);
  const state = prefers && { preferences: { filter: prefers as never } };
  await renderApp(route, { ...options, state, backOffice });
  let total = await next(0, false);
  let short = await next(0, true);
  if (shown) await press(shown);
  if (period) {
    const before = replies.length;
    await press(period);
    total = await next(before, false);
    short = await next(before, true);
  }
  const whole = pressed(total.header, total.summary, adds);
  expect(Object.values(whole)).not.toContain('0.00');

  const before = replies.length;
  await press(more);
  await waitFor(() => expect(screen.getAllByRole('listitem').length).toBeGreaterThan(0));
  const list = await next(before, true);
  expectSum(list, adds, ['', whole]);
  const firstOf = ({ header, rows }: Reply) => rows[0]![header.indexOf(adds[0]!)];
  if (shown) expect([shown, firstOf(list)]).toEqual([shown, firstOf(short)]);
  return { replies, next, whole, list };
}

// On this day every period has figures, and the goods to press are among the first.
beforeEach(() => onDay('2026-12-24'));

const named = reports.map((declared) => [`${declared.route} ${declared.list ?? ''}`.trim(), declared] as const);

test.each(named)('the rows of %s add up to what was pressed', async (_, declared) => {
  const { adds, groups = ['门店明细', '日期明细'], rows = [] } = declared;
  const { replies, next, whole, ...first } = await openWhole(declared);
  let { list } = first;
  for (const group of groups.slice(1)) {
    const before = replies.length;
    await press(group);
    list = await next(before, true);
    expectSum(list, adds, [group, whole]);
  }
  for (const [name, ...answers] of rows.map((row) => [row].flat())) {
    const row = list.rows.find((cells) => cells.includes(name!))!;
    const wanted = pressed(list.header, row, adds);
    const before = replies.length;
    for (const text of [name!, ...answers]) await press(text);
    list = await next(before, true);
    expectSum(list, adds, [name!, wanted]);
  }
});

test.each([...new Map(reports.map((declared) => [declared.route, declared]))])(
  '%s tells a shop about itself',
  async (_, declared) => {
    const branchs = [{ branchNum: 11, branchName: '人民路店' }];
    const { replies } = await openWhole(declared, { user: { branchs: branchs as never } });
    const shops = replies.map(({ form }) =>
      [...form].flatMap(([name, value]) => (/^branchNums/.test(name) ? value : [])),
    );
    expect(new Set(shops.map(String))).toEqual(new Set(['11']));
  },
);

const hiding = new Map(reports.flatMap((declared) => (declared.hidden ? [[declared.route, declared]] : [])));
test.each([...hiding.values()])('$route hides what the user may not see', async (declared) => {
  const { route, report, hidden } = declared;
  const { right, texts, columns } = hidden!;
  const { backOffice, replies, next } = observed(report);
  for (const account of backOffice.world.accounts) account.privileges = costRights.filter((name) => name !== right);
  await renderApp(route, { backOffice });
  await next(0, true);
  await pressButton('筛选');
  const panel = (await screen.findByText('显示字段')).parentElement!;
  for (const text of texts) expect(within(panel).queryByText(text)).toBeNull();
  await press('确定');
  // A stored view or a link doesn't show the figure either.
  await user.click((await screen.findAllByText('查看明细')).at(-1)!);
  await arriveAt(route.replace(/data$/, 'detail'));
  await next(replies.length - 1, true);
  for (const text of texts) expect(screen.queryByText(text)).toBeNull();
  const asked = replies.flatMap(({ form }) => [...form.keys()]);
  expect(asked.filter((name) => columns.some((column) => name.replace(/^\*/, '').startsWith(column)))).toEqual([]);
});
