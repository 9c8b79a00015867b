import { sum } from '#/services/numbers/round';
import { times } from '../amounts';
import { type Handler, takes } from '../area';
import { cashierOf } from '../bill';
import { type Body, onlyBills } from '../reportFilters';
import { SUPPLY_NAMES } from '../supply';
import { type Figure, type Table, tableReport } from '../tableReport';

type LossName = 'found' | 'missed' | 'lost' | 'tasted' | 'gained';
/** The figures for what stock counts find and miss. */
const COUNTED: Record<string, LossName> = { TRUE: 'found', FALSE: 'missed' };
/** The figures for what is thrown away or corrected, by reason. */
const ADJUSTED: Record<string, Record<string, LossName>> = {
  报损: { 损耗: 'lost' },
  调整: { 试吃: 'tasted', 盘盈: 'gained' },
};

/** Returns the figures that a query asks for. Without a direction or a reason all are meant. */
function lossNames({ lossTypes, isChechUp, causeType, reasons }: Body): LossName[] {
  const [all = {}, wanted] = lossTypes === '盘点单' ? [COUNTED, isChechUp] : [ADJUSTED[String(causeType)], reasons];
  return wanted ? [all[String(wanted)] ?? []].flat() : Object.values(all);
}

const lossMoney: Figure = (figures, _, body) => sum(lossNames(body).map((name) => figures[SUPPLY_NAMES[name][0]]));
const lossNum: Figure = (figures, _, body) => sum(lossNames(body).map((name) => figures[SUPPLY_NAMES[name][1]]));

const cost: Figure = ({ saleMoney, saleProfit }) => times(saleMoney - saleProfit, 1);
const rate: Figure = (...asked) => (cost(...asked) ? times(lossMoney(...asked) / cost(...asked), 1) : 0);
const figures: Record<string, Figure> = {
  lossMoney,
  lossNum,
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
  source: 'both',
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
