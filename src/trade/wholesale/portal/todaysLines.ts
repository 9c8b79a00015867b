import { changeLine } from '#/services/documents/changeLine';
import { GRADED } from '#/services/goods/gradeOver';
import { exactUseQty } from '#/services/goods/units';
import { getSession } from '#/services/session/session';
import { bookedAs } from '#/trade/wholesale/booking/bookingLines';
import { goodsOfOrder } from '#/trade/wholesale/portal/dealerGoods';
import {
  createWholesaleLine,
  inGrade,
  orderedUnits,
  ordersByGrade,
  type WholesaleGoods,
  type WholesaleLine,
} from '#/trade/wholesale/wholesaleLines';
import { quantityAgain } from '#/trade/wholesale/wholesaleQuantityRules';

/** An ordered line, with the fields that are needed to order it again. */
type LineToRepeat = Pick<WholesaleLine, 'itemNum' | 'itemUseQty' | 'itemUseUnit' | 'itemUseRate'> &
  Partial<WholesaleLine>;

/** Returns the grade that the client had ordered, if the client orders by grade. */
function asOrdered(goods: WholesaleGoods, { itemGradeNum }: LineToRepeat): WholesaleGoods {
  const grade =
    ordersByGrade(getSession().user) && goods.itemType === GRADED
      ? goods.posItemGrades?.find((each) => each.itemGradeNum === itemGradeNum)
      : undefined;
  return grade ? inGrade(goods, grade) : goods;
}

/** Returns a new line with the same goods and unit, at today's price and within today's limits. */
export function todaysLine(ordered: LineToRepeat, found: WholesaleGoods): WholesaleLine {
  const { setting, user } = getSession();
  const goods = asOrdered(found, ordered);
  const { itemUseUnit: label, itemUseRate: value } = ordered;
  const unit = orderedUnits(goods, setting, user).find((each) => each.label === label) ?? { label, value };
  const { line } = changeLine(createWholesaleLine(goods, setting, user), { unit }, bookedAs(goods));
  const useQty = quantityAgain(exactUseQty(ordered), line, setting, user);
  return changeLine(line, { useQty }, bookedAs(goods)).line;
}

/**
 * Reads the goods of lines and returns what `lineOf` makes of each line. Goods that are no longer sold are undefined,
 * and lines without a result are left out.
 */
export async function renewed<Ordered extends LineToRepeat>(
  lines: readonly Ordered[],
  clientFid: string,
  lineOf: (line: Ordered, goods: WholesaleGoods | undefined) => WholesaleLine | undefined,
): Promise<WholesaleLine[]> {
  if (!lines.length) return [];
  const found = await goodsOfOrder({ clientFid }, lines);
  const goodsOf = new Map(found.map((goods) => [goods.itemNum, goods]));
  return lines.map((line) => lineOf(line, goodsOf.get(line.itemNum))).filter((line) => line !== undefined);
}
