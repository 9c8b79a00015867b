import { bearsCode } from '#/services/goods/barcode';
import type { GoodsGrade, GoodsRecord } from '#/services/goods/records';
import { isSupermarket } from '#/services/session/productLine';

/** Returns the goods as one of its grades: fields of the grade replace those of the goods. */
export const gradeOver = <Goods extends GoodsRecord>(goods: Goods, grade: GoodsGrade) => ({
  ...goods,
  itemGradeNum: grade.itemGradeNum,
  itemName: grade.itemGradeName,
  itemCode: grade.itemGradeCode,
  itemBarcode: grade.itemGradeBarcode,
  itemBarcodes: grade.itemGradeBarcode,
  itemSpec: grade.itemGradeSpec,
  itemPinyin: grade.itemGradePinyin,
  itemRegularPrice: grade.itemGradeRegularPrice,
  itemLevel2Price: grade.itemGradeLevel2Price,
  itemLevel3Price: grade.itemGradeLevel3Price,
  itemLevel4Price: grade.itemGradeLevel4Price,
  itemPointActived: grade.itemGradePointActived,
  itemWeightFlag: grade.itemGradeWeightFlag,
  itemPosChangePriceFlag: grade.itemGradeChangePriceFlag,
  itemUseUnit: grade.itemGradeUnit,
  itemUseRate: grade.itemGradeRate,
  itemInventoryRate: grade.itemGradeRate,
  itemPurchaseRate: grade.itemGradeRate,
  itemTransferRate: grade.itemGradeRate,
  itemWholesaleRate: grade.itemGradeRate,
  itemInventoryUnit: grade.itemGradeUnit || goods.itemInventoryUnit,
  itemPurchaseUnit: grade.itemGradeUnit || goods.itemPurchaseUnit,
  itemTransferUnit: grade.itemGradeUnit || goods.itemTransferUnit,
  // Without a unit of its own a grade is sold to clients in the inventory unit.
  itemWholesaleUnit: grade.itemGradeUnit || goods.itemInventoryUnit,
});

/** Goods that are sold by their grades. */
export const GRADED = 10;

/** Returns the grade of a supermarket's line, found by its code. */
export const gradeOfLine = (
  { itemCode, itemGradeNum }: Pick<GoodsRecord, 'itemCode' | 'itemGradeNum'>,
  { itemType, posItemGrades }: Pick<GoodsRecord, 'itemType' | 'posItemGrades'>,
): GoodsGrade | undefined =>
  isSupermarket() && (itemGradeNum || itemType === GRADED)
    ? posItemGrades?.find(({ itemGradeCode }) => itemGradeCode === itemCode)
    : undefined;

/** Returns the grade of a product that a scanned code names. */
const gradeOf = ({ itemNum, posItemGrades }: GoodsRecord, code: string): GoodsGrade | undefined =>
  posItemGrades?.find((grade) => bearsCode(grade.itemGradeBarcode, code) && (grade.itemNum ?? itemNum) === itemNum);

/** Returns the goods as the grade that a scanned code names, or undefined if it names none. */
export function scannedGrade<Goods extends GoodsRecord>(goods: Goods, code: string, find = gradeOf) {
  const grade = goods.itemType === GRADED ? find(goods, code) : undefined;
  return grade && gradeOver(goods, grade);
}

/** Returns the goods of a scanned code. Supermarkets only trade graded goods by their grades. */
export const scannedByGrade = <Goods extends GoodsRecord>(rows: Goods[], code: string, find = gradeOf): Goods[] =>
  isSupermarket()
    ? rows.flatMap((goods) => (goods.itemType === GRADED ? (scannedGrade(goods, code, find) ?? []) : goods))
    : rows;
