import { sum } from '#/services/numbers/round';
import { times } from '../amounts';
import { type Handler, takes } from '../area';
import type { Body } from '../reportFilters';
import { costOfSales } from '../salesFigures';
import { type Figure, tableReport, visible } from '../tableReport';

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

const lossMoney: Figure = (figures, _, body) => sum(lossNames(body).map((name) => figures[`${name}Money` as const]));
const lossNum: Figure = (figures, _, body) => sum(lossNames(body).map((name) => figures[`${name}Amount` as const]));

/** What customers would have paid for the goods. */
const lossSaleMoney: Figure = (figures, _, body) =>
  sum(lossNames(body).flatMap((name) => [figures[`${name}Money` as const], figures[`${name}Profit` as const]]));

const part = (lost: number, sold: number): number => (sold ? times(lost / sold, 1) : 0);
const figures: Record<string, Figure> = {
  lossMoney,
  lossNum,
  lossSaleMoney,
  cost: costOfSales,
  totalAmount: ({ saleAmount }) => saleAmount,
  lossRate: (sales, whole, body) => part(lossNum(sales, whole, body), sales.saleAmount),
  lossMoneyRate: (sales, whole, body) => part(lossMoney(sales, whole, body), costOfSales(sales)),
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

/** Losses and gains of stock. */
export const lossCalls: Record<string, Handler> = {
  // Returns all figures, even if they aren't requested.
  'POST newApi/lossProfitAnalysisReport': takes(losses.fields, (incoming, world) => {
    const all = visible(Object.keys(figures).flatMap((key) => [key, `*${key}`]));
    const { header, rows, summary } = losses({ ...incoming, body: { ...all, ...incoming.body } }, world);
    const place = header.indexOf('lossMoney');
    return { header, rows: incoming.body.filterZeroLoss === 'TRUE' ? rows.filter((row) => row[place]) : rows, summary };
  }),
};
