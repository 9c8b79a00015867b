import { placesOf, stockAt } from './goodsFigures';
import type { World } from './world';

interface CheckedLine {
  itemNum: number;
  /** In base units. */
  itemQty: number;
}

/** The fields of a stock check. */
export const CHECKED_STOCK = [
  'orderFid',
  'branchNum',
  'centerBranchNum',
  'storehouseNum',
  'itemDepartment',
  'audit',
  { requestOrderCheckItems: ['itemNum', 'itemRate', 'itemQty', 'boundGood', 'itemUnit'] },
] as const;

/** Checks whether goods are available, for every check before a save. */
export function checkStock(lines: CheckedLine[], asked: Record<string, number>, world: World) {
  const places = placesOf(world, asked);
  const short = lines.flatMap(({ itemNum, itemQty }) => {
    const item = world.goods.find((each) => each.itemNum === Number(itemNum));
    if (!item || item.itemType === 5) return [];
    const itemCenterQty = stockAt(world, itemNum, places);
    return itemQty > itemCenterQty ? { itemNum, itemName: item.itemName, itemCenterQty } : [];
  });
  return short.length ? { checkType: '可用库存校验失败', itemNums: short } : { checkType: '校验成功', itemNums: [] };
}
