import type { GoodsQuery } from '#/services/goods/goodsService';
import { isWholesaleClient } from '#/services/http/byUser';
import { getSession } from '#/services/session/session';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { getScannedWholesaleGoods, searchWholesaleGoods } from '#/trade/wholesale/wholesaleService';

type Asker = Pick<WholesaleOrder, 'branchNum' | 'clientFid' | 'storehouseNum' | 'clientRequestTimeFoodId'>;

/** Whose goods are looked for, in every lookup of an order. */
function scopeOf({ clientFid, clientRequestTimeFoodId, ...order }: Asker): GoodsQuery {
  const { setting, user } = getSession();
  // Head office also works on the orders of other branches.
  const branchNum = (!isWholesaleClient() && order.branchNum) || user.branchNum;
  return {
    clientFid,
    branchNum,
    centerBranchNum: branchNum,
    querySource: '批发商城',
    clientRequestTimeFoodId: Number(clientRequestTimeFoodId) || undefined,
    ...(setting.kitItemByFatherItemRequest && { filterItemTypeQuery: '9' }),
  };
}

/** The goods that staff can order for a client, in lists. */
export const listedGoods = (order: Asker): GoodsQuery => ({
  ...scopeOf(order),
  queryNew: true,
  queryCategoryParam: !getSession().setting.centerInvenoryIgnore,
  queryItemHasMatrix: true,
});

export const findScannedBookingGoods = (order: Asker, code: string) => {
  const isClient = isWholesaleClient();
  return getScannedWholesaleGoods(code, {
    ...scopeOf(order),
    storehouseNum: isClient ? undefined : order.storehouseNum,
    itemWholesaleFlag: isClient || undefined,
  });
};

/** The goods of a line, with its prices, limits and stock of today. */
export async function goodsOf(order: Asker, itemNum: number) {
  const asked = { ...scopeOf(order), storehouseNum: order.storehouseNum, itemNumString: String(itemNum) };
  const [goods] = await searchWholesaleGoods('', 1, 1, { ...asked, filterItemTypeQuery: undefined });
  return goods;
}

/** What the centre has of the ordered goods, as their lists say it. Nothing where it can't be read: nobody waits for a warning. */
export async function centreStockOf(order: Asker, lines: readonly { itemNum: number }[]) {
  const itemNums = [...new Set(lines.map(({ itemNum }) => itemNum))];
  if (!itemNums.length) return [];
  const asked = { ...scopeOf(order), storehouseNum: order.storehouseNum, itemNumString: itemNums.join(',') };
  const found = await searchWholesaleGoods('', 1, itemNums.length, { ...asked, filterItemTypeQuery: undefined }).catch(
    () => [],
  );
  return found.map(({ itemNum, itemInventoryQty }) => ({ itemNum, quantity: itemInventoryQty ?? 0 }));
}
