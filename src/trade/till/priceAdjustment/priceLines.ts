import type { GoodsRecord } from '#/services/goods/records';
import type { GradedGoods } from '#/trade/goods/pickGrade';
import { boundsOf } from '#/trade/till/grades';
import type { PriceAdjustmentLine } from '#/trade/till/priceAdjustment/priceAdjustment';
import { LEVEL_FIELDS, type PriceLevel } from '#/trade/till/priceAdjustment/priceLevels';

/** The current prices, used as the old and the new ones of a line. */
const unchanged = (regular?: number, level2?: number, level3?: number, level4?: number) => ({
  regularPrice: regular,
  oriRegularPrice: regular,
  level2Price: level2,
  oriLevel2Price: level2,
  level3Price: level3,
  oriLevel3Price: level3,
  level4Price: level4,
  oriLevel4Price: level4,
});

/** Returns a line with unchanged prices. */
export function createTillPriceLine({ goods, grade }: GradedGoods<GoodsRecord>): PriceAdjustmentLine {
  const { itemNum, itemName, itemSpec, itemBarcode, itemPinyin, itemUnit, itemCode, itemDepartment } = goods;
  const shared = { itemNum, posImageDTOS: goods.posImageDTOS, ...boundsOf(goods, grade) };
  if (grade)
    return {
      ...shared,
      itemGradeNum: grade.itemGradeNum,
      itemName: grade.itemGradeName,
      itemSpec: grade.itemGradeSpec ?? itemSpec,
      itemBarcode: grade.itemGradeBarcode,
      itemPinyin: grade.itemGradePinyin,
      itemUnit: grade.itemGradeUnit ?? itemUnit,
      itemCode: grade.itemGradeCode,
      ...unchanged(
        grade.itemGradeRegularPrice,
        grade.itemGradeLevel2Price,
        grade.itemGradeLevel3Price,
        grade.itemGradeLevel4Price,
      ),
    };
  return {
    ...shared,
    itemName,
    itemSpec,
    itemBarcode,
    itemPinyin,
    itemUnit,
    itemCode,
    itemDepartment,
    ...unchanged(
      goods.itemBranchSalePrice,
      goods.itemBranchSalePrice2,
      goods.itemBranchSalePrice3,
      goods.itemBranchSalePrice4,
    ),
  };
}

/** Returns the line with a typed price, or without one. */
export function withTypedPrice(line: PriceAdjustmentLine, level: PriceLevel, price?: number): PriceAdjustmentLine {
  const others = (line.typed ?? []).filter((each) => each !== level);
  return {
    ...line,
    [LEVEL_FIELDS[level][0]]: price,
    typed: price === undefined ? others : [...others, level],
  };
}
