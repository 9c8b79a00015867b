import Big from 'big.js';
import { exactUseQty, inUnit } from '#/services/goods/units';
import { quotient, round, toMultiple } from '#/services/numbers/round';
import type { Setting } from '#/services/session/setting';
import { $t } from '#/services/text/intl';
import type { WholesaleGoods, WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import {
  exceeds,
  type HeldBefore,
  isMultipleOf,
  multipleOf,
  NO_WHOLESALE_LIMIT,
  noMultiple,
  overStock,
  overUpper,
  underLower,
} from '#/trade/wholesale/wholesaleQuantityRules';

/** The rules for quantities that staff order for a client. A client's own cart has other rules, in another order. */

const bookUpper = ({ centerInvenoryIgnore, wholesaleOrderAmountUpper }: Setting): number =>
  centerInvenoryIgnore ? NO_WHOLESALE_LIMIT : wholesaleOrderAmountUpper || NO_WHOLESALE_LIMIT;

type Stocked = Pick<WholesaleGoods, 'clientOverCenterInventoryQty' | 'itemInventoryQty'>;

/** Whether the client can't order more than the stock. */
const isCapped = (
  { clientOverCenterInventoryQty }: Stocked,
  { wholesaleStockoutOrder, centerInvenoryIgnore }: Setting,
): boolean => !wholesaleStockoutOrder && !centerInvenoryIgnore && !clientOverCenterInventoryQty;

/** Whether the client can't order the goods, as the stock is 0 or less. */
export const isSoldOut = (goods: Stocked, setting: Setting): boolean =>
  isCapped(goods, setting) && !((goods.itemInventoryQty ?? 0) > 0);

/**
 * Returns why an edited line can't be ordered. The goods' limits are converted from base units to the unit of the line.
 * The quantity of a promotion only limits lines that have its price and were increased.
 */
export function bookingProblem(
  line: WholesaleLine,
  goods: WholesaleGoods,
  setting: Setting,
  { itemQty, savedQty = 0 }: HeldBefore,
): string | undefined {
  const { itemUseUnit: unit, itemUseRate: rate } = line;
  const quantity = exactUseQty(line);
  const limit = (base?: number | null) => inUnit(base, rate);
  const stock = limit(goods.itemInventoryQty);
  const upper = limit(goods.itemWholesaleUpperLimit) || bookUpper(setting);
  const lower = limit(goods.itemWholesaleLowerLimit) || setting.wholesaleOrderAmountLower;
  const isPromoted = !!line.bookDetailPolicyPrice && line.itemQty > Math.max(itemQty, savedQty);
  const quota = isPromoted ? limit(goods.itemWholesalePolicyLimit) : 0;
  if (isCapped(goods, setting) && exceeds(quantity, stock)) return overStock({ stock, unit });
  if (exceeds(quantity, upper)) return overUpper(upper, unit);
  if (exceeds(lower, quantity)) return underLower(lower, unit);
  if (quota && exceeds(quantity, quota)) {
    return $t({ defaultMessage: '促销商品限量{quota}{unit}' }, { quota: round(quota, 3, 'halfUp'), unit });
  }
  const { itemWholesaleMultiple: multiple } = goods;
  return isMultipleOf({ itemUseQty: quantity, itemUseRate: rate }, multiple) ? undefined : noMultiple(limit(multiple));
}

/** Returns the multiple rounded to a whole number, or undefined if the goods can't be ordered in that. */
function wholeMultiple(multiple: number): number | undefined {
  const whole = Math.max(round(multiple, 0, 'halfUp'), 1);
  return !multiple || new Big(whole).mod(multiple).eq(0) ? whole : undefined;
}

/** Returns the quantity to store for a scanned or typed one, with a message if they differ. */
export function scannedQuantity(
  wanted: number,
  line: WholesaleLine,
  setting: Setting,
): { quantity: number; message?: string } {
  const { itemUseQty: current, itemUseUnit: unit } = line;
  const multiple = setting.wholesaleBookIntegerOnly ? wholeMultiple(multipleOf(line)) : multipleOf(line);
  if (multiple === undefined) {
    return { quantity: current, message: $t({ defaultMessage: '仅整数有效与订购倍数冲突，无法订购此商品' }) };
  }
  const upper = toMultiple(line.itemWholesaleUpperLimit || bookUpper(setting), multiple, 'down');
  const lower = toMultiple(line.itemWholesaleLowerLimit || setting.wholesaleOrderAmountLower, multiple, 'up');
  let quantity = multiple ? new Big(round(quotient(wanted, multiple), 0, 'halfUp')).times(multiple).toNumber() : wanted;
  let message: string | undefined;
  if (exceeds(quantity, upper)) {
    quantity = upper;
    message = overUpper(upper, unit);
  } else if (exceeds(lower, quantity)) quantity = wanted && current < lower ? lower : 0;

  if (isSoldOut(line, setting))
    return { quantity: 0, message: $t({ defaultMessage: '商品{name}缺货' }, { name: line.itemName }) };
  const stock = inUnit(line.itemInventoryQty, line.itemUseRate);
  return isCapped(line, setting) && exceeds(quantity, stock)
    ? { quantity: current, message: overStock({ stock, unit }) }
    : { quantity, message };
}
