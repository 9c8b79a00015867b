import { rateOf } from '#/services/goods/units';
import { quotient, round } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import type { Cart } from '#/trade/requisition/cart';
import { offeredGoods } from '#/trade/requisition/goodsQuery';
import { atRequestPolicyPrice } from '#/trade/requisition/policyPrices';
import { createParamsByOrder } from '#/trade/requisition/requestGoodsService';
import { createRequestLine, type RequestGoods, type RequestOrderLine } from '#/trade/requisition/requestLine';
import type { ShortageItem } from '#/trade/requisition/requestOrderService';

/** Goods that the shop didn't get lately, with what it may order of them now. */
export interface ShortLine extends RequestOrderLine {
  checked: boolean;
  /** What it didn't get, in the unit of the line. */
  itemShortageNum: number;
}

/** As much as was short, as far as the centre has it. */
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
  const goods = await offeredGoods(items, { ...createParamsByOrder(cart), filterDepartmentRequesTime: undefined });
  return [...goods.values()].map((item) =>
    shortLine(
      item,
      items.find(({ itemNum }) => itemNum === item.itemNum),
      cart,
    ),
  );
}
