import dayjs from 'dayjs';
import { getBranchMoney } from '#/screens/report/bi-reports/branchMoney';
import { getBranchPerformance } from '#/screens/report/branch-performance-summary-report/branchPerformance';
import {
  type CollectionQuery,
  getMemberData,
  getOfflineData,
  getOnlineData,
  getOrderData,
} from '#/screens/report/revenue-collection-report-v2/businessCollection';
import { PERIOD_ON_PERIOD } from '#/services/dates/periods';
import { getExpectedIncome } from '#/services/fund/trelixPayLogService';
import { sum } from '#/services/numbers/round';
import { getDataBlockSummary } from '#/trade/report/dashboard/dataBlocks';
import { getHomePageData } from '#/trade/report/homeAnalysisService';
import { fetchReport, getReport } from '#/trade/report/reportService';
import { getGoodsItemSummary, getRequestOrderItem } from '#/trade/requisition/requestCalendarService';
import { getSaleInfo, searchRequestGoods } from '#/trade/requisition/requestGoodsService';
import { posOrderRead } from '#/trade/till/bills/posOrderService';
import { cents } from '#backoffice/amounts';
import { saveRecord } from '#backoffice/areas/goodsArchive';
import { isCoupon } from '#backoffice/bill';
import { complete } from '#backoffice/documentFields';
import { salesIn, salesOf, salesOn } from '#backoffice/sales';
import { allBillsOn, billsOn } from '#backoffice/seed/bills';
import { openBackOffice } from '#test/tradeOffice';

const BRANCHES = [11, 12, 21];
const total = (amounts: readonly unknown[]): number =>
  cents(amounts.reduce<number>((sum, each) => sum + Number(each), 0));

afterEach(() => jest.useRealTimers());

test.each(['00:00', '00:05', '03:00', '08:30', '17:59', '23:50'])(
  'at %s each shop has bills of today, whose lines and payments add up, and one in each hour',
  (time) => {
    jest.useFakeTimers({ now: new Date(`2026-12-24 ${time}:59`) });
    const [today, now] = [dayjs().startOf('day'), dayjs()];
    for (const branchNum of BRANCHES) {
      const { saleMoney, newCardCount, onlineMoney, 储值卡, 现金, 消费券 } = salesOn(branchNum, today);
      expect([saleMoney, newCardCount, onlineMoney, 储值卡, 现金, 消费券].every((figure) => figure > 0)).toBe(true);
      const bills = billsOn(branchNum, today);
      for (const { money, lines, payments } of bills) {
        expect(total(lines.map((line) => cents(line.price * line.amount)))).toBe(money);
        expect(total(payments.filter((each) => !isCoupon(each)).map((each) => each.money))).toBe(money);
      }
      const byHour = Array.from({ length: 24 }, (_, hour) => salesIn(bills.filter((bill) => bill.hour === hour)));
      expect(total(byHour.map((sales) => sales.saleMoney))).toBe(saleMoney);
      const isSold = byHour.map((sales) => sales.saleMoney > 0);
      expect(isSold.slice(0, now.hour())).not.toContain(false);
      expect(isSold.slice(now.hour() + 1)).not.toContain(true);
      expect(bills.every(({ orderTime }) => !dayjs(orderTime).isAfter(now))).toBe(true);
      expect(salesOn(branchNum, today.add(1, 'day')).saleMoney).toBe(0);
    }
  },
);

test('a bill stays as it is while the day goes on', () => {
  const billsAt = (time: string) => {
    jest.useFakeTimers({ now: new Date(`2026-12-24 ${time}`) });
    return allBillsOn(11, dayjs().startOf('day'));
  };
  const early = billsAt('10:00');
  expect(early.length).toBeGreaterThan(10);
  expect(billsAt('18:30').slice(0, early.length)).toEqual(early);
});

