import { GRADED } from '#/services/goods/gradeOver';
import {
  LICENSE_COOKED_FOOD,
  LICENSE_GUOSHU,
  LICENSE_RETAIL,
  LICENSE_SUPERMARKET,
} from '#/services/platform/appConstants';
import type { Option } from '#/services/text/sharedEnums';
import { itemTypes } from '#/services/text/sharedEnums';
import { wordOptions } from '#/services/text/storedWords';
import type { GoodsDraft } from '#/trade/goods/record/goodsDraft';
import { defaultGrade } from '#/trade/goods/record/gradeLines';

/** Returns the types of goods that the product line supports. */
export const goodsTypeOptions = (branchProduct: string): Option<number>[] =>
  Object.entries(itemTypes())
    .map(([code, label]) => ({ value: Number(code), label }))
    .filter(({ value }) => value !== GRADED || ![LICENSE_COOKED_FOOD, LICENSE_RETAIL].includes(branchProduct));

const AVERAGE = '加权平均法';
const LATEST = '最后进价法';
const ALL_MODES = [AVERAGE, '手工指定', '中心手工指定', '先进先出法', LATEST];
/** A later version of the fruit and vegetable line has the same cost modes. */
const FRUIT_LINES = [LICENSE_GUOSHU, 'Sabrin蔬果（熟食）食品专卖店管理系统(V2016)'];

/**
 * Returns the cost modes for goods that were saved with this one; new goods have none. Saved fruit without lots can't
 * change to a mode with lots.
 */
export function costModes(saved: string | undefined, branchProduct: string): Option[] {
  if (FRUIT_LINES.includes(branchProduct)) {
    const hasNoLots = saved === AVERAGE || saved === LATEST;
    return wordOptions(hasNoLots ? [AVERAGE, LATEST] : ALL_MODES);
  }
  if (branchProduct === LICENSE_SUPERMARKET) return wordOptions(ALL_MODES);
  if (branchProduct === LICENSE_COOKED_FOOD) return wordOptions([AVERAGE, '中心手工指定', '手工指定']);
  return wordOptions(ALL_MODES.filter((mode) => mode !== LATEST));
}

/** Changes the type and resets its parts. Graded goods of a supermarket begin with a default grade. */
export function withType(draft: GoodsDraft, itemType: number, branchProduct: string): Partial<GoodsDraft> {
  if (itemType === draft.itemType) return {};
  const grades = itemType === GRADED ? (draft.posItemGrades ?? []) : [];
  const needsDefault = itemType === GRADED && !grades.length && branchProduct === LICENSE_SUPERMARKET;
  return {
    itemType,
    posItemKits: [],
    itemPackageActived: false,
    posItemGrades: needsDefault ? [defaultGrade({ ...draft, itemPackageActived: false })] : grades,
  };
}

/** Changes whether the goods are weighed. Goods that aren't weighed have no package weight. */
export function withWeighing(draft: GoodsDraft, itemWeightFlag: boolean, branchProduct: string): Partial<GoodsDraft> {
  if (itemWeightFlag) return { itemWeightFlag };
  const grades = draft.posItemGrades;
  return {
    itemWeightFlag,
    itemPackageActived: false,
    ...(branchProduct === LICENSE_GUOSHU &&
      grades?.length && { posItemGrades: grades.map((line) => ({ ...line, itemGradePackageActived: false })) }),
  };
}
