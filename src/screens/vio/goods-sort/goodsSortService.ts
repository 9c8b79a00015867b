import { type CategoryTreeNode, categoryTree } from '#/services/goods/categoryTree';
import { getCategoryRecords } from '#/services/goods/goodsService';
import type { GoodsRecord } from '#/services/goods/records';
import { backOffice } from '#/services/http/calls';

const basic = backOffice('/vireon-center/v2/basic', 'content');

const flat = (nodes: readonly CategoryTreeNode[]): CategoryTreeNode[] =>
  nodes.flatMap((node) => [{ ...node, children: [] }, ...flat(node.children)]);

/** Returns the first category without others below it. The ones above have few goods or none themselves. */
const firstEnd = ({ key, children: [first] }: CategoryTreeNode): string => (first ? firstEnd(first) : key);

interface SortMenu {
  /** The top categories, each with all those below it in one list. A key is the code of one category. */
  categories: CategoryTreeNode[];
  /** The category that is shown first; absent without any. */
  first?: string;
}
export async function getSortMenu(): Promise<SortMenu> {
  const tree = categoryTree(await getCategoryRecords());
  return {
    categories: tree.map((top) => ({ ...top, children: flat(top.children) })),
    first: tree[0] && firstEnd(tree[0]),
  };
}

export type SortedGoods = Pick<GoodsRecord, 'itemNum' | 'itemCode' | 'itemUnit' | 'itemName' | 'itemRegularPrice'> & {
  itemSequence?: number;
};

const FIELDS = 'itemNum,itemCode,itemUnit,itemName,itemSequence,itemRegularPrice';

const findByCategory = basic.getList<SortedGoods, { categoryCode: string; branchNum: number }>(
  ({ categoryCode }) => `/item/findShort/itemCategoryCode/${categoryCode}/${FIELDS}`,
  { write: ({ branchNum }) => ({ branchNum, querySort: true, queryRegularPrice: true }) },
);
/** Reads the goods of a category in the order of the branch. */
export const getSortedGoods = async (categoryCode: string, branchNum: number): Promise<SortedGoods[]> =>
  (await findByCategory({ categoryCode, branchNum })).sort((a, b) => (a.itemSequence ?? 0) - (b.itemSequence ?? 0));

/** "sort" is the usual order of the back office; the others sort by the standard price. */
export type Order = 'sort' | 'ASC' | 'DESC';

const ofBranch = ({ branchNum }: { branchNum: number }) => ({ 'x-branch-nums': String(branchNum) });

const reset = basic.get<void, { branchNum: number; sortField?: string; sortType?: string }>(
  ({ branchNum }) => `/item/sort/${branchNum}`,
  { write: (order) => order, headers: ofBranch },
);
/** Sorts all goods of the branch in that order. */
export const resetSequence = (branchNum: number, order: Order): Promise<void> =>
  reset(order === 'sort' ? { branchNum } : { branchNum, sortField: 'itemRegularPrice', sortType: order });

const update = basic.post<void, { branchNum: number; sequence: { itemNum: number; itemSequence: number }[] }>(
  ({ branchNum }) => `/updateItemSequence/${branchNum}`,
  { write: ({ sequence }) => sequence, headers: ofBranch },
);
/** Stores the order of the goods. */
export const updateSequence = (branchNum: number, goods: readonly SortedGoods[]): Promise<void> =>
  update({ branchNum, sequence: goods.map(({ itemNum }, index) => ({ itemNum, itemSequence: index + 1 })) });
