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
import { withinBook } from '#/trade/wholesale/wholesaleQuantityRules';

/** What was ordered, as far as it can be ordered again. */
type LineToRepeat = Pick<WholesaleLine, 'itemNum' | 'itemUseQty' | 'itemUseUnit' | 'itemUseRate'> &
  Partial<WholesaleLine>;

/** The goods as the grade that the client had ordered. */
function asOrdered(goods: WholesaleGoods, { itemGradeNum }: LineToRepeat): WholesaleGoods {
  const grade =
    ordersByGrade(getSession().user) && goods.itemType === GRADED
      ? goods.posItemGrades?.find((each) => each.itemGradeNum === itemGradeNum)
      : undefined;
  return grade ? inGrade(goods, grade) : goods;
}

/** A new line of the same goods in the same unit, at the price of today and within the bounds of today. */
export function todaysLine(ordered: LineToRepeat, found: WholesaleGoods): WholesaleLine {
  const { setting, user } = getSession();
  const goods = asOrdered(found, ordered);
  const line = createWholesaleLine(goods, setting, user);
  const { itemUseUnit: label, itemUseRate: value } = ordered;
  const unit = orderedUnits(goods, setting, user).find((each) => each.label === label) ?? { label, value };
  const useQty = withinBook(exactUseQty(ordered), setting);
  return changeLine(line, { unit, useQty }, bookedAs(goods)).line;
}

/** Looks up what the lines are about. `lineOf` gets no goods where they aren't sold any more, and may leave a line out. */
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
