import type { GoodsGrade, GoodsRecord } from '#/services/goods/records';
import { product } from '#/services/numbers/round';

type Bounds = Pick<GoodsRecord, 'itemMinPrice' | 'itemMaxPrice'>;

/**
 * Returns the lowest and the highest price. A grade without its own limits uses those of its product, multiplied by its
 * rate.
 */
export function boundsOf({ itemMinPrice, itemMaxPrice }: Bounds, grade?: GoodsGrade): Bounds {
  if (!grade) return { itemMinPrice, itemMaxPrice };
  const atRate = (price: number | undefined) => price && product(price, grade.itemGradeRate || 1);
  return {
    itemMinPrice: grade.itemGradeMinPrice || atRate(itemMinPrice),
    itemMaxPrice: grade.itemGradeMaxPrice || atRate(itemMaxPrice),
  };
}

/** Returns a grade as a product. Missing fields come from the product. */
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
