import dayjs, { type Dayjs } from 'dayjs';
import { cents } from '../amounts';
import { area, type Handler, type Incoming, takes } from '../area';
import { numbersIn } from '../documents';
import { stockIn } from '../goodsFigures';
import { daysBetween } from '../periods';
import type { Value } from '../reportDivisions';
import { type Declaration, type Figure, type Table, tableReport, visible } from '../tableReport';
import type { World } from '../world';
import { promotedGoods } from './promotions';

/** A report whose columns can't be chosen: it has these names and all figures, also those of a compared period. */
function fixedReport(names: readonly string[], figures: Record<string, Figure>, source?: Declaration['source']) {
  const filters = ['orderDetailPolicyFid', '_start', '_end', 'cardUserDate'];
  const report = tableReport({ figures, filters, source });
  const columns = Object.keys(figures);
  const ask = (incoming: Incoming, world: World, period: object = {}): Table => {
    const body = { ...incoming.body, ...period };
    const compared = body['*start'] ? columns.map((name) => `*${name}`) : [];
    return report({ ...incoming, body: { ...body, ...visible([...names, ...columns, ...compared]) } }, world);
  };
  return { ask, fields: report.fields };
}

/** Each day of a promotion with the corresponding days before and after it, whose columns begin with "*" and "_". */
function aroundPromotion(day: string, figures: Record<string, Figure>): Handler {
  const { ask, fields } = fixedReport(['orderDetailBizday'], figures);
  return takes(fields, (asked, world) => {
    const { _start: start, _end: end, orderDetailPolicyFid: policyNo } = asked.body;
    const incoming = policyNo ? { ...asked, body: { ...asked.body, ...promotedGoods(policyNo, world) } } : asked;
    const during = ask(incoming, world);
    const header = during.header.map((name) => (name === 'orderDetailBizday' ? day : name));
    if (!start) return { ...during, header };
    const after = ask(incoming, world, { start, end, '*start': undefined, '*end': undefined });
    // Days without sales have no row.
    const rowsOf = ({ header, rows }: Table, from: string, to: string): Value[][] =>
      daysBetween(from, to).map((date) => {
        const bizday = date.format('YYYYMMDD');
        return rows.find(([each]) => each === bizday) ?? [bizday, ...header.slice(1).map(() => 0)];
      });
    const later = rowsOf(after, start, end);
    return {
      header: [...header, ...after.header.slice(1).map((name) => `_${name}`)],
      rows: rowsOf(during, asked.body.start, asked.body.end).map((row, i) => [...row, ...later[i]!.slice(1)]),
      summary: [...during.summary, ...after.summary.slice(1)],
    };
  });
}

/** Sorts rows into classes: A for the first 70 % of the total, B for the next 20 %, and C. */
function classes(rows: readonly Value[][], place: number): Map<Value, string> {
  const sorted = [...rows].sort((one, other) => Number(other[place]) - Number(one[place]));
  const total = rows.reduce((sum, row) => sum + Number(row[place]), 0);
  let passed = 0;
  return new Map(
    sorted.map((row) => {
      const share = passed / total;
      passed += Number(row[place]);
      return [row[0]!, share < 0.7 ? 'A' : share < 0.9 ? 'B' : 'C'];
    }),
  );
}

/** Adds a class for each of two figures to goods. */
function classified(first: string, second: string, goods: readonly [num: number, name: string, ...Value[]][]): Table {
  const [byFirst, bySecond] = [classes(goods, 2), classes(goods, 3)];
  return {
    header: ['itemNum', 'itemName', `${first}ABC`, `${second}ABC`, first, second, 'itemEnName'],
    rows: goods.map(([num, name, ...figures]) => [num, name, byFirst.get(num)!, bySecond.get(num)!, ...figures, '']),
    summary: [],
  };
}

/** All goods with the money that they have brought, and the profit. */
function earnings(money: Figure, profit: Figure, source?: Declaration['source']): Handler {
  const { ask, fields } = fixedReport(['itemNum', 'itemName'], { money, profit }, source);
  return takes(fields, (incoming, world) =>
    classified('money', 'profit', ask(incoming, world).rows as [number, string, number, number][]),
  );
}

/** All goods in stock, by what they have cost and by their number. */
const stocked = takes(['start', 'end', 'branchNums'], ({ body }, world) => {
  const branchNums = numbersIn(body.branchNums);
  const goods = world.goods.flatMap(({ itemNum, itemName, itemCostPrice = 0 }) => {
    const amount = stockIn(world, itemNum, branchNums);
    return amount > 0
      ? [[itemNum, itemName, cents(amount * itemCostPrice), amount] as [number, string, number, number]]
      : [];
  });
  return classified('money', 'amount', goods);
});

/** Reports that always return all their columns. */
export const plainReports = area({
  prefix: '/vireon-report/cloud/v2/report/api/',
  payload: 'content',
  ownBranches: true,
  calls: {
    'POST saleReport': aroundPromotion('orderDetailBizday', {
      totalMoney: ({ saleMoney }) => saleMoney,
      orderNoCount: ({ saleOrderCount }) => saleOrderCount,
      profit: ({ saleProfit }) => saleProfit,
      totalAmount: ({ saleAmount }) => saleAmount,
    }),
    'POST cardUserReport': aroundPromotion('cardUserDate', { cardUserNum: ({ newCardCount }) => newCardCount }),
    'POST saleABCReport': earnings(
      ({ saleMoney }) => saleMoney,
      ({ saleProfit }) => saleProfit,
    ),
    'POST wholesaleABCReport': earnings(
      ({ wholesaleMoney }) => wholesaleMoney,
      ({ wholesaleProfit }) => wholesaleProfit,
      'documents',
    ),
    'POST transferABCReport': earnings(
      ({ deliveredMoney }) => deliveredMoney,
      ({ deliveredProfit }) => deliveredProfit,
      'documents',
    ),
    'POST inventoryABCReport': stocked,
  },
});

const STOCK_QUERY = ['start', 'end', 'branchNums', 'itemNum', 'isCenter', 'systemBookCode'];

/** The stock of a product day by day until today's: it falls until new goods come. */
export const stockByDay = area({
  prefix: '/vireon-report/',
  payload: 'content',
  ownBranches: true,
  calls: {
    'POST queryInventory': takes(STOCK_QUERY, ({ body }, world) => {
      const stock = stockIn(world, Number(body.itemNum), numbersIn(body.branchNums));
      const on = (day: Dayjs) => stock + Math.round(stock / 10) * (Math.abs(dayjs().diff(day, 'day')) % 5);
      return {
        header: ['bizday', 'amount'],
        rows: daysBetween(body.start, body.end).map((date) => [date.format('YYYYMMDD'), on(date)]),
        summary: [],
      };
    }),
  },
});
