import { sum } from '#/services/numbers/round';
import { type InventoryRow, queryInventory } from '#/trade/stock/adjustment/inventoryAdjustService';

const PAGE = 1000;

/** Returns the stock of a product in each of the branches. The back office sends a row for each storehouse. */
export async function stockByBranch(
  itemNum: number,
  branchNums: readonly number[],
): Promise<{ branchNum: number; amount: number }[]> {
  const rows: InventoryRow[] = [];
  let page: InventoryRow[];
  do {
    page = await queryInventory({
      branchNums,
      itemNums: [itemNum],
      limit: PAGE,
      offset: rows.length,
    });
    rows.push(...page);
  } while (page.length === PAGE);

  const amounts = new Map<number, number>();
  for (const { branchNum, inventoryAmount } of rows)
    amounts.set(branchNum, sum([amounts.get(branchNum), inventoryAmount]));
  return [...amounts].map(([branchNum, amount]) => ({ branchNum, amount })).sort((a, b) => a.branchNum - b.branchNum);
}
