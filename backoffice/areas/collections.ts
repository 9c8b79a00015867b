import { type Handler, takes } from '../area';
import { partOf, type Sales } from '../seed/sales';
import { marksOf, tableReport } from '../tableReport';

interface Table {
  header: string[];
  rows: (string | number | null)[][];
  summary: (string | number | null)[];
}

/** How the shops are paid. The last two are coupons, for what they are worth and for what they were sold at. */
const WAYS = { 微信: 0.45, 支付宝: 0.25, 现金: 0.2, 消费券: 0.06, 券售价: 0.04 };
/** Coupons, and the platforms that have sold them. Some are the company's own. */
const COUPONS = { 满50减5: 0.4, 双人水果餐: 0.3, 早餐套餐: 0.2, 会员生日券: 0.1 };
const PLATFORMS: Record<string, string | null> = {
  满50减5: '美团',
  双人水果餐: '抖音',
  早餐套餐: '美团',
  会员生日券: null,
};

/** What was paid in the way that is asked for. Other names stand for all ways. */
const byWay = (sales: Sales, { filterPayType }: Record<string, unknown>): Sales =>
  partOf(sales, ...(marksOf(WAYS).get(String(filterPayType)) ?? [0, 1]));
const FILTERS = ['payType', 'filterPayType', 'queryType', 'dateType', 'countType', 'cashier'];
const money = ({ saleMoney }: Sales): number => saleMoney;
const count = ({ saleOrderCount }: Sales): number => saleOrderCount;

const together = tableReport({ figures: { money, count }, filters: FILTERS, narrow: byWay });

/** Shares are sent in percent. */
function inPercent({ header, rows, summary }: Table): Table {
  const read = (row: Table['summary']) =>
    row.map((cell, i) => (header[i]!.endsWith('Ratio') ? Math.round(Number(cell) * 10_000) / 100 : cell));
  return { header, rows: rows.map(read), summary: read(summary) };
}

/** The money of each way to pay in a column of its own, unless the ways are hidden. */
const collections = takes(together.fields!, (incoming, world) => {
  const { payType } = incoming.body;
  if (payType === 'HIDDEN') return inPercent(together(incoming, world) as Table);
  const tables = Object.keys(WAYS).map((way) => ({
    way,
    table: together({ ...incoming, body: { ...incoming.body, filterPayType: way } }, world) as Table,
  }));
  const { header, rows } = tables[0]!.table;
  const place = header.indexOf('date');
  const figures = header.filter((name) => name !== 'date');
  const cells = (read: (table: Table) => Table['summary'] | undefined) =>
    tables.flatMap(({ table }) => figures.map((name) => read(table)?.[table.header.indexOf(name)] ?? 0));
  return {
    header: ['date', ...tables.flatMap(({ way }) => figures.map((name) => `${name}&payType=${way}`))],
    rows: rows.map(({ [place]: date }) => [date, ...cells((table) => table.rows.find((row) => row[place] === date))]),
    summary: [null, ...cells(({ summary }) => summary)],
  };
});

const byCoupon = tableReport({
  figures: { totalAmount: count, totalMoney: money, saleMoney: money },
  filters: [...FILTERS, 'couponPlatformType'],
  parts: { couponName: COUPONS },
  narrow: byWay,
});
const coupons = takes(byCoupon.fields!, (incoming, world) => {
  const { header, rows, summary } = byCoupon(incoming, world) as Table;
  const place = header.indexOf('couponName');
  return {
    header: [...header, 'couponPlatformType'],
    rows: rows.map((row) => [...row, PLATFORMS[String(row[place])] ?? null]),
    summary: [...summary, null],
  };
});

/** What came in, by which way. */
export const collectionCalls: Record<string, Handler> = {
  'POST newApi/paymentNewReport': collections,
  'POST api/paymentNewCoupon': coupons,
};
