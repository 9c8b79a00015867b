import { average, times } from '../amounts';
import { area, page, takes } from '../area';
import type { Fields } from '../documents';
import { periodsOf } from '../sales';
import { soldAmounts, stockIn } from '../salesFigures';
import type { World } from '../world';

const STOCK_FILTERS = [
  ...['taoFlag', 'noSaleFlag', 'stockCreaseFlag', 'flterDromCreaseFlag', 'notZeroBranch', 'itemFlagNum', 'isMarket'],
  ...['departments', 'itemNums', 'categoryCodes', 'branchNums', 'dateFrom', 'dateTo', 'dateType'],
  ...['offset', 'limit', 'sortField', 'sortType'],
] as const;

/** The sales of a product in some shops day by day, and their stock. */
function stockFigures(world: World, itemNum: number, branchNums: readonly number[], sold: readonly number[]) {
  const saleQty = times(
    sold.reduce((sum, amount) => sum + amount, 0),
    1,
  );
  return {
    saleQty,
    saleDays: sold.filter(Boolean).length,
    inventoryNum: stockIn(world, itemNum, branchNums),
    onLoadNum: itemNum % 5,
    avgDaySaleQty: average(saleQty, sold.length),
  };
}

const ordered = (rows: Fields[], { sortField, sortType, ...paging }: Fields) => {
  const turn = sortType === 'asc' ? 1 : -1;
  const sorted = sortField ? [...rows].sort((one, other) => turn * (one[sortField] - other[sortField])) : rows;
  return { content: page(sorted, paging) };
};

/** Sales and stock, by product or by shop. */
export const salesInventory = area({
  prefix: '/vireon-report/app/report/',
  payload: 'data',
  ownBranches: true,
  calls: {
    'POST quorix.vireon.saleinventoryanalysis': takes(STOCK_FILTERS, ({ body }, world) => {
      const { days } = periodsOf(body);
      const isAsked = (wanted: unknown[] | undefined, value: unknown) => !wanted?.length || wanted.includes(value);
      const goods = world.goods.filter(
        ({ itemNum, itemCategoryCode, itemDepartment }) =>
          isAsked(body.itemNums, itemNum) &&
          isAsked(body.categoryCodes, itemCategoryCode) &&
          isAsked(body.departments, itemDepartment),
      );
      const sold = soldAmounts(body.branchNums, days);
      const rows = goods.map(({ itemNum, itemName }) => ({
        itemNum,
        itemName,
        ...stockFigures(world, itemNum, body.branchNums, sold(itemNum)),
      }));
      return ordered(rows, body);
    }),
    'POST quorix.vireon.saleinventoryanalysis.branch.info': takes(STOCK_FILTERS, ({ body }, world) => {
      const { days } = periodsOf(body);
      const shops = world.branches.filter(({ branchNum }) => body.branchNums.includes(branchNum));
      const itemNum = Number(body.itemNums[0]);
      const rows = shops.map(({ branchNum, branchName, branchCode }) => ({
        branchNum,
        branchName,
        outBranchName: `${branchCode}号店`,
        ...stockFigures(world, itemNum, [branchNum], soldAmounts([branchNum], days)(itemNum)),
      }));
      return ordered(rows, body);
    }),
  },
});
