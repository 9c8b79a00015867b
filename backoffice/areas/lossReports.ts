import { sum } from '#/services/numbers/round';
import { times } from '../amounts';
import { type Handler, takes } from '../area';
import { cashierOf } from '../bill';
import { onlyBills } from '../reportFilters';
import { type Figure, type Table, tableReport } from '../tableReport';

/** What stock counts find or miss, as shares of what was sold of such goods. */
const COUNTED: Record<string, number> = { TRUE: 0.012, FALSE: -0.024 };
/** What was thrown away or corrected for each reason, as shares of the sales. */
const ADJUSTED: Record<string, Record<string, number>> = {
  报损: { 损耗: -0.018 },
  调整: { 试吃: -0.005, 盘盈: 0.001 },
};

/** Returns the gained or lost money. Without a direction or a reason all are meant. */
const lossMoney: Figure = ({ saleMoney, miscountedMoney }, _, { lossTypes, isChechUp, causeType, reasons }) => {
  if (lossTypes === '盘点单')
    return times(miscountedMoney, COUNTED[String(isChechUp)] ?? COUNTED.TRUE! + COUNTED.FALSE!);
  const shares = Object.entries(ADJUSTED[String(causeType)] ?? {});
  return times(saleMoney, sum(shares.map(([reason, share]) => (!reasons || reasons === reason ? share : 0))));
};

const cost: Figure = ({ saleMoney, saleProfit }) => times(saleMoney - saleProfit, 1);
const rate: Figure = (...asked) => (cost(...asked) ? times(lossMoney(...asked) / cost(...asked), 1) : 0);
const figures: Record<string, Figure> = {
  lossMoney,
  lossNum: (...asked) => times(lossMoney(...asked), 0.2),
  lossSaleMoney: (...asked) => times(lossMoney(...asked), 1.3),
  cost,
  totalAmount: ({ saleAmount }) => saleAmount,
  lossRate: rate,
  lossMoneyRate: rate,
};

const losses = tableReport({
  figures,
  filters: [
    ...['lossTypes', 'isChechUp', 'causeType', 'isSum', 'dateType', 'summays', 'isMarket'],
    ...['filterZeroLoss', 'reasons'],
  ],
  rowsBy: ({ summays }) => String(summays),
});

/** Limits the sales to those of one seller. */
const narrow = onlyBills(({ soldBys }) => (soldBys ? (bill) => cashierOf(bill) === soldBys : undefined));
const commission: Record<string, Figure> = {
  saleCommission: ({ saleMoney }) => times(saleMoney, 0.02),
  saleMoney: ({ saleMoney }) => saleMoney,
  commissionRate: ({ saleMoney }) => (saleMoney ? 0.02 : 0),
};

/** Reports on losses of stock, and on the commission of sellers. */
export const lossCalls: Record<string, Handler> = {
  // Returns all figures, even if they aren't requested.
  'POST newApi/lossProfitAnalysisReport': takes(losses.fields!, (incoming, world) => {
    const all = Object.keys(figures).flatMap((key) => [key, `*${key}`]);
    const visible = Object.fromEntries(all.map((key) => [key, 'VISIBLE']));
    const { header, rows, summary } = losses({ ...incoming, body: { ...visible, ...incoming.body } }, world) as Table;
    const place = header.indexOf('lossMoney');
    return { header, rows: incoming.body.filterZeroLoss === 'TRUE' ? rows.filter((row) => row[place]) : rows, summary };
  }),
  'POST api/findSalerCommissionAnalysis': tableReport({
    figures: {
      ...commission,
      // Coupons come on top of the sales.
      actualDueMoneyNoCoupon: ({ receivedMoney }) => receivedMoney,
      actualDueMoney: ({ receivedMoney }) => receivedMoney,
    },
    filters: ['filterEmptySoldBy', 'soldBys'],
    narrow,
  }),
  'POST api/findSalerCommissionDetailAnalysis': tableReport({
    figures: commission,
    filters: ['filterEmptySoldBy', 'soldBys'],
    narrow,
  }),
};
