import { choose } from '#/components/overlay/ask';
import { during } from '#/components/overlay/during';
import { bearsCode } from '#/services/goods/barcode';
import { getGradeItem } from '#/services/goods/goodsService';
import type { GoodsGrade, GoodsRecord } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

/** Returns whether the goods are sold in grades. */
export const isGraded = ({ itemType }: Pick<GoodsRecord, 'itemType'>): boolean => itemType === 10 || itemType === 12;

/** Reads the grades on sale at a branch. The screen is covered during the request. */
export const readGrades = (itemNum: number, branchNum?: number): Promise<GoodsGrade[]> =>
  during($t({ defaultMessage: '加载中' }), getGradeItem(itemNum, branchNum));

/** A product, with the chosen grade if it is graded. */
export interface GradedGoods<Goods> {
  goods: Goods;
  grade?: GoodsGrade;
}

interface Options {
  /** The title of the choice. Default: "选择分级明细". */
  title?: string;
  /** The branch whose grades are offered. Default: the user's branch. */
  branchNum?: number;
  /** A scanned code. It may be that of a grade. */
  code?: string;
  /** Refuses a code that doesn't identify a grade. Default: the user chooses one. */
  needsGradeCode?: boolean;
  /** Accepts graded goods that have no grades. Default: they can't be chosen. */
  takesPlain?: boolean;
  /** Returns why a grade is refused, for example when it is no longer sold. `pickGrade` throws the text. */
  refuse?: (grade: GoodsGrade) => string | undefined;
}

/**
 * Lets the user choose a grade of graded goods. Returns nothing when the user cancels. Throws when the grades can't be
 * read.
 */
export async function pickGrade<Goods extends Pick<GoodsRecord, 'itemNum' | 'itemType'>>(
  goods: Goods,
  { title, branchNum, code, needsGradeCode = false, takesPlain = false, refuse }: Options = {},
): Promise<GradedGoods<Goods> | undefined> {
  if (!isGraded(goods)) return { goods };
  const grades = await readGrades(goods.itemNum, branchNum);
  const named = code ? grades.filter(({ itemGradeBarcode }) => bearsCode(itemGradeBarcode, code)) : [];
  if (code && needsGradeCode && !named.length) throw new Error($t({ defaultMessage: '未查询到分级明细商品' }));
  if (!grades.length) return takesPlain ? { goods } : undefined;
  const options = (named.length ? named : grades).map((each) => ({ label: each.itemGradeName, value: each }));
  const grade = named.length === 1 ? named[0] : await choose(title ?? $t({ defaultMessage: '选择分级明细' }), options);
  const problem = grade && refuse?.(grade);
  if (problem) throw new Error(problem);
  return grade && { goods, grade };
}