test('what was sold of a product stands on as many bills, which the tills have', async () => {
  openBackOffice();
  const date = dayjs().subtract(1, 'day').format('YYYY-MM-DD');
  const query = { start: date, end: date, branchNums: [11] };
  const figures = ['totalAmount', 'totalMoney'];
  const { rows } = await fetchReport('itemReport', query, { fields: ['itemNum', 'totalCount', ...figures] });
  const popular = rows.reduce((most, row) => (Number(row.totalCount) > Number(most.totalCount) ? row : most));
  const { rows: sales } = await fetchReport(
    'newApi/itemReportInfo',
    { ...query, filterItemNum: popular.itemNum, vioReport: 'TRUE' } as never,
    { fields: ['orderNo', 'itemPrice', ...figures] },
  );
  // What was brought back counts neither as sold nor as a customer.
  expect(sum(sales.map(({ totalAmount }) => Math.sign(Number(totalAmount))))).toBe(popular.totalCount);
  for (const name of figures) expect(sum(sales.map((sale) => sale[name]))).toBe(popular[name]);
  for (const { orderNo, itemPrice, totalAmount, totalMoney } of sales) {
    const bill = await posOrderRead({ order_no: String(orderNo) });
    expect(bill?.order_details).toContainEqual(
      expect.objectContaining({
        pos_variant_dto: expect.objectContaining({ item_num: popular.itemNum }),
        order_detail_price: itemPrice,
        order_detail_amount: Math.abs(Number(totalAmount)),
        order_detail_money: Math.abs(Number(totalMoney)),
      }),
    );
  }
});

test('reports agree on what shops have taken and received', async () => {
  openBackOffice();
  const [start, end] = [1, 0].map((days) => dayjs().subtract(days, 'day').format('YYYY-MM-DD')) as [string, string];
  const period = { start, end, branchNums: BRANCHES };
  const day = { dateFrom: `${start} 00:00:00`, dateTo: `${end} 23:59:59` };

  const money = await getBranchMoney({ dtFrom: day.dateFrom, dtTo: day.dateTo, branchNums: BRANCHES });
  const { summary: commission } = await fetchReport('findSalerCommissionAnalysis', period, {
    fields: ['actualDueMoney', 'saleMoney'],
  });
  expect(money?.summary?.paymentReceiveSum).toBe(commission?.actualDueMoney);
  expect(money?.summary?.paymentMoneySum).toBe(commission?.saleMoney);

  const counted = { dateType: '营业日', countType: '收款金额', onlyThirdCoupon: false };
  const asked: CollectionQuery = { ...day, ...counted, branchNums: BRANCHES };
  const channels = [await getOfflineData(asked), await getOnlineData(asked), await getOrderData(asked)];
  const paid = channels.flatMap((channel) => channel?.content?.[0]?.paymentMoneys ?? []);
  const { summary: ways } = await fetchReport(
    'newApi/paymentNewReport',
    { ...period, vioReport: 'TRUE' },
    { fields: ['date', 'money'] },
  );
  const inWay = (way: string) => total(paid.filter(({ paymentType }) => paymentType === way).map((each) => each.money));
  for (const way of ['微信', '支付宝', '现金', '储值卡'])
    expect([way, inWay(way)]).toEqual([way, ways?.[`money&payType=${way}`]]);

  const { summary: business } = await fetchReport('historyBusiness', period, { fields: ['otherInoutMoney'] });
  expect(channels[0]).toHaveProperty('summary.otherInoutMoneySum', total([business?.otherInoutMoney]));

  const none = { lastDateFrom: day.dateFrom, lastDateTo: day.dateFrom };
  const home = await getHomePageData({ ...day, ...none, branchNums: BRANCHES, names: ['money'] });
  const all = Object.entries(ways ?? {}).filter(([column]) => column.startsWith('money&'));
  expect(home?.money).toBe(total(all.map(([, amount]) => amount)));
});

