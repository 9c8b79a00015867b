/** A product or grade in the form of the retail service. Grades have two numbers. */
export interface PosVariantNum {
  item_num: number;
  item_grade_num?: number;
}

interface NumberedGoods {
  itemNum: number;
  itemGradeNum?: number;
}
export const variantNum = ({ itemNum, itemGradeNum }: NumberedGoods) => ({
  item_num: itemNum,
  item_grade_num: itemGradeNum,
});

/** "12|3" for a grade, "12" for a product without grades. */
export const getRowItemKey = ({ item_num, item_grade_num }: PosVariantNum): string =>
  item_grade_num ? `${item_num}|${item_grade_num}` : String(item_num);

/** Returns whether goods of this type have grades. */
export const hasGrades = (type: string | undefined): boolean => type === 'GRADE' || type === 'ASSEMBLE_GRADE';
