import { type Changed, changeLine } from '#/services/documents/changeLine';
import { keyWithUnit } from '#/services/documents/lineKey';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { LineChange } from '#/services/documents/lineRules';
import type { LotRecord } from '#/services/goods/records';
import { baseQtyOf, rateOf } from '#/services/goods/units';
import { quotient, round, sum } from '#/services/numbers/round';
import type { Setting } from '#/services/session/setting';
import { $t } from '#/services/text/intl';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { getSalePolicyStatus, withTypedPrice } from '#/trade/wholesale/wholesalePrices';
import { NO_WHOLESALE_LIMIT } from '#/trade/wholesale/wholesaleQuantityRules';

/** Lines that were ordered and are still to be scanned aren't sold yet, nor are their gifts. */
export const isSold = ({ isUnscanned }: WholesaleLine): boolean => !isUnscanned;
export const soldLines = (lines: readonly WholesaleLine[]): WholesaleLine[] => lines.filter(isSold);

/** A line as it waits to be scanned, at its price and with its gift. Its lot is chosen with the scan. */
export const unscanned = (line: WholesaleLine): WholesaleLine => ({
  ...line,
  itemLotNumber: '',
  itemUseQty: 0,
  itemQty: 0,
  itemMoney: 0,
  isUnscanned: true,
});

/** A price that nobody has typed is what the promotion gives for the quantity. */
const priced = (line: WholesaleLine, change: LineChange): WholesaleLine =>
  getSalePolicyStatus(withTypedPrice(line, change));

/** How the lines of sales are changed, of which goods and in which lot. */
export const soldAs = (
  subject: Omit<LineSubject<WholesaleLine>, 'kind' | 'follow'> = {},
): LineSubject<WholesaleLine> => ({ ...subject, kind: 'wholesale', follow: priced });

export const changeSold = (line: WholesaleLine, change: LineChange): Changed<WholesaleLine> =>
  changeLine(line, change, soldAs());

/** The lot as the line takes it. A price that was typed or agreed on stays. */
export const lotFor = ({ hasOwnPrice, itemPrice }: WholesaleLine, lot: LotRecord): LotRecord =>
  hasOwnPrice ? { ...lot, lotCostPrice: itemPrice } : lot;

/** The price of a lot is the one that promotions begin with, and its rate stays known. A lot without stock brings none. */
export const fromLot = ({ lotAmount, lotCostPrice, lotRate }: LotRecord): Partial<WholesaleLine> =>
  lotAmount > 0 ? { itemStdPrice: lotCostPrice, preItemUseRate: lotRate || 1 } : {};

/** The line in a lot: its unit, rate and price are those of the lot. */
export const soldFromLot = (line: WholesaleLine, lot: LotRecord): WholesaleLine =>
  changeLine({ ...line, ...fromLot(lot) }, { lot: lotFor(line, lot) }, soldAs({ isLotLine: true })).line;

/** A line takes of what the promotion covers when that has priced it, and for its lot. */
const isPromoted = ({
  itemPolicyPromotionLotNum: lot,
  itemLotNumber,
  orderDetailPolicyPrice,
}: WholesaleLine): boolean => !(lot && lot !== itemLotNumber) && !!orderDetailPolicyPrice;

/** More than the promotion covers may be sold at its price where as much was ordered so, or was held `before`. */
function isBeyondPromotion(lines: readonly WholesaleLine[], limit: number | undefined, before = 0): boolean {
  const promoted = lines.filter(isPromoted);
  const ordered = sum(promoted.map(({ orderedQty }) => orderedQty));
  return !!limit && sum(promoted.map(baseQtyOf)) > Math.max(limit, ordered, before);
}

const overPromotion = (limit: number, unit: string): string =>
  $t({ defaultMessage: '促销商品限量{quota}{unit}' }, { quota: round(limit, 3, 'halfUp'), unit });

/** Why the promotion doesn't cover a line. Its limit is in base units; 0 is none. */
export function promotionProblem(line: WholesaleLine, before: Pick<WholesaleLine, 'itemQty'>): string | undefined {
  const { itemUseUnit, itemWholesalePolicyLimit: limit } = line;
  return isBeyondPromotion([line], limit, before.itemQty)
    ? overPromotion(quotient(limit!, rateOf(line)), itemUseUnit)
    : undefined;
}

/** Why the promotion doesn't cover all lots of a product together. */
export function promotionProblemOf(lines: readonly WholesaleLine[]): string | undefined {
  const { itemWholesalePolicyLimit: limit, itemUnit } = lines[0]!;
  return isBeyondPromotion(lines, limit) ? overPromotion(limit!, itemUnit) : undefined;
}

interface Typed {
  quantity: number;
  /** Why it isn't the typed one. */
  message?: string;
}

/** What becomes of a typed quantity: a wholesale order bounds it, or else the account set does. */
export function typedQuantity(
  wanted: number,
  { itemUseQty: current, itemUseRate, itemUseUnit: unit }: WholesaleLine,
  left: number | undefined,
  { centerInvenoryIgnore, wholesaleOrderAmountUpper, wholesaleOrderAmountLower: lower }: Setting,
): Typed {
  if (left !== undefined) {
    const most = quotient(left, itemUseRate);
    // All of two thirds is typed as 0.667.
    if (wanted <= round(most, 3)) return { quantity: Math.min(wanted, most) };
    const message = $t({ defaultMessage: '不可以超过批发数量{most}{unit}' }, { most: round(most, 3, 'halfUp'), unit });
    // Where other lines have taken all of it, the line stays as it is: at 0 it would be gone.
    return { quantity: most || current, message };
  }
  const upper = centerInvenoryIgnore ? NO_WHOLESALE_LIMIT : wholesaleOrderAmountUpper || NO_WHOLESALE_LIMIT;
  if (wanted > upper) {
    return { quantity: upper, message: $t({ defaultMessage: '不可以超过{upper}{unit}' }, { upper, unit }) };
  }
  if (wanted < lower) return { quantity: current < lower ? lower : 0 };
  return { quantity: wanted };
}

/** A line of the same goods, grade and lot. What was ordered in two units is sold on two lines. */
export const sameLot = (lines: readonly WholesaleLine[], line: WholesaleLine): WholesaleLine | undefined =>
  lines.find((other) => other.orderDetailNum !== line.orderDetailNum && keyWithUnit(other) === keyWithUnit(line));
