import type { GoodsRecord } from '#/services/goods/records';
import { isGraded, readGrades } from '#/trade/goods/pickGrade';
import type { WorkingBranch } from '#/trade/till/retailGoods';

/** A product that was chosen from many, or one of its grades. */
export interface ChosenGoods {
  itemNum: number;
  itemName: string;
  itemGradeNum?: number;
  itemGradeName?: string;
}

/** What the screens of one choice of goods hand each other. */
export interface GoodsSelection {
  branch: WorkingBranch;
  goods: readonly ChosenGoods[];
  /** Gets the whole choice after each change. */
  onChange: (goods: ChosenGoods[]) => void;
}

export const isChosen = (chosen: readonly ChosenGoods[], { itemNum }: Pick<ChosenGoods, 'itemNum'>): boolean =>
  chosen.some((each) => each.itemNum === itemNum);

/** How a product joins the choice: graded ones with all their grades. One without any grade can't be chosen. */
export async function entriesOf(
  { itemNum, itemName, itemType }: Pick<GoodsRecord, 'itemNum' | 'itemName' | 'itemType'>,
  { branchNum }: WorkingBranch,
): Promise<ChosenGoods[]> {
  if (!isGraded({ itemType })) return [{ itemNum, itemName }];
  const grades = await readGrades(itemNum, branchNum);
  return grades.map(({ itemGradeNum, itemGradeName }) => ({ itemNum, itemName, itemGradeNum, itemGradeName }));
}
