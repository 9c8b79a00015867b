import { times } from '../amounts';
import { type Handler, takes } from '../area';
import { partOf, type Sales } from '../seed/sales';
import { marksOf } from '../shares';
import { tableReport } from '../tableReport';

/** Shares of the sales that were found or missing in stock counts, and that were thrown away or corrected. */
const COUNTED = { TRUE: [0, 0.004], FALSE: [0.004, 0.012] } as const;
const ADJUSTED = { 报损: [0.012, 0.03], 调整: [0.03, 0.034] } as const;

/** Replaces the sales by the gained or lost money. */
function lossOf(sales: Sales, { lossTypes, isChechUp, causeType }: Record<string, unknown>): Sales {
  const money = ([from, to]: readonly [number, number]) => partOf(sales, from, to).saleMoney;
  const [gained, missing] = [money(COUNTED.TRUE), -money(COUNTED.FALSE)];
  const counted = isChechUp ? (isChechUp === 'TRUE' ? gained : missing) : Math.round((gained + missing) * 100) / 100;
  const adjusted = -money(ADJUSTED[causeType as keyof typeof ADJUSTED] ?? [0, 0]);
  return { ...sales, saleMoney: lossTypes === '盘点单' ? counted : adjusted };
}

const cost = ({ saleProfit }: Sales): number => times(saleProfit, 3.5);
const rate = (sales: Sales): number => (cost(sales) ? times(sales.saleMoney / cost(sales), 1) : 0);
const figures = {
  lossMoney: ({ saleMoney }: Sales) => saleMoney,
  lossNum: ({ saleMoney }: Sales) => times(saleMoney, 0.2),
  lossSaleMoney: ({ saleMoney }: Sales) => times(saleMoney, 1.3),
  cost,
  totalAmount: ({ saleAmount }: Sales) => saleAmount,
  lossRate: rate,
  lossMoneyRate: rate,
};

const losses = tableReport({
  figures,
  filters: [
    ...['lossTypes', 'isChechUp', 'causeType', 'isSum', 'dateType', 'summays', 'isMarket'],
    ...['filterZeroLoss', 'reasons'],
  ],
  narrow: lossOf,
});

const SELLERS = { 周敏: 0.2, 赵一: 0.18, 钱二: 0.16, 李强: 0.14, 吴悦: 0.12, 郑凯: 0.1, 王芳: 0.1 };
const soldBy = (sales: Sales, { soldBys }: Record<string, unknown>): Sales =>
  soldBys ? partOf(sales, ...(marksOf(SELLERS).get(String(soldBys)) ?? [0, 0])) : sales;
const commission = {
  saleCommission: ({ saleMoney }: Sales) => times(saleMoney, 0.02),
  saleMoney: ({ saleMoney }: Sales) => saleMoney,
  commissionRate: ({ saleMoney }: Sales) => (saleMoney ? 0.02 : 0),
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
      actualDueMoneyNoCoupon: ({ receivedMoney }) => times(receivedMoney, 0.97),
      actualDueMoney: ({ receivedMoney }) => receivedMoney,
    },
    filters: ['filterEmptySoldBy', 'soldBys'],
    parts: { orderSoldBy: SELLERS },
    narrow: soldBy,
  }),
  'POST api/findSalerCommissionDetailAnalysis': tableReport({
    figures: commission,
    filters: ['filterEmptySoldBy', 'soldBys'],
    narrow: soldBy,
  }),
};
