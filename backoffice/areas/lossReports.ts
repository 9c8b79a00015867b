import { times } from '../amounts';
import { type Handler, takes } from '../area';
import { type Bill, cashierOf } from '../seed/bills';
import { type Figure, tableReport } from '../tableReport';

/** Shares of the sales that were found or missing in stock counts, and that were thrown away or corrected. */
const COUNTED: Record<string, number> = { TRUE: 0.004, FALSE: -0.008 };
const ADJUSTED: Record<string, number> = { 报损: -0.018, 调整: -0.004 };

/** Returns the gained or lost money. Without a direction both are meant. */
const lossMoney: Figure = ({ saleMoney }, _, { lossTypes, isChechUp, causeType }) =>
  times(
    saleMoney,
    lossTypes === '盘点单'
      ? (COUNTED[String(isChechUp)] ?? COUNTED.TRUE! + COUNTED.FALSE!)
      : (ADJUSTED[String(causeType)] ?? 0),
  );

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
});

const bySeller = ({ soldBys }: Record<string, unknown>) =>
  soldBys ? (bill: Bill) => (cashierOf(bill) === soldBys ? [bill] : []) : undefined;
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
    return losses({ ...incoming, body: { ...visible, ...incoming.body } }, world);
  }),
  'POST api/findSalerCommissionAnalysis': tableReport({
    figures: {
      ...commission,
      // Coupons come on top of the sales.
      actualDueMoneyNoCoupon: ({ receivedMoney }) => receivedMoney,
      actualDueMoney: ({ receivedMoney }) => receivedMoney,
    },
    filters: ['filterEmptySoldBy', 'soldBys'],
    narrow: bySeller,
  }),
  'POST api/findSalerCommissionDetailAnalysis': tableReport({
    figures: commission,
    filters: ['filterEmptySoldBy', 'soldBys'],
    narrow: bySeller,
  }),
};
