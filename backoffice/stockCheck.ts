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
export function checkStock(lines: CheckedLine[], { branchNum, storehouseNum }: Record<string, number>, world: World) {
  const places = world.storehouses.filter((place) =>
    storehouseNum ? place.storehouseNum === Number(storehouseNum) : place.branchNum === Number(branchNum),
  );
  const short = lines.flatMap(({ itemNum, itemQty }) => {
    const item = world.goods.find((each) => each.itemNum === Number(itemNum));
    if (!item || item.itemType === 5) return [];
    const itemCenterQty = places.reduce(
      (sum, place) => sum + (world.stock.get(`${place.storehouseNum}/${itemNum}`) ?? 0),
      0,
    );
    return itemQty > itemCenterQty ? { itemNum, itemName: item.itemName, itemCenterQty } : [];
  });
  return short.length ? { checkType: '可用库存校验失败', itemNums: short } : { checkType: '校验成功', itemNums: [] };
}
