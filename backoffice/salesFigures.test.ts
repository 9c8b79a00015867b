import dayjs from 'dayjs';
import { getBranchMoney } from '#/screens/report/bi-reports/branchMoney';
import {
  type CollectionQuery,
  getOfflineData,
  getOnlineData,
  getOrderData,
} from '#/screens/report/revenue-collection-report-v2/businessCollection';
import { fetchReport } from '#/trade/report/reportService';
import { cents } from '#backoffice/amounts';
import { saveRecord } from '#backoffice/areas/goodsArchive';
import { salesOf } from '#backoffice/seed/sales';
import { openBackOffice } from '#test/tradeOffice';

const BRANCHES = [11, 12, 21];
const total = (amounts: readonly unknown[]): number =>
  cents(amounts.reduce<number>((sum, each) => sum + Number(each), 0));

test('today’s sales go up to the last full hour, and days to come have none', () => {
  const [today, hour] = [dayjs().startOf('day'), dayjs().hour()];
  const byHour = Array.from({ length: 24 }, (_, at) => salesOf(11, today, at).saleMoney);
  expect(total(byHour)).toBe(salesOf(11, today).saleMoney);
  expect(total(byHour.slice(hour))).toBe(0);
  expect(byHour.slice(7, Math.min(hour, 22)).every((money) => money > 0)).toBe(true);
  expect(salesOf(11, today.add(1, 'day')).saleMoney).toBe(0);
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