test.each(['收款金额', '商家实收'])(
  'each type of income is the same in both reports about takings: %s',
  async (countType) => {
    openBackOffice();
    const [start, end] = [6, 1].map((days) => dayjs().subtract(days, 'day').format('YYYY-MM-DD')) as [string, string];
    const day = { dateFrom: `${start} 00:00:00`, dateTo: `${end} 23:59:59` };
    const asked: CollectionQuery = {
      ...day,
      dateType: '营业日',
      countType,
      onlyThirdCoupon: false,
      branchNums: BRANCHES,
    };
    const taken = async (queryType: string) => {
      const query = { start, end, branchNums: BRANCHES, queryType, countType, vioReport: 'TRUE' } as never;
      const { summary } = await fetchReport('newApi/paymentNewReport', query, { fields: ['date', 'money'] });
      return total(Object.entries(summary ?? {}).flatMap(([name, money]) => (name.startsWith('money&') ? money : [])));
    };
    const sums = { ...(await getMemberData(asked))?.summary, ...(await getOfflineData(asked))?.summary };
    expect(await taken('会员储值')).toBe(sums.cardDepositMoneySum);
    expect(await taken('会员换卡')).toBe(sums.cardReplaceMoneySum);
    expect(await taken('会员续卡')).toBe(sums.cardRelateMoneySum);
    expect(await taken('其他收支')).toBe(sums.otherInoutMoneySum);
    const memberships = ['Sign', 'ReSign', 'Relate'].map((kind) => sums[`paidMembership${kind}MoneySum` as never]);
    expect(await taken('付费会员')).toBe(cents(total(memberships) - Number(sums.paidMembershipReturnMoneySum)));
  },
);

const hours = (from: string, to: string) => ({ timePeriod: `${from}~${to}` });

/** Reports with one of their figures, and the choices of a filter. Several ones share the whole among them. */
test.each<[report: string, figure: string, ...choices: object[]]>([
  ['newApi/saleMemberReport', 'actualMoney', { filterOffline: 'TRUE' }, { filterOffline: 'FALSE' }],
  [
    'newApi/saleMemberReport',
    'actualMoney',
    { useCouponTypes: '未用券' },
    { useCouponTypes: ['内部券', '美团券', '抖音券'] },
  ],
  ['newApi/customerDetailAnalysisReport', 'receiveMoney', { queryOffline: 'TRUE' }, { queryOffline: 'FALSE' }],
  ['newApi/customerDetailAnalysisReport', 'receiveMoney', hours('00:00', '11:59'), hours('12:00', '23:59')],
  ['newApi/customerDetailAnalysisReport', 'receiveMoney', { departments: ['生鲜部'] }, { departments: ['食百部'] }],
  ['newApi/customerDetailAnalysisReport', 'receiveMoney', { itemLabelNums: [1] }],
  ['newApi/customerDetailAnalysisReport', 'receiveMoney', { appFlagNums: 1 }],
  ['newApi/profitReport2', 'profit', { itemLabelNums: [2] }],
  ['newApi/itemPurchaseDeliveryAnalysis', 'itemoutOrderMoney', { itemFlagNums: 1 }],
  [
    'newApi/itemReport',
    'totalMoney',
    ...[101, 102, 103, 104, 105, 106, 107, 108].map((filterSupplierNum) => ({ filterSupplierNum })),
  ],
  ['findCategoryAnalysisReport', 'saleMoney', { filterItem: '苹果' }],
  ['comprehensiveItemReport', 'totalMoney', { itemFlagNum: 1 }],
  ['wholesaleAnalysis', 'money', { seller: '赵燕' }, { seller: '钱磊' }, { seller: '孙丽' }],
])('what a filter of %s chooses has a part of its %s', async (report, figure, ...choices) => {
  openBackOffice();
  const [start, end] = [9, 1].map((days) => dayjs().subtract(days, 'day').format('YYYY-MM-DD')) as [string, string];
  const period = { start, end, branchNums: [...BRANCHES, 2] };
  const read = async (choice = {}) => {
    const query = { ...period, ...choice, ...(report.startsWith('newApi') && { vioReport: 'TRUE' }) } as never;
    return Number((await fetchReport(report, query, { fields: [figure] })).summary?.[figure]);
  };
  const whole = await read();
  const parts = await Promise.all(choices.map(read));
  expect(parts).not.toContain(0);
  expect(parts).not.toContain(whole);
  if (parts.length > 1) expect(total(parts)).toBe(total([whole]));
});

