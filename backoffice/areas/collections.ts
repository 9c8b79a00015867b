import { cents } from '../amounts';
import { area, type Handler, takes } from '../area';
import { allWays, paidIn } from '../salesFigures';
import { COUPONS, partOf, periodsOf, type Sales, salesOf, salesTotal } from '../seed/sales';
import { marksOf, type Shares } from '../shares';
import { type Table, tableReport } from '../tableReport';
import { DEPOSIT_WAYS, depositsIn, memberFigures } from './members/analysis';

/** Coupons, and the platforms that sell them. The company sells some itself. */
const COUPON_NAMES = { 满50减5: 0.4, 双人水果餐: 0.3, 早餐套餐: 0.2, 会员生日券: 0.1 };
const PLATFORMS: Record<string, string | null> = {
  满50减5: '美团',
  双人水果餐: '抖音',
  早餐套餐: '美团',
  会员生日券: null,
};

/** Returns the money to count: all of it, or what is left after the fees. */
const counted = (sales: Sales, { countType }: Record<string, unknown>): Sales =>
  countType === '商家实收' ? { ...sales, saleMoney: sales.receivedMoney } : sales;
/** Returns what was paid in the requested way. Unknown names mean all ways. */
const byWay = (sales: Sales, body: Record<string, unknown>): Sales =>
  paidIn(counted(sales, body), String(body.filterPayType));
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
  const tables = allWays.map((way) => ({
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
  parts: { couponName: COUPON_NAMES },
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

type Query = Record<(typeof QUERY)[number], unknown>;
/** Returns the sales of each branch and day. Ways to pay are cut from these, as in the other report. */
const soldBy = (body: Query): Sales[] => {
  const [dateFrom, dateTo] = [String(body.dateFrom).slice(0, 10), String(body.dateTo).slice(0, 10)];
  const { days } = periodsOf({ dateFrom, dateTo });
  const branches = [body.branchNums].flat().map(Number);
  return branches.flatMap((branchNum) => days.map((day) => counted(salesOf(branchNum, day), body)));
};

const asMoney = (money: number) => ({ money });

const OUTSIDE = ['美团外卖', '京东到家'];
const paidBy = (sales: Sales[], way: string): number => salesTotal(sales.map((each) => paidIn(each, way))).saleMoney;

/** Returns the sales of the mall, which are the online ones without those of outside platforms. */
function mallSales(sales: Sales[]): Sales {
  const all = salesTotal(sales);
  const outside = OUTSIDE.reduce((sum, platform) => sum + paidBy(sales, platform), 0);
  return { ...all, saleMoney: cents(all.onlineMoney - outside) };
}
/** How the mall is paid. */
const MALL_WAYS = { 微信: 0.6, 支付宝: 0.25, 储值卡: 0.15 };
const mallPayments = (sales: Sales[]): Row[] => divided(mallSales(sales), 'paymentType', MALL_WAYS, asMoney);

/** Shops have what the mall and the outside platforms leave, so that the channels add up. */
const shopPayments = (sales: Sales[]): Row[] =>
  ['微信', '支付宝', '现金', '储值卡'].map((paymentType) => {
    const inMall = mallPayments(sales).find((row) => row.paymentType === paymentType)?.money ?? 0;
    return { paymentType, money: cents(paidBy(sales, paymentType) - Number(inMall)) };
  });

/** Who has sold the coupons. The company's own ones can be left out. */
const SELLERS = { 美团: 0.6, 抖音: 0.3, 本公司: 0.1 };

/** The takings of a channel, with its coupons. */
function channel(paymentMoneys: Row[], couponMoney: number, onlyThirdCoupon: boolean) {
  const couponPlatformTypeMoneys = [...marksOf(SELLERS)]
    .filter(([seller]) => !onlyThirdCoupon || seller !== '本公司')
    .map(([couponPlatformType, [from, to]]) => {
      const couponDetailSaleMoney = cents(cents(couponMoney * to) - cents(couponMoney * from));
      return {
        couponPlatformType,
        couponAmount: Math.round(couponDetailSaleMoney / 20),
        couponDetailPaymentMoney: cents(couponDetailSaleMoney * 1.25),
        couponDetailSaleMoney,
      };
    });
  const paymentReceiptMoneySum = totalOf(paymentMoneys, 'money');
  return {
    parts: { paymentMoneys, couponPlatformTypeMoneys },
    summary: {
      paymentReceiptMoneySum,
      paymentCouponReceiptMoneySum: cents(
        paymentReceiptMoneySum + totalOf(couponPlatformTypeMoneys, 'couponDetailSaleMoney'),
      ),
    },
  };
}

const inMallCoupons = (sales: Sales[]): number => cents(mallSales(sales).saleMoney * COUPONS.券售价);

const inShops = takes(QUERY, ({ body }) => {
  const sales = soldBy(body);
  const coupons = cents(paidBy(sales, '券售价') - inMallCoupons(sales));
  const { parts, summary } = channel(shopPayments(sales), coupons, body.onlyThirdCoupon);
  const otherInoutMoneys = divided(
    partOf(salesTotal(sales), 0, 0.01),
    'paymentType',
    { 现金: 0.6, 微信: 0.4 },
    asMoney,
  );
  return {
    content: [{ ...parts, otherInoutMoneys }],
    summary: { ...summary, otherInoutMoneySum: totalOf(otherInoutMoneys, 'money') },
  };
});

const postFee = (money: number): number => cents(money * 0.02);

const inMall = takes(QUERY, ({ body }) => {
  const sales = soldBy(body);
  const { parts, summary } = channel(mallPayments(sales), inMallCoupons(sales), body.onlyThirdCoupon);
  return { content: [parts], summary: { ...summary, orderPostFeeSum: postFee(summary.paymentReceiptMoneySum) } };
});

const onPlatforms = takes(QUERY, ({ body }) => {
  const sales = soldBy(body);
  const paymentMoneys = OUTSIDE.map((paymentType) => {
    const receiptMoney = paidBy(sales, paymentType);
    const orderPostFee = postFee(receiptMoney);
    return { paymentType, money: cents(receiptMoney + orderPostFee), orderPostFee, receiptMoney };
  });
  return { content: [{ paymentMoneys }] };
});

/** What members pay, compared with their deposits. A membership costs 99, and each new member deposits 200. */
const MEMBER_MONEY = {
  ...{ cardDepositMoney: 1, cardRelateMoney: 0.04, cardReplaceMoney: 0 },
  ...{ paidMembershipSignMoney: 0.495, paidMembershipReSignMoney: 0.01 },
  ...{ paidMembershipRelateMoney: 0.005, paidMembershipReturnMoney: 0 },
};

const members = takes(QUERY, ({ body }) => {
  const sales = salesTotal(soldBy(body));
  const content = divided(depositsIn(sales), 'paymentType', DEPOSIT_WAYS, (paid) =>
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
