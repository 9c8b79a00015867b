import type { GoodsGrade, GoodsRecord } from '#/services/goods/records';
import { product } from '#/services/numbers/round';

type Bounds = Pick<GoodsRecord, 'itemMinPrice' | 'itemMaxPrice'>;

/** The lowest and the highest price. A grade without its own has those of its goods, at its rate. */
export function boundsOf({ itemMinPrice, itemMaxPrice }: Bounds, grade?: GoodsGrade): Bounds {
  if (!grade) return { itemMinPrice, itemMaxPrice };
  const atRate = (price: number | undefined) => price && product(price, grade.itemGradeRate || 1);
  return {
    itemMinPrice: grade.itemGradeMinPrice || atRate(itemMinPrice),
    itemMaxPrice: grade.itemGradeMaxPrice || atRate(itemMaxPrice),
  };
}

/** A grade in the place of its goods. What it doesn't say, they do. */
export const asGrade = (goods: GoodsRecord, grade: GoodsGrade | undefined): GoodsRecord =>
  grade
    ? {
        ...goods,
        itemNum: grade.itemNum || goods.itemNum,
        itemGradeNum: grade.itemGradeNum,
        itemName: grade.itemGradeName || goods.itemName,
        itemCode: grade.itemGradeCode || goods.itemCode,
        itemBarcode: grade.itemGradeBarcode || goods.itemBarcode,
        itemBranchSalePrice: grade.itemGradeRegularPrice || goods.itemBranchSalePrice,
        itemType: grade.itemGradeType || goods.itemType,
        itemUnit: grade.itemGradeUnit || goods.itemUnit,
        itemSpec: grade.itemGradeSpec || goods.itemSpec,
        itemWeightFlag: grade.itemGradeWeightFlag || goods.itemWeightFlag,
        ...boundsOf(goods, grade),
      }
    : goods;
