import type { GoodsRecord } from '#/services/goods/records';
import { Refusal } from './area';
import type { World } from './world';

/** Fields of the till prices of goods, and of those of a grade. */
const FIELDS = {
  LEVEL_1: ['itemBranchSalePrice', 'itemGradeRegularPrice'],
  LEVEL_2: ['itemBranchSalePrice2', 'itemGradeLevel2Price'],
  LEVEL_3: ['itemBranchSalePrice3', 'itemGradeLevel3Price'],
  LEVEL_4: ['itemBranchSalePrice4', 'itemGradeLevel4Price'],
} as const;
export type Level = keyof typeof FIELDS;

type Kept = Map<string, Record<string, number | boolean>>;
const kept = ({ kept: store }: World): Kept => {
  if (!store.has('branchPrices')) store.set('branchPrices', new Map());
  return store.get('branchPrices') as Kept;
};
const keyOf = (branchNum: unknown, itemNum: number, grade?: number | null) =>
  [branchNum, itemNum, grade ?? ''].join('/');

interface NewPrice {
  branchNum: number;
  itemNum: number;
  itemGradeNum?: number | null;
  level: Level;
  price: number;
}
/** Sets the price of a product, or of one of its grades, at one branch. */
export function setBranchPrice(world: World, { branchNum, itemNum, itemGradeNum, level, price }: NewPrice): void {
  const key = keyOf(branchNum, itemNum, itemGradeNum);
  kept(world).set(key, { ...kept(world).get(key), [FIELDS[level][itemGradeNum ? 1 : 0]]: price });
}

/** Lets one branch stop or resume the sale of a product. */
export function haltSaleAt(world: World, branchNum: unknown, itemNum: number, itemSaleCeaseFlag: boolean): void {
  const key = keyOf(branchNum, itemNum);
  kept(world).set(key, { ...kept(world).get(key), itemSaleCeaseFlag });
}

/** Returns a product with its prices at a branch, and whether that sells it. */
export function pricedAt<Goods extends GoodsRecord>(world: World, branchNum: unknown, goods: Goods): Goods {
  const { itemNum, itemLevel2Price, itemLevel3Price, itemLevel4Price, posItemGrades } = goods;
  const changed = kept(world);
  return {
    ...goods,
    itemBranchSalePrice2: itemLevel2Price,
    itemBranchSalePrice3: itemLevel3Price,
    itemBranchSalePrice4: itemLevel4Price,
    ...changed.get(keyOf(branchNum, itemNum)),
    ...(posItemGrades && {
      posItemGrades: posItemGrades.map((grade) => ({
        ...grade,
        ...changed.get(keyOf(branchNum, itemNum, grade.itemGradeNum)),
      })),
    }),
  };
}

/** Returns a product, or one of its grades, as the tags and labels of a branch name it. */
export function taggedGoods(world: World, branchNum: number, itemNum: number, itemGradeNum?: number) {
  const found = world.goods.find((each) => each.itemNum === itemNum);
  if (!found) throw new Refusal('商品不存在');
  const item = pricedAt(world, branchNum, found);
  const grade = item.posItemGrades?.find((each) => each.itemGradeNum === itemGradeNum);
  const itemBranchSalePrice = grade?.itemGradeRegularPrice ?? item.itemBranchSalePrice ?? 0;
  return {
    ...item,
    itemGradeNum,
    itemName: grade?.itemGradeName ?? item.itemName,
    itemBarcode: grade?.itemGradeBarcode ?? item.itemBarcode,
    itemBranchSalePrice,
    itemRegularPrice: itemBranchSalePrice,
  };
}
