import { cents } from '../amounts';
import { area, type Handler, takes } from '../area';
import { partOf, periodsOf, type Sales, salesOf, salesTotal, WAYS } from '../seed/sales';
import { marksOf, type Shares, type Table, tableReport } from '../tableReport';
import { DEPOSIT_WAYS, memberFigures } from './members/analysis';

/** Coupons, and the platforms that sell them. The company sells some itself. */
const COUPONS = { 满50减5: 0.4, 双人水果餐: 0.3, 早餐套餐: 0.2, 会员生日券: 0.1 };
const PLATFORMS: Record<string, string | null> = {
  满50减5: '美团',
  双人水果餐: '抖音',
  早餐套餐: '美团',
  会员生日券: null,
};

/** Returns the sales paid in the requested way. Unknown names mean all ways. */
const byWay = (sales: Sales, { filterPayType }: Record<string, unknown>): Sales =>
  partOf(sales, ...(marksOf(WAYS).get(String(filterPayType)) ?? [0, 1]));
const FILTERS = ['payType', 'filterPayType', 'queryType', 'dateType', 'countType', 'cashier'];
const money = ({ saleMoney }: Sales): number => saleMoney;
const count = ({ saleOrderCount }: Sales): number => saleOrderCount;

const together = tableReport({ figures: { money, count }, filters: FILTERS, narrow: byWay });

/** Converts shares to percent. */
function inPercent({ header, rows, summary }: Table): Table {
  const read = (row: Table['summary']) =>
    row.map((cell, i) => (header[i]!.endsWith('Ratio') ? Math.round(Number(cell) * 10_000) / 100 : cell));
  return { header, rows: rows.map(read), summary: read(summary) };
}

/** Adds a column for each way to pay, unless these are hidden. */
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
  const table = byCoupon(incoming, world) as Table;
  if (!incoming.body.couponPlatformType) return table;
  const { header, rows, summary } = table;
  const place = header.indexOf('couponName');
  return {
    header: [...header, 'couponPlatformType'],
    rows: rows.map((row) => [...row, PLATFORMS[String(row[place])] ?? null]),
    summary: [...summary, null],
  };
});

/** Payments by way of payment. */
export const collectionCalls: Record<string, Handler> = {
  'POST newApi/paymentNewReport': collections,
  'POST api/paymentNewCoupon': coupons,
};

const QUERY = ['dateType', 'countType', 'onlyThirdCoupon', 'dateFrom', 'dateTo', 'branchNums'] as const;

type Row = Record<string, string | number>;
const totalOf = (rows: Row[], key: string): number => cents(rows.reduce((sum, row) => sum + Number(row[key]), 0));

/** Divides sales by shares, exact to the cent. Each row has the name of its share under `title`. */
const divided = (sales: Sales, title: string, shares: Shares, of: (money: number) => Record<string, number>): Row[] =>
  [...marksOf(shares)].map(([name, part]) => ({ [title]: name, ...of(partOf(sales, ...part).saleMoney) }));

const soldBy = ({ branchNums, dateFrom, dateTo }: Record<(typeof QUERY)[number], unknown>): Sales => {
  const { days } = periodsOf({ dateFrom: String(dateFrom).slice(0, 10), dateTo: String(dateTo).slice(0, 10) });
  return salesTotal([branchNums].flat().flatMap((branchNum) => days.map((day) => salesOf(Number(branchNum), day))));
};

const asMoney = (money: number) => ({ money });

/** The takings of a channel, with the coupons that others have sold. */
function channel(sales: Sales, ways: Shares) {
  const paymentMoneys = divided(sales, 'paymentType', ways, asMoney);
  const platforms = { 美团: 0.7, 抖音: 0.3 };
  const couponPlatformTypeMoneys = divided(partOf(sales, 0, 0.1), 'couponPlatformType', platforms, (sold) => ({
    couponAmount: Math.round(sold / 20),
    couponDetailPaymentMoney: sold,
    couponDetailSaleMoney: cents(sold * 0.8),
  }));
  return {
    parts: { paymentMoneys, couponPlatformTypeMoneys },
    summary: {
      paymentReceiptMoneySum: totalOf(paymentMoneys, 'money'),
      paymentCouponReceiptMoneySum: totalOf(couponPlatformTypeMoneys, 'couponDetailSaleMoney'),
    },
  };
}

