import type { DocumentCheck } from '#/documents/savedKind';
import { getGradeItem } from '#/services/goods/goodsService';
import { askEach } from '#/services/http/askEach';
import { $t } from '#/services/text/intl';
import { branchesWithTills } from '#/trade/till/branchesWithTills';
import { priceScope, shownBranch } from '#/trade/till/priceAdjustment/adjustableGoods';
import type { PriceAdjustmentDraft, PriceAdjustmentLine } from '#/trade/till/priceAdjustment/priceAdjustment';
import { adjustableGoods, getBranchPrices } from '#/trade/till/priceAdjustment/priceAdjustmentService';
import {
  chosenNames,
  LEVEL_FIELDS,
  levelNames,
  type PriceLevel,
  SALE_LEVELS,
} from '#/trade/till/priceAdjustment/priceLevels';
import { createTillPriceLine } from '#/trade/till/priceAdjustment/priceLines';

/** Returns whether the user has typed this price. */
export function isTyped(line: PriceAdjustmentLine, level: PriceLevel): boolean {
  const [now, before] = LEVEL_FIELDS[level];
  return !!line.typed?.includes(level) || line[now] !== line[before];
}

/** Returns a function that builds a line with the current prices of the shown branch. */
async function readLines(draft: PriceAdjustmentDraft) {
  const itemNums = [...new Set(draft.details.map(({ itemNum }) => itemNum))];
  const asked = { ...priceScope(draft), itemNumString: itemNums.join(',') };
  const found = await adjustableGoods.searchItems('', 1, itemNums.length, asked);
  return async ({ itemNum, itemGradeNum }: PriceAdjustmentLine): Promise<PriceAdjustmentLine | undefined> => {
    const goods = found.find((each) => each.itemNum === itemNum);
    const grades = goods && itemGradeNum ? await getGradeItem(itemNum, shownBranch(draft)) : [];
    const grade = grades.find((each) => each.itemGradeNum === itemGradeNum);
    return goods && (grade || !itemGradeNum) ? createTillPriceLine({ goods, grade }) : undefined;
  };
}

type Prices = Partial<Record<PriceLevel, number>>;

const pricesIn = (line: PriceAdjustmentLine): Prices =>
  Object.fromEntries(SALE_LEVELS.map((level) => [level, line[LEVEL_FIELDS[level][0]]]));

/** Reads the prices of one product at the branches. */
async function readAtBranches(
  { itemNum, itemGradeNum }: PriceAdjustmentLine,
  branches: readonly number[],
): Promise<Prices[]> {
  const found = await getBranchPrices({ itemNum, itemGradeNum, branchNums: branches.join(',') });
  return found.map((at) => ({
    LEVEL_1: at.storeMatrixRegularPrice,
    LEVEL_2: at.storeMatrixLevel2Price,
    LEVEL_3: at.storeMatrixLevel3Price,
    LEVEL_4: at.storeMatrixLevel4Price,
  }));
}

/**
 * Replaces prices that weren't typed by the current ones, as an adjustment sends all chosen levels for each of its
 * goods. If the branches have different prices, the user has to type one.
 */
export const withPricesOfToday: DocumentCheck<PriceAdjustmentDraft> = async (draft) => {
  const applied = draft.appliedBranches.length ? draft.appliedBranches : branchesWithTills();
  const branches = applied.map(({ branchNum }) => branchNum);
  const chosen = SALE_LEVELS.filter((level) => draft.level.includes(level));
  const missing: string[] = [];
  const lineNow = await readLines(draft);

  const asOfToday = async (line: PriceAdjustmentLine): Promise<PriceAdjustmentLine> => {
    const now = await lineNow(line);
    const left = chosen.filter((level) => !isTyped(line, level));
    const isOne = now && branches.length === 1;
    const shops = left.length ? (isOne ? [pricesIn(now)] : await readAtBranches(line, branches)) : [];
    const unknown = left.filter((level) => new Set(shops.map((prices) => prices[level])).size !== 1);
    if (unknown.length)
      missing.push(
        $t(
          { defaultMessage: '请输入{name}的{levels}：各门店的现价不同' },
          { name: line.itemName, levels: chosenNames(levelNames(), unknown) },
        ),
      );
    const before = now && chosen.map((level) => [LEVEL_FIELDS[level][1], pricesIn(now)[level]]);
    const untyped = left.flatMap((level) => {
      // Typing the price that is shown wouldn't count as a change, so the field is emptied.
      const price = unknown.includes(level) ? undefined : shops[0]?.[level];
      return LEVEL_FIELDS[level].map((field) => [field, price]);
    });
    return { ...line, ...Object.fromEntries([...(before ?? []), ...untyped]) };
  };

  const details = await askEach(draft.details, asOfToday);
  const doc = { ...draft, details };
  return missing.length ? { doc, next: 'stop', says: missing.join('\n') } : { doc, next: 'goOn' };
};
