import { getAllBranches } from '#/services/branch/branches';
import { goodsLookups } from '#/services/goods/goodsLookups';
import { type GoodsQuery, getItemByBarCode, getItemsByField } from '#/services/goods/goodsService';
import type { GoodsRecord } from '#/services/goods/records';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** The branch for prices and grades. */
export interface WorkingBranch {
  branchNum: number;
  centerBranchNum: number;
}

export type PricedGoods = GoodsRecord;

type Find = (text: string, query: GoodsQuery, extra: string) => Promise<GoodsRecord[]>;

/** Replaces the transfer price by that of the branch. */
const withOwnPrice =
  (find: Find): Find =>
  async (text, query, extra) => {
    const found = await find(text, query, extra);
    return query.branchNum === HEAD_OFFICE
      ? found
      : found.map((goods) => ({ ...goods, itemTransferPrice: goods.itemBranchTransferPrice }));
  };

/** Searches for goods with the prices of one branch. Each call needs its `WorkingBranch`. */
export const retailGoods = goodsLookups({
  calls: { byText: withOwnPrice(getItemsByField), byBarcode: withOwnPrice(getItemByBarCode) },
  defaults: {
    queryItemImage: true,
    queryBranchSalePrice: true,
    queryTransferPrice: true,
    queryLatestInPrice: true,
    queryFindItemGrade: true,
  },
  extra:
    'posImageDTOS,itemCostPrice,itemBranchSalePrice,itemBranchTransferPrice,itemTransferPrice,itemLatestInPrice,posItemGrades',
  scope: () => ({ itemDepartment: getSession().user.appUserDepartment }),
  scanFixed: { offset: 0, limit: 1 },
});

/** Reads the prices of goods by their numbers. */
export async function readRetailPrices(
  itemNums: readonly number[],
  branch: WorkingBranch,
): Promise<Map<number, GoodsRecord>> {
  const itemNumString = [...new Set(itemNums)].join(',');
  const found = itemNumString ? await retailGoods.searchItems(' ', 1, 100_000_000, { ...branch, itemNumString }) : [];
  return new Map(found.map((goods) => [goods.itemNum, goods]));
}

/** Returns the only branch of a list, or head office if the list is empty or has several. */
export async function workingBranch(applied: readonly { branchNum: number }[]): Promise<WorkingBranch> {
  const [only] = applied;
  if (applied.length !== 1 || only!.branchNum === HEAD_OFFICE)
    return { branchNum: HEAD_OFFICE, centerBranchNum: HEAD_OFFICE };
  // A failed request shows the same message as an unknown branch, which asks the user to try again.
  const [branch] = await getAllBranches({ branchNums: String(only!.branchNum) }).catch(() => []);
  if (!branch) throw new Error($t({ defaultMessage: '未查询到门店信息，请稍后重试' }));
  return { branchNum: branch.branchNum, centerBranchNum: branch.centerBranchNum };
}
