import { getAllBranches } from '#/services/branch/branches';
import { goodsLookups } from '#/services/goods/goodsLookups';
import { type GoodsQuery, getItemByBarCode, getItemsByField } from '#/services/goods/goodsService';
import type { GoodsRecord } from '#/services/goods/records';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** Whose prices and grades are asked for. */
export interface WorkingBranch {
  branchNum: number;
  centerBranchNum: number;
}

export type PricedGoods = GoodsRecord;

type Find = (text: string, query: GoodsQuery, extra: string) => Promise<GoodsRecord[]>;

/** A branch pays its own transfer price. */
const withOwnPrice =
  (find: Find): Find =>
  async (text, query, extra) => {
    const found = await find(text, query, extra);
    return query.branchNum === HEAD_OFFICE
      ? found
      : found.map((goods) => ({ ...goods, itemTransferPrice: goods.itemBranchTransferPrice }));
  };

/** Goods with the prices of one branch: hand its `WorkingBranch` in with each question. */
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

/** The prices of known goods, by their numbers. */
export async function readRetailPrices(
  itemNums: readonly number[],
  branch: WorkingBranch,
): Promise<Map<number, GoodsRecord>> {
  const itemNumString = [...new Set(itemNums)].join(',');
  const found = itemNumString ? await retailGoods.searchItems(' ', 1, 100_000_000, { ...branch, itemNumString }) : [];
  return new Map(found.map((goods) => [goods.itemNum, goods]));
}

/** The one store that something is for; head office where it is for none, or for several. */
export async function workingBranch(applied: readonly { branchNum: number }[]): Promise<WorkingBranch> {
  const [only] = applied;
  if (applied.length !== 1 || only!.branchNum === HEAD_OFFICE)
    return { branchNum: HEAD_OFFICE, centerBranchNum: HEAD_OFFICE };
  // A store that can't be looked up is one that wasn't found: the user tries again later.
  const [branch] = await getAllBranches({ branchNums: String(only!.branchNum) }).catch(() => []);
  if (!branch) throw new Error($t({ defaultMessage: '未查询到门店信息，请稍后重试' }));
  return { branchNum: branch.branchNum, centerBranchNum: branch.centerBranchNum };
}
