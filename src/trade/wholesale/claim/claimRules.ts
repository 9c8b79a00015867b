import { type Changed, changeLine } from '#/services/documents/changeLine';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { LineChange } from '#/services/documents/lineRules';
import { type QuantityBounds, quantityBounds } from '#/services/documents/quantityBounds';
import { rateOf } from '#/services/goods/units';
import { product, quotient, round } from '#/services/numbers/round';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { CLAIM_PRICE } from '#/trade/wholesale/claim/claim';
import { type ClaimLine, isNothing } from '#/trade/wholesale/claim/whsInnerOrder';

const exceeds = (quantity: number | undefined, bound: number | undefined): boolean =>
  !!bound && (quantity ?? 0) > bound;

/** Returns what is wrong with a line of an application. Quantities are compared in base units. */
export function lineProblem(line: ClaimLine): string | undefined {
  const { itemQty, itemPresentQty, itemOriginalQty, itemOriginalPresentQty, itemSaleQty } = line;
  if (isNothing(line)) return $t({ defaultMessage: '数量不可以为0' });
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
    itemPrice: quotient(line.itemUsePrice, itemUseRate),
    itemMoney: undefined,
    itemPresentUseQty: line.itemPresentAuditUseQty ?? line.itemPresentUseQty,
  };
}

/** Returns the sold quantity in the use unit, as it is shown and typed. */
const soldUseQty = ({ itemOriginalQty, itemSaleQty, itemUseRate }: ClaimLine): number =>
  round(quotient(itemOriginalQty || itemSaleQty || 0, itemUseRate || 1), 3);

/** Returns how lines are edited. All that was sold goes back exactly: 7.3 kg are typed as 0.487 boxes of 15. */
export const claimedAs = (goods?: LineSubject['goods']): LineSubject<ClaimLine> => ({
  kind: 'claim',
  goods,
  follow(line) {
    const { itemUseQty, itemQty, itemOriginalQty, itemSaleQty } = line;
    const isAll = !!itemUseQty && itemUseQty === soldUseQty(line);
    return { ...line, itemQty: (isAll && (itemOriginalQty || itemSaleQty)) || itemQty };
  },
});

export const changeClaimed = (line: ClaimLine, change: LineChange): Changed<ClaimLine> =>
  changeLine(line, change, claimedAs());

/** Returns the limits of a line's quantity in its use unit. */
export function claimBounds(line: ClaimLine): QuantityBounds {
  const { min, max } = quantityBounds('claim', getSession().setting, line.itemUseQty);
  return { min, max: line.itemOriginalQty ? soldUseQty(line) : max };
}
