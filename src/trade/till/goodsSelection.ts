import type { GoodsRecord } from '#/services/goods/records';
import { isGraded, readGrades } from '#/trade/goods/pickGrade';
import type { WorkingBranch } from '#/trade/till/retailGoods';

/** A chosen product or grade. */
export interface ChosenGoods {
  itemNum: number;
  itemName: string;
  itemGradeNum?: number;
  itemGradeName?: string;
}

/** The data that the screens for choosing goods pass on. */
export interface GoodsSelection {
  branch: WorkingBranch;
  goods: readonly ChosenGoods[];
  /** Receives all chosen goods after each change. */
  onChange: (goods: ChosenGoods[]) => void;
}

export const isChosen = (chosen: readonly ChosenGoods[], { itemNum }: Pick<ChosenGoods, 'itemNum'>): boolean =>
  chosen.some((each) => each.itemNum === itemNum);

/** Returns the entries for a product. Graded goods have one for each grade, and none if they lack grades. */
export async function entriesOf(
  { itemNum, itemName, itemType }: Pick<GoodsRecord, 'itemNum' | 'itemName' | 'itemType'>,
  { branchNum }: WorkingBranch,
): Promise<ChosenGoods[]> {
  if (!isGraded({ itemType })) return [{ itemNum, itemName }];
  const grades = await readGrades(itemNum, branchNum);
  return grades.map(({ itemGradeNum, itemGradeName }) => ({ itemNum, itemName, itemGradeNum, itemGradeName }));
}