test('today is compared with yesterday up to the same time in both reports about customers', async () => {
  jest.useFakeTimers({ now: new Date('2026-12-24 11:30:00'), doNotFake: ['setTimeout', 'setImmediate', 'nextTick'] });
  openBackOffice();
  const compared = async (report: string, figure: string, compareType: number) => {
    const query = { start: '2026-12-24', end: '2026-12-24', type: '日' as const, branchNums: BRANCHES, compareType };
    const options = { fields: [`*${figure}`], comparison: PERIOD_ON_PERIOD };
    return Number((await fetchReport(report, { ...query, vioReport: 'TRUE' }, options)).summary?.[`*${figure}`]);
  };
  const untilNow = await compared('newApi/saleMemberReport', 'actualMoney', 2);
  expect(await compared('newApi/customerDetailAnalysisReport', 'receiveMoney', 2)).toBe(untilNow);
  expect(await compared('newApi/customerDetailAnalysisReport', 'receiveMoney', 1)).toBeGreaterThan(untilNow);
});

test('kits can be counted by their parts, which share their money and profit', async () => {
  const { world } = openBackOffice();
  const isKit = ({ itemNum }: { itemNum?: unknown }) =>
    !!world.goods.find((goods) => goods.itemNum === itemNum)?.posItemKits?.length;
  const [start, end] = [9, 1].map((days) => dayjs().subtract(days, 'day').format('YYYY-MM-DD')) as [string, string];
  const read = (isQueryCF: string) => {
    const query = { start, end, branchNums: BRANCHES, isQueryCF, vioReport: 'TRUE' as const };
    return fetchReport('newApi/profitReport2', query, { fields: ['itemNum', 'totalMoney', 'profit'] });
  };
  const [whole, byParts] = [await read('FALSE'), await read('TRUE')];
  expect([whole, byParts].map(({ rows }) => rows.some(isKit))).toEqual([true, false]);
  expect(byParts.summary).toEqual(whole.summary);
});

test('adjustments of stock have a reason each, and goods without a gain can be left out', async () => {
  openBackOffice();
  const [start, end] = [9, 1].map((days) => dayjs().subtract(days, 'day').format('YYYY-MM-DD')) as [string, string];
  const read = async (query: object) => {
    const asked = {
      start,
      end,
      branchNums: BRANCHES,
      summays: 'itemNum',
      itemNum: 'VISIBLE',
      vioReport: 'TRUE',
      ...query,
    };
    const { rows } = await fetchReport('newApi/lossProfitAnalysisReport', asked as never, { fields: ['lossMoney'] });
    return rows.map(({ lossMoney }) => Number(lossMoney));
  };
  const adjusted = { lossTypes: '调整单', causeType: '调整' };
  const [whole, tasted, found] = await Promise.all(
    [{}, { reasons: '试吃' }, { reasons: '盘盈' }].map((reason) => read({ ...adjusted, ...reason })),
  );
  expect(sum(found!)).toBeGreaterThan(0);
  expect(total([...tasted!, ...found!])).toBe(total(whole!));

  const counted = { lossTypes: '盘点单', isChechUp: 'TRUE' };
  const gains = await read(counted);
  expect(gains).toContain(0);
  expect(await read({ ...counted, filterZeroLoss: 'TRUE' })).toEqual(gains.filter(Boolean));
});

