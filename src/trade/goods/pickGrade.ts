import { choose } from '#/components/overlay/ask';
import { during } from '#/components/overlay/during';
import { getGradeItem } from '#/services/goods/goodsService';
import type { GoodsGrade, GoodsRecord } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

/** Types of goods that are sold in grades. */
export const isGraded = ({ itemType }: Pick<GoodsRecord, 'itemType'>): boolean => itemType === 10 || itemType === 12;

/** The grades on sale at a branch. The screen is covered until they are there. */
export const readGrades = (itemNum: number, branchNum?: number): Promise<GoodsGrade[]> =>
  during($t({ defaultMessage: '加载中' }), getGradeItem(itemNum, branchNum));

/** Goods as they are sold: graded ones by their grade. */
export interface GradedGoods<Goods> {
  goods: Goods;
  grade?: GoodsGrade;
}

interface Options {
  /** What the choice is called; "选择分级明细" unless given. */
  title?: string;
  /** Whose grades are offered; those of the user's branch unless given. */
  branchNum?: number;
  /** A scanned code may name the grade itself. */
  code?: string;
  /** Refuses a code that names no grade, in place of asking for one. */
  needsGradeCode?: boolean;
  /** Takes graded goods without a grade as they are; else they can't be picked. */
  takesPlain?: boolean;
  /** Why a grade can't be taken, such as one that is sold no more. The text is thrown. */
  refuse?: (grade: GoodsGrade) => string | undefined;
}

/** Asks for the grade of graded goods. Nothing where none was chosen; rejects where the grades can't be read. */
export async function pickGrade<Goods extends Pick<GoodsRecord, 'itemNum' | 'itemType'>>(
  goods: Goods,
  { title, branchNum, code, needsGradeCode = false, takesPlain = false, refuse }: Options = {},
): Promise<GradedGoods<Goods> | undefined> {
  if (!isGraded(goods)) return { goods };
  const grades = await readGrades(goods.itemNum, branchNum);
  const named = code ? grades.filter(({ itemGradeBarcode }) => itemGradeBarcode === code) : [];
  if (code && needsGradeCode && !named.length) throw new Error($t({ defaultMessage: '未查询到分级明细商品' }));
  if (!grades.length) return takesPlain ? { goods } : undefined;
  const options = (named.length ? named : grades).map((each) => ({ label: each.itemGradeName, value: each }));
  const grade = named.length === 1 ? named[0] : await choose(title ?? $t({ defaultMessage: '选择分级明细' }), options);
  const problem = grade && refuse?.(grade);
  if (problem) throw new Error(problem);
  return grade && { goods, grade };
}
