import type { Dayjs } from 'dayjs';
import { average } from '../amounts';
import { area, page, takes } from '../area';
import type { Fields } from '../documents';
import { soldPieces, stockIn } from '../salesFigures';
import { periodsOf } from '../seed/sales';
import type { World } from '../world';

const STOCK_FILTERS = [
  ...['taoFlag', 'noSaleFlag', 'stockCreaseFlag', 'flterDromCreaseFlag', 'notZeroBranch', 'itemFlagNum', 'isMarket'],
  ...['departments', 'itemNums', 'categoryCodes', 'branchNums', 'dateFrom', 'dateTo', 'dateType'],
  ...['offset', 'limit', 'sortField', 'sortType'],
] as const;

/** The sales of a product in some shops, and their stock. */
function stockFigures(world: World, itemNum: number, branchNums: readonly number[], days: readonly Dayjs[]) {
  const sold = soldPieces(itemNum, branchNums, days);
  const saleQty = sold.reduce((sum, pieces) => sum + pieces, 0);
  return {
    saleQty,
    saleDays: sold.filter(Boolean).length,
    inventoryNum: stockIn(world, itemNum, branchNums),
    onLoadNum: itemNum % 5,
    avgDaySaleQty: average(saleQty, days.length),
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
      const rows = goods.map(({ itemNum, itemName }) => ({
        itemNum,
        itemName,
        ...stockFigures(world, itemNum, body.branchNums, days),
      }));
      return ordered(rows, body);
    }),
    'POST quorix.vireon.saleinventoryanalysis.branch.info': takes(STOCK_FILTERS, ({ body }, world) => {
      const { days } = periodsOf(body);
      const shops = world.branches.filter(({ branchNum }) => body.branchNums.includes(branchNum));
      const rows = shops.map(({ branchNum, branchName, branchCode }) => ({
        branchNum,
        branchName,
        outBranchName: `${branchCode}号店`,
        ...stockFigures(world, body.itemNums[0], [branchNum], days),
      }));
      return ordered(rows, body);
    }),
  },
});