/** Divides sales into those of shops, of the mall, and of outside platforms, which have a quarter of the online ones. */
function byChannel(sales: Sales) {
  const online = sales.saleMoney ? sales.onlineMoney / sales.saleMoney : 0;
  const marks = [0, 1 - online, 1 - online / 4, 1] as const;
  const [inShops, inMall, onPlatforms] = [0, 1, 2].map((i) => partOf(sales, marks[i]!, marks[i + 1]!));
  return { inShops: inShops!, inMall: inMall!, onPlatforms: onPlatforms! };
}

const inShops = takes(QUERY, ({ body }) => {
  const sales = byChannel(soldBy(body)).inShops;
  const { parts, summary } = channel(sales, { 微信: 0.44, 支付宝: 0.22, 现金: 0.2, 储值卡: 0.14 });
  const otherInoutMoneys = divided(partOf(sales, 0, 0.01), 'paymentType', { 现金: 0.6, 微信: 0.4 }, asMoney);
  return {
    content: [{ ...parts, otherInoutMoneys }],
    summary: { ...summary, otherInoutMoneySum: totalOf(otherInoutMoneys, 'money') },
  };
});

const postFee = (money: number): number => cents(money * 0.02);

const inMall = takes(QUERY, ({ body }) => {
  const sales = byChannel(soldBy(body)).inMall;
  const { parts, summary } = channel(sales, { 微信: 0.6, 支付宝: 0.25, 储值卡: 0.15 });
  return { content: [parts], summary: { ...summary, orderPostFeeSum: postFee(sales.saleMoney) } };
});

const onPlatforms = takes(QUERY, ({ body }) => ({
  content: [
    {
      paymentMoneys: divided(
        byChannel(soldBy(body)).onPlatforms,
        'paymentType',
        { 美团外卖: 0.6, 京东到家: 0.4 },
        (money) => ({ money, orderPostFee: postFee(money), receiptMoney: cents(money - postFee(money)) }),
      ),
    },
  ],
}));

/** What members pay, compared with their deposits. */
const MEMBER_MONEY = {
  ...{ cardDepositMoney: 1, cardRelateMoney: 0.04, cardReplaceMoney: 0 },
  ...{ paidMembershipSignMoney: 0.02, paidMembershipReSignMoney: 0.01 },
  ...{ paidMembershipRelateMoney: 0.005, paidMembershipReturnMoney: 0 },
};

const members = takes(QUERY, ({ body }) => {
  const sales = soldBy(body);
  const deposits = { ...sales, saleMoney: memberFigures.depositCash(sales) };
  const content = divided(deposits, 'paymentType', DEPOSIT_WAYS, (paid) =>
    Object.fromEntries(Object.entries(MEMBER_MONEY).map(([key, share]) => [key, cents(paid * share)])),
  );
  return {
    content,
    summary: {
      ...Object.fromEntries(Object.keys(MEMBER_MONEY).map((key) => [`${key}Sum`, totalOf(content, key)])),
      cardChangeMoneySum: 1250,
      cardRevokeMoneySum: -85,
      cardChnageInMoneySum: memberFigures.changeDepositMoney(sales),
    },
  };
});

/** Sums of payments by the place of the sale. */
export const businessCollections = area({
  prefix: '/vireon-report/report/center/quorix.vireon.databusinessanalysis.businesscollection.',
  payload: 'data',
  ownBranches: true,
  calls: {
    'POST offline': inShops,
    'POST online': inMall,
    'POST all': onPlatforms,
    'POST customer': members,
  },
});
