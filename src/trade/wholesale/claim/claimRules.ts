import { type Changed, changeLine } from '#/services/documents/changeLine';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { LineChange } from '#/services/documents/lineRules';
import { type QuantityBounds, quantityBounds } from '#/services/documents/quantityBounds';
import { basePrice, rateOf } from '#/services/goods/units';
import { product, quotient, round } from '#/services/numbers/round';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { CLAIM_PRICE } from '#/trade/wholesale/claim/claim';
import { type ClaimLine, returnsNothing } from '#/trade/wholesale/claim/claimDraft';
import type { WholesaleGoods } from '#/trade/wholesale/wholesaleLines';
import { upTo } from '#/trade/wholesale/wholesaleQuantityRules';

const exceeds = (quantity: number | undefined, bound: number | undefined): boolean =>
  !!bound && (quantity ?? 0) > bound;

/** Returns what is wrong with a line of an application. Quantities are compared in base units. */
export function lineProblem(line: ClaimLine): string | undefined {
  const { itemQty, itemPresentQty, itemOriginalQty, itemOriginalPresentQty, itemSaleQty } = line;
  if (returnsNothing(line)) return $t({ defaultMessage: '数量不可以为0' });
  if (exceeds(itemQty, itemOriginalQty)) return $t({ defaultMessage: '申请数量不能大于销售数量' });
  if (exceeds(itemPresentQty, itemOriginalPresentQty))
    return $t({ defaultMessage: '赠品申请数量不能大于赠品销售数量' });
  return overSold({ ...line, itemSaleQty });
}

/** Returns a message with the greatest quantity that can be returned of a sale's line: 0 if it only had free goods. */
export function overSold({ itemQty, itemSaleQty, itemUseRate, itemUseUnit }: ClaimLine): string | undefined {
  if (itemSaleQty === undefined || itemQty <= itemSaleQty) return undefined;
  const most = round(quotient(itemSaleQty, itemUseRate || 1), 3, 'halfUp');
  return $t({ defaultMessage: '最多可退{most}{unit}' }, { most, unit: itemUseUnit });
}

/** Returns the sales price in the unit of the return. */
export const soldPriceText = ({ itemOriginalPrice: price, itemUseRate, itemUseUnit: unit }: ClaimLine) =>
  price !== undefined &&
  may(CLAIM_PRICE) &&
  $t({ defaultMessage: '销售单价：¥{price}/{unit}' }, { price: unitPriceText(product(price, itemUseRate || 1)), unit });

/** Returns the line with the approved quantities and price. */
export function approvedLine(line: ClaimLine): ClaimLine {
  const itemUseRate = line.innerOrderDetailAuditUseRate || rateOf(line);
  const itemUseQty = line.innerOrderDetailAuditUseQty ?? 0;
  return {
    ...line,
    itemUseRate,
    itemUseQty,
    itemQty: line.innerOrderDetailAuditQty ?? product(itemUseQty, itemUseRate),
    itemPrice: basePrice(line.itemUsePrice, itemUseRate)!,
    itemMoney: undefined,
    itemPresentUseQty: line.itemPresentAuditUseQty ?? line.itemPresentUseQty,
  };
}

/** Returns how a line of an application is edited. */
export const claimedAs = (
  { itemSaleQty, itemOriginalQty }: ClaimLine,
  goods?: WholesaleGoods,
): LineSubject<ClaimLine> => ({
  kind: 'claim',
  goods,
  follow(line, change) {
    const all = upTo(itemSaleQty ?? itemOriginalQty)(line, change);
    // The original quantity may be a trace above the sold one, so it never raises a typed one.
    return itemSaleQty !== undefined || all.itemQty < line.itemQty ? all : line;
  },
});
export const changeClaimed = (line: ClaimLine, change: LineChange): Changed<ClaimLine> =>
  changeLine(line, change, claimedAs(line));

/** Returns the limits of a line's quantity in its use unit. The upper one is the sold quantity, rounded as shown. */
export function claimBounds({ itemUseQty, itemUseRate, itemOriginalQty }: ClaimLine): QuantityBounds {
  const { min, max } = quantityBounds('claim', getSession().setting, itemUseQty);
  return { min, max: itemOriginalQty ? round(quotient(itemOriginalQty, itemUseRate || 1), 3) : max };
}
