import { quantityIn } from '#/services/documents/quantityText';
import { roundUsePrice } from '#/services/goods/priceRounding';
import type { UnitOption } from '#/services/goods/records';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Cart } from '#/trade/requisition/cart';
import { atRequestPolicyPrice } from '#/trade/requisition/policyPrices';
import { type RequestOrderLine, withUseUnit } from '#/trade/requisition/requestLine';
import { FORCED, fitCount, isMore, stockLeft } from '#/trade/requisition/requestQuantity';
import { quantityRules } from '#/trade/requisition/requisition';

/**
 * Returns the line with the price for its quantity. Only the price per use unit is rounded, as a rounded base price
 * would make the price of the next unit inexact.
 */
export function pricedLine(line: RequestOrderLine, { policy }: Cart): RequestOrderLine {
  const priced = atRequestPolicyPrice(line, policy);
  const { itemUsePrice } = priced;
  return itemUsePrice === undefined
    ? priced
    : { ...priced, itemUsePrice: roundUsePrice(itemUsePrice, getSession().setting) };
}

/** Returns the line in another unit, raised to its new least quantity, or a text that refuses the unit. */
export function requestLineInUnit(line: RequestOrderLine, unit: UnitOption, cart: Cart): RequestOrderLine | string {
  if (line.itemUseUnit === unit.label && line.itemUseRate === unit.value) return line;
  const { setting } = getSession();
  const rules = quantityRules(cart, line);
  const changed = withUseUnit(line, unit);
  const { requestLowerLimit: least = 0 } = changed;
  const isBelow = least !== line.requestLowerLimit && line.count > 0 && isMore(changed, least, line.count);
  const count = isBelow ? fitCount(changed, least, rules, 'up') : line.count;
  const stock = stockLeft(changed, rules);
  const isChecked =
    !setting.inItemNoCheckCenterInventory && !line.requestOverCenterInventoryQty && cart.requestOrderType !== FORCED;
  if (isChecked && isMore(changed, count, stock))
    return $t({ defaultMessage: '不可以超过库存{stock}' }, { stock: quantityIn(stock, unit.label) });
  return pricedLine({ ...changed, count }, cart);
}