test('losses are told at cost, at what customers would have paid, and as parts of what was sold', async () => {
  const { world } = openBackOffice();
  const day = dayjs().format('YYYY-MM-DD');
  const item = world.goods.find(({ itemNum }) => itemNum === 1001)!;
  const details = [{ itemNum: 1001, itemQty: 4, itemUseQty: 4, itemPrice: item.itemCostPrice }];
  const reason = { adjustmentReasonName: '损耗', adjustmentOrderDirection: '出库' };
  world
    .documents('adjustment')
    .save(complete({ branchNum: 11, ...reason, details }, world), { creator: '小林', auditor: '小周' });
  const asked = { start: day, end: day, branchNums: [11], lossTypes: '调整单', causeType: '报损', vioReport: 'TRUE' };
  const fields = ['lossMoney', 'lossSaleMoney', 'lossRate', 'lossMoneyRate', 'cost', 'totalAmount'];
  const { summary } = await fetchReport('newApi/lossProfitAnalysisReport', asked as never, { fields });
  const { lossMoney, lossSaleMoney, lossRate, lossMoneyRate, cost, totalAmount } = summary as Record<string, number>;
  expect(lossMoney).toBeCloseTo(-4 * item.itemCostPrice!);
  expect(lossSaleMoney).toBeCloseTo(-4 * item.itemRegularPrice!);
  expect(lossRate).toBeCloseTo(-4 / totalAmount!);
  expect(lossMoneyRate).toBeCloseTo(lossMoney! / cost!);
});

test('sold goods have cost the same in all reports', async () => {
  openBackOffice();
  const [start, end] = [30, 0].map((days) => dayjs().subtract(days, 'day').format('YYYY-MM-DD')) as [string, string];
  const costIn = async (report: string) => {
    const query = { start, end, branchNums: [11], vioReport: 'TRUE' } as never;
    return (await fetchReport(report, query, { fields: ['branchNum', 'cost'] })).summary?.cost;
  };
  const day = { dtFrom: `${start} 00:00:00`, dtTo: `${end} 23:59:59` };
  const shop = (await getBranchMoney({ ...day, branchNums: [11] }))?.content?.[0];
  expect(shop?.cost).toBeGreaterThan(0);
  expect(await costIn('newApi/profitReport2')).toBe(shop?.cost);
  expect(await costIn('newApi/lossProfitAnalysisReport')).toBe(shop?.cost);
});

test('a shop has granted as many discounts, and reached as much of its target, in all reports', async () => {
  openBackOffice();
  const [start, end] = [7, 1].map((days) => dayjs().subtract(days, 'day').format('YYYY-MM-DD')) as [string, string];
  const read = async (report: string, field: string) => {
    const sent = report.startsWith('newApi') && { vioReport: 'TRUE' as const };
    const query = { start, end, type: '自定义', branchNums: [11], ...sent };
    const { rows } = await fetchReport(report, query, { fields: ['branchNum', field], comparison: PERIOD_ON_PERIOD });
    return Number(rows[0]?.[field]);
  };
  expect(await read('newApi/itemReport', 'discountMoney')).toBe(await read('mobileBusiness', 'discountMoney'));

  const branches = [{ branchNum: 11, branchName: '人民路店' }];
  const [shop] = await getBranchPerformance({ start, end, type: '自定义', branches }, { page: 1, limit: 2 }, false);
  expect(shop?.receiptCompleteRate).toBeGreaterThan(0);
  expect(await read('newApi/saleMemberReport', 'actualMoneyGoalsRate')).toBe(shop?.receiptCompleteRate);
});

