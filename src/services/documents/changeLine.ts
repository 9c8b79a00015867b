import { type LineSubject, lineOptions } from '#/services/documents/lineOptions';
import {
  applyChange,
  fixedRateRules,
  type LineChange,
  type LineRules,
  moneyFollows,
  ownRateRules,
} from '#/services/documents/lineRules';
import { halfCounted, quantityBounds, quantityProblem } from '#/services/documents/quantityBounds';
import type { OrderLine } from '#/services/goods/records';
import { getSession } from '#/services/session/session';
import type { Setting } from '#/services/session/setting';

export interface Changed<Line> {
  line: Line;
  /** Why the line can't be kept with these values, as a text for the user. */
  problem?: string;
}

/** Returns the rules for the current state of a line. */
export function rulesFor<Line extends OrderLine>(line: Line, subject: LineSubject<Line>, setting: Setting): LineRules {
  const { cascade, ...options } = lineOptions(line, subject, setting);
  return cascade ? fixedRateRules(options) : ownRateRules(options);
}

/** Returns why a line can't hold its quantities. `before` is the line before the change. */
export function quantitiesProblem(
  line: OrderLine,
  { kind, toCome }: Pick<LineSubject, 'kind' | 'toCome'>,
  before: OrderLine,
  setting: Setting,
): string | undefined {
  const { itemUseQty, itemQty, itemPresentUseQty } = line;
  const bounds = quantityBounds(kind, setting, Math.min(before.itemUseQty, toCome?.(before) ?? 0));
  const least = bounds.min < 0 ? 0 : Math.min(0, itemQty, itemPresentUseQty ?? 0);
  return quantityProblem(itemUseQty, bounds) ?? quantityProblem(least, bounds) ?? halfCounted(line, kind);
}

/** The fields that a price may depend on. Free goods and remarks don't change it. */
const PRICED_BY = ['itemUseQty', 'itemQty', 'itemUsePrice', 'itemPrice', 'itemUseUnit', 'itemLotNumber'] as const;

/**
 * Returns the line after a new quantity, unit or price, with all that follows from it: the quantity in every unit, the
 * prices, the money and the free goods. Editors, steppers and scans of every kind of document change their lines with
 * this function.
 */
export function changeLine<Line extends OrderLine>(
  line: Line,
  change: LineChange,
  subject: LineSubject<Line>,
  setting = getSession().setting,
): Changed<Line> {
  const edited = applyChange(line, change, (now) => rulesFor(now, subject, setting));
  if (edited === line) return { line };
  const isPricedAnew = PRICED_BY.some((field) => edited[field] !== line[field]);
  const followed = (isPricedAnew && subject.follow?.(edited, change, line)) || edited;
  const changed = moneyFollows(followed, line, change, subject.money);
  return { line: changed, problem: quantitiesProblem(changed, subject, line, setting) };
}
