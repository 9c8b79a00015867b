import { lineUnit } from '#/services/goods/units';
import { product, quotient, round, toMultiple } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import type { Setting } from '#/services/session/setting';
import { type RequestGoods, UNBOUNDED } from '#/trade/requisition/requestLine';

/** The lower limit of the product does not apply to an add-on order. */
const ADD_ON = 1;

/** Adds the limits of a line to the goods. */
export function requestLimits<Goods extends RequestGoods>(
  goods: Goods,
  setting: Setting,
  requestOrderType?: number,
): Goods {
  const { requestOrderAmountLower, requestOrderAmountUpper, requestNotOverCenterStock } = setting;
  const rate = lineUnit(goods, 'Transfer', setting).itemUseRate;
  const lower = requestOrderType === ADD_ON ? 0 : quotient(goods.itemRequestLowerLimit ?? 0, rate);
  const upper = quotient(goods.itemRequestUpperLimit ?? 0, rate);
  const usualLimit = requestOrderAmountUpper || UNBOUNDED;
  // With assist units the back office sends the stock of the centre in them.
  const isAssisted = setting.enableAssistUnit && !!goods.itemAssistUnit;
  const stock = product(goods.itemCenterInventoryQty ?? 0, isAssisted ? rate : 1);
  return {
    ...goods,
    itemCenterInventoryQty: stock,
    requestLowerLimit: Math.max(lower, requestOrderAmountLower),
    requestUpperLimit: upper > 0 && !setting.inItemNoCheckCenterInventory ? Math.min(usualLimit, upper) : usualLimit,
    centerInventoryQty: requestNotOverCenterStock || goods.noStockNoRequest ? Math.max(stock, 0) : UNBOUNDED,
    dcmRequestMultiple: goods.dcmRequestMultiple ?? 0,
  };
}

/** Converts a suggested quantity from base units and applies the limits. Returns 0 when it is too small to order. */
export function calculateItemQty(goods: RequestGoods, quantity = 0): number {
  const { requestLowerLimit = 0, requestUpperLimit = Number.POSITIVE_INFINITY, dcmRequestMultiple } = goods;
  const count = quotient(quantity, lineUnit(goods, 'Transfer', getSession().setting).itemUseRate);
  if (count < requestLowerLimit) return 0;
  const multiple = dcmRequestMultiple || 0;
  const allowed =
    count > requestUpperLimit ? toMultiple(requestUpperLimit, multiple, 'down') : toMultiple(count, multiple, 'up');
  return round(allowed, 2, 'halfUp');
}