test.each<[block: number, report: string, figure: string, query: object]>([
  [1, 'newApi/saleMemberReport', 'actualMoney', {}],
  [2, 'newApi/profitReport2', 'profit', {}],
  [10, 'newApi/memberAnalysis', 'depositMoney', {}],
  [25, 'findSalerCommissionAnalysis', 'actualDueMoney', {}],
  [28, 'newApi/lossProfitAnalysisReport', 'lossMoney', { lossTypes: '盘点单' }],
])('block %i of dashboards shows what %s tells: %s', async (block, report, figure, query) => {
  openBackOffice();
  const [start, end] = [6, 1].map((days) => dayjs().subtract(days, 'day').format('YYYY-MM-DD')) as [string, string];
  const form = { dataBlockKeys: String(block), branchNums: BRANCHES.join(), dateFrom: start, dateTo: end };
  const [shown] = await getDataBlockSummary({ ...form, dateRange: '日' } as never);
  const asked = {
    start,
    end,
    branchNums: BRANCHES,
    ...query,
    ...(report.startsWith('newApi') && { vioReport: 'TRUE' }),
  };
  const { summary } = await fetchReport(report, asked as never, { fields: ['branchNum', figure] });
  expect(shown?.value).toBe(total([summary?.[figure]]));
});

test('the days after a promotion add up, also where some of its goods were seldom sold', async () => {
  openBackOffice();
  const on = (ago: number) => dayjs().subtract(ago, 'day').format('YYYYMMDD');
  const days = { start: on(30), end: on(21), '*start': on(40), '*end': on(31), _start: on(20), _end: on(11) };
  const { header, rows, summary } = await getReport('saleReport', { ...days, branchNums: [21], itemNums: [1005] });
  const after = header.indexOf('_totalMoney');
  expect(rows.map(([day]) => day)).toEqual(Array.from({ length: 10 }, (_, i) => on(30 - i)));
  expect(total(rows.map((row) => row[after]))).toBe(summary?.[after]);
});

test('the payment service has collected what the tills have taken by way of it', async () => {
  openBackOffice();
  const days = [1, 0].map((ago) => dayjs().subtract(ago, 'day')) as [dayjs.Dayjs, dayjs.Dayjs];
  const [date_from, date_to] = days.map((day) => day.format('YYYY-MM-DD'));
  const collected = await getExpectedIncome({ date_from, date_to: `${date_to} 23:59:59` });
  const { 微信, 支付宝 } = salesOf(BRANCHES, days);
  expect(collected!.total_refund_amount).toBeGreaterThan(0);
  expect(Number(collected!.total_amount) - Number(collected!.total_refund_amount)).toBe(
    Math.round((微信 + 支付宝) * 100),
  );
});

test('what was sold earlier stays when goods are added or change their price', async () => {
  const { world } = openBackOffice();
  const date = dayjs().subtract(1, 'day').format('YYYY-MM-DD');
  const sold = () =>
    fetchReport('itemReport', { start: date, end: date, branchNums: BRANCHES }, { fields: ['itemNum', 'totalAmount'] });
  const { rows } = await sold();
  expect(rows.length).toBeGreaterThan(1);
  saveRecord({ itemName: '新品', itemCategoryCode: '0101' }, world);
  world.goods[0]!.itemRegularPrice = 999;
  expect((await sold()).rows).toEqual(rows);
});

test('a product has sold as much in lists of goods as in its chart, and the centre has the same stock', async () => {
  openBackOffice();
  const [itemNum, branchNum] = [1001, 11];
  const [start, end] = [6, 0].map((ago) => dayjs().subtract(ago, 'day').format('YYYYMMDD')) as [string, string];
  const period = { start, end, bizday: 'VISIBLE' };
  const days = await getGoodsItemSummary({ ...period, branchNums: String(branchNum), itemNums: String(itemNum) });
  const sold = days.map(([, pieces]) => pieces);
  const place = { branchNum, centerBranchNum: 2 };
  const asked = { ...place, itemNumString: String(itemNum), querySaleDay: '7,0,0,0' };
  const [goods] = await searchRequestGoods('', 1, 1, asked);
  expect(goods).toMatchObject({ itemSaleAmount: sum(sold) });

  const figures = await getRequestOrderItem({ ...place, itemNum });
  expect(figures).toMatchObject({ yesSaleQty: sold[5], inventoryCenterQty: goods!.itemCenterInventoryQty });
  expect(await getSaleInfo(itemNum, branchNum)).toMatchObject({ posYesSaleQty: sold[5] });
});
