import type { Dayjs } from 'dayjs';
import { sum } from '#/services/numbers/round';
import { average } from '../amounts';
import { area, inAskedOrder, page, takes } from '../area';
import type { Fields } from '../documents';
import { soldOn, stockIn, underWayTo } from '../goodsFigures';
import { daysBetween } from '../periods';
import { branchNames } from '../reportDivisions';
import { askedGoods } from '../reportFilters';
import { billsOf } from '../seed/bills';
import type { World } from '../world';
import { STATES } from './goods';

const STOCK_FILTERS = [
  ...['taoFlag', 'noSaleFlag', 'stockCreaseFlag', 'flterDromCreaseFlag', 'notZeroBranch', 'itemFlagNum', 'isMarket'],
  ...['departments', 'itemNums', 'categoryCodes', 'branchNums', 'dateFrom', 'dateTo', 'dateType'],
  ...['offset', 'limit', 'sortField', 'sortType'],
] as const;

/** Returns the sales and the stock of each product in some shops, and what is on its way there. */
function stockFigures(world: World, branchNums: readonly number[], days: readonly Dayjs[]) {
  const perDay = days.map((day) => soldOn(billsOf(branchNums, [day])));
  const underWay = branchNums.map((branchNum) => underWayTo(world, branchNum));
  return (itemNum: number) => {
    const sold = perDay.map((soldOf) => soldOf(itemNum).pieces);
    const saleQty = sum(sold);
    return {
      saleQty,
      saleDays: sold.filter(Boolean).length,
      inventoryNum: stockIn(world, itemNum, branchNums),
      onLoadNum: sum(underWay.map((amountOf) => amountOf(itemNum))),
      avgDaySaleQty: average(saleQty, sold.length),
    };
  };
}

/** The goods that can be left out, by their filters. */
const LEFT_OUT = {
  taoFlag: STATES.淘汰!,
  noSaleFlag: STATES.停售!,
  stockCreaseFlag: STATES.停购!,
  flterDromCreaseFlag: STATES.休眠!,
};

/** Returns the goods that a query is about. */
function wanted(body: Fields, world: World) {
  const leftOut = Object.entries(LEFT_OUT).flatMap(([name, rule]) => (body[name] ? rule : []));
  return askedGoods({ body, world }).filter((item) => !leftOut.some((isLeftOut) => isLeftOut(item)));
}

/** Returns rows in the requested order. Those without sales and stock can be left out. */
function ordered(rows: Fields[], asked: Fields) {
  const found = rows.filter(({ saleQty, inventoryNum }) => !asked.notZeroBranch || saleQty || inventoryNum);
  return { content: page(inAskedOrder(found, asked), asked) };
}

/** Sales and stock, by product or by shop. */
export const salesInventory = area({
  prefix: '/vireon-report/app/report/',
  payload: 'data',
  ownBranches: true,
  calls: {
    'POST quorix.vireon.saleinventoryanalysis': takes(STOCK_FILTERS, ({ body }, world) => {
      const days = daysBetween(body.dateFrom, body.dateTo);
      const figuresOf = stockFigures(world, body.branchNums, days);
      const rows = wanted(body, world).map(({ itemNum, itemName }) => ({ itemNum, itemName, ...figuresOf(itemNum) }));
      return ordered(rows, body);
    }),
    'POST quorix.vireon.saleinventoryanalysis.branch.info': takes(STOCK_FILTERS, ({ body }, world) => {
      const days = daysBetween(body.dateFrom, body.dateTo);
      const shops = world.branches.filter(({ branchNum }) => body.branchNums.includes(branchNum));
      const rows = wanted(body, world).flatMap(({ itemNum }) =>
        shops.map((shop) => {
          const { branchNum } = shop;
          return { branchNum, ...branchNames(shop), ...stockFigures(world, [branchNum], days)(itemNum) };
        }),
      );
      return ordered(rows, body);
    }),
  },
});
