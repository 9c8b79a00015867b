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
import { NO_WHOLESALE_LIMIT, upTo } from '#/trade/wholesale/wholesaleQuantityRules';

/** Whether a line is sold. Ordered lines that aren't scanned yet aren't, and neither are their gifts. */
export const isSold = ({ isUnscanned }: WholesaleLine): boolean => !isUnscanned;
export const soldLines = (lines: readonly WholesaleLine[]): WholesaleLine[] => lines.filter(isSold);

/** Returns a line that waits to be scanned, with its price and gift. The lot is chosen with the scan. */
export const unscanned = (line: WholesaleLine): WholesaleLine => ({
  ...line,
  itemLotNumber: '',
  itemUseQty: 0,
  itemQty: 0,
  itemMoney: 0,
  isUnscanned: true,
});

/** Unless the price was typed, it follows from the promotion for the quantity. */
const priced = (line: WholesaleLine, change: LineChange): WholesaleLine =>
  getSalePolicyStatus(withTypedPrice(upTo(line.orderedQty)(line, change), change));

/** Returns how the lines of a sale are edited. */
export const soldAs = (
  subject: Omit<LineSubject<WholesaleLine>, 'kind' | 'follow'> = {},
): LineSubject<WholesaleLine> => ({ ...subject, kind: 'wholesale', follow: priced });

export const changeSold = (line: WholesaleLine, change: LineChange): Changed<WholesaleLine> =>
  changeLine(line, change, soldAs());

/** Returns the lot for a line. A typed or accepted price replaces that of the lot. */
export const lotFor = ({ hasOwnPrice, itemPrice }: WholesaleLine, lot: LotRecord): LotRecord =>
  hasOwnPrice ? { ...lot, lotCostPrice: itemPrice } : lot;

/** Returns the fields that a line takes from a lot with stock: the price without a promotion, and the rate. */
export const fromLot = ({ lotAmount, lotCostPrice, lotRate }: LotRecord): Partial<WholesaleLine> =>
  lotAmount > 0 ? { itemStdPrice: lotCostPrice, preItemUseRate: lotRate || 1 } : {};

/** Returns the line with the unit, rate and price of a lot. What was ordered keeps its amount, also the free goods. */
export function soldFromLot(line: WholesaleLine, lot: LotRecord): WholesaleLine {
  const subject = soldAs({ isLotLine: true, isSettled: line.orderedQty !== undefined });
  return changeLine({ ...line, ...fromLot(lot) }, { lot: lotFor(line, lot) }, subject).line;
}

/** Whether a line uses the promotion, which must have set its price and apply to its lot. */
const isPromoted = ({
  itemPolicyPromotionLotNum: lot,
  itemLotNumber,
  orderDetailPolicyPrice,
}: WholesaleLine): boolean => !(lot && lot !== itemLotNumber) && !!orderDetailPolicyPrice;

/**
 * Whether the lines exceed the quantity of the promotion. The ordered quantity and that of `before` are always allowed.
 */
function isBeyondPromotion(lines: readonly WholesaleLine[], limit: number | undefined, before = 0): boolean {
  const promoted = lines.filter(isPromoted);
  const ordered = sum(promoted.map(({ orderedQty }) => orderedQty));
  return !!limit && sum(promoted.map(baseQtyOf)) > Math.max(limit, ordered, before);
}

const overPromotion = (limit: number, unit: string): string =>
  $t({ defaultMessage: '促销商品限量{quota}{unit}' }, { quota: round(limit, 3, 'halfUp'), unit });

/** Returns the message for a line that exceeds its promotion. The limit is in base units; 0 means no limit. */
export function promotionProblem(line: WholesaleLine, before: Pick<WholesaleLine, 'itemQty'>): string | undefined {
  const { itemUseUnit, itemWholesalePolicyLimit: limit } = line;
  return isBeyondPromotion([line], limit, before.itemQty)
    ? overPromotion(quotient(limit!, rateOf(line)), itemUseUnit)
    : undefined;
}

/** Returns the message if all lots of a product together exceed the promotion. */
export function promotionProblemOf(lines: readonly WholesaleLine[]): string | undefined {
  const { itemWholesalePolicyLimit: limit, itemUnit } = lines[0]!;
  return isBeyondPromotion(lines, limit) ? overPromotion(limit!, itemUnit) : undefined;
}

interface Typed {
  quantity: number;
  /** Why the quantity differs from the typed one. */
  message?: string;
}

/**
 * Returns the quantity to store for a typed one. The limit is that of the wholesale order, or else of the account set.
 */
export function typedQuantity(
  wanted: number,
  { itemUseQty: current, itemUseRate, itemUseUnit: unit }: WholesaleLine,
  left: number | undefined,
  { centerInvenoryIgnore, wholesaleOrderAmountUpper, wholesaleOrderAmountLower: lower }: Setting,
): Typed {
  if (left !== undefined) {
    const most = quotient(left, itemUseRate);
    // Two thirds are typed as 0.667, which stands for the exact rest.
    if (wanted <= round(most, 3)) return { quantity: Math.min(wanted, most) };
    const message = $t({ defaultMessage: '不可以超过批发数量{most}{unit}' }, { most: round(most, 3, 'halfUp'), unit });
    // If other lines have taken the whole quantity, the line doesn't change, as 0 would remove it.
    return { quantity: most || current, message };
  }
  const upper = centerInvenoryIgnore ? NO_WHOLESALE_LIMIT : wholesaleOrderAmountUpper || NO_WHOLESALE_LIMIT;
  if (wanted > upper) {
    return { quantity: upper, message: $t({ defaultMessage: '不可以超过{upper}{unit}' }, { upper, unit }) };
  }
  if (wanted < lower) return { quantity: wanted && current < lower ? lower : 0 };
  return { quantity: wanted };
}

/** Returns another line with the same goods, grade, lot and unit. Goods ordered in two units are sold on two lines. */
export const sameLot = (lines: readonly WholesaleLine[], line: WholesaleLine): WholesaleLine | undefined =>
  lines.find((other) => other.orderDetailNum !== line.orderDetailNum && keyWithUnit(other) === keyWithUnit(line));
