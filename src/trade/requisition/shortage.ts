import { rateOf } from '#/services/goods/units';
import { quotient, round } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import type { Cart } from '#/trade/requisition/cart';
import { offeredGoods } from '#/trade/requisition/goodsQuery';
import { atRequestPolicyPrice } from '#/trade/requisition/policyPrices';
import { createParamsByOrder } from '#/trade/requisition/requestGoodsService';
import { createRequestLine, type RequestGoods, type RequestOrderLine } from '#/trade/requisition/requestLine';
import type { ShortageItem } from '#/trade/requisition/requestOrderService';

/** Goods that weren't delivered lately, with the quantity that the shop can order now. */
export interface ShortLine extends RequestOrderLine {
  checked: boolean;
  /** The missing quantity, in the unit of the line. */
  itemShortageNum: number;
}

/** Returns a line with the missing quantity, limited by the stock of the centre. */
export function shortLine(goods: RequestGoods, short: ShortageItem | undefined, { policy }: Pick<Cart, 'policy'>) {
  const line = createRequestLine(goods);
  const inUnit = (quantity: number) => round(quotient(quantity, rateOf(line)), 1, 'halfUp');
  const { itemQty = 0, itemCenterQty } = short ?? {};
  const available = itemCenterQty || 0;
  const proposed: ShortLine = {
    ...line,
    count: inUnit(Math.min(itemQty, available)),
    centerInventoryQty: available,
    itemShortageNum: inUnit(itemQty),
    checked: true,
  };
  return { ...proposed, ...atRequestPolicyPrice(proposed, policy, getSession().setting) };
}

export async function readShortage(items: readonly ShortageItem[], cart: Cart): Promise<ShortLine[]> {
  const goods = await offeredGoods(items, createParamsByOrder(cart));
  return [...goods.values()].map((item) =>
    shortLine(
      item,
      items.find(({ itemNum }) => itemNum === item.itemNum),
      cart,
    ),
  );
}
