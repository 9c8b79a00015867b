import { readSoon } from '#/documents/unusual';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { isWholesaleClient } from '#/services/http/byUser';
import { getSession } from '#/services/session/session';
import { getScannedWholesaleGoods, goodsOfLines } from '#/trade/wholesale/wholesaleGoodsService';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';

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

/** Ordered goods, with their prices, limits and stock of today. */
const findOrdered = (order: Asker, lines: readonly { itemNum: number }[]) =>
  goodsOfLines(lines, { ...scopeOf(order), storehouseNum: order.storehouseNum });

/** The goods of a line. Nothing where they aren't sold any more. */
export const goodsOf = async (order: Asker, itemNum: number) => (await findOrdered(order, [{ itemNum }]))[0];

/** What the centre has of the ordered goods, as their lists say it. */
export async function centreStockOf(order: Asker, lines: readonly { itemNum: number }[]) {
  const found = await readSoon(findOrdered(order, lines));
  return found.map(({ itemNum, itemInventoryQty }) => ({ itemNum, quantity: itemInventoryQty ?? 0 }));
}
