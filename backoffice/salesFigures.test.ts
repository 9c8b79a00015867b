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
import { billsOn, takingsOf } from '#backoffice/tillBills';
import { openBackOffice } from '#test/tradeOffice';

const BRANCHES = [11, 12, 21];
const total = (amounts: readonly unknown[]): number =>
  cents(amounts.reduce<number>((sum, each) => sum + Number(each), 0));

afterEach(() => jest.useRealTimers());

test.each(['00:00', '00:05', '03:00', '08:30', '17:59', '23:50'])(
  'at %s each shop has bills of today, which add up to its sales, as do the hours',
  (time) => {
    jest.useFakeTimers({ now: new Date(`2026-12-24 ${time}:59`) });
    const [today, now] = [dayjs().startOf('day'), dayjs()];
    for (const branchNum of BRANCHES) {
      const [{ saleMoney, newCardCount }, bills] = [salesOf(branchNum, today), billsOn(branchNum, today)];
      expect([saleMoney > 0, newCardCount > 0]).toEqual([true, true]);
      expect(total(takingsOf(bills).map(([, money]) => money))).toBe(saleMoney);
      const byHour = Array.from({ length: 24 }, (_, hour) => salesOf(branchNum, today, hour));
      expect(total(byHour.map((sales) => sales.saleMoney))).toBe(saleMoney);
      expect(total(byHour.slice(now.hour() + 1).map((sales) => sales.saleMoney))).toBe(0);
      expect(bills.every(({ orderTime }) => !dayjs(orderTime).isAfter(now))).toBe(true);
      expect(salesOf(branchNum, today.add(1, 'day')).saleMoney).toBe(0);
    }
  },
);

test('a bill keeps its number, time and money while the day goes on', () => {
  const billsAt = (time: string) => {
    jest.useFakeTimers({ now: new Date(`2026-12-24 ${time}`) });
    const bills = billsOn(11, dayjs().startOf('day'));
    return bills.map(({ orderNo, orderTime, orderPayMoney }) => ({ orderNo, orderTime, orderPayMoney }));
  };
  const early = billsAt('10:00');
  expect(billsAt('18:30').slice(0, early.length)).toEqual(early);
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
