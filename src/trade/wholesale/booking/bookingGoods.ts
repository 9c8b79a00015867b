import { readSoon } from '#/documents/unusual';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { isWholesaleClient } from '#/services/http/byUser';
import { getSession } from '#/services/session/session';
import { getScannedWholesaleGoods, goodsOfLines } from '#/trade/wholesale/wholesaleGoodsService';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';

type Asker = Pick<WholesaleOrder, 'branchNum' | 'clientFid' | 'storehouseNum' | 'clientRequestTimeFoodId'>;

/** Returns the fields about client and branch that every search for goods sends. */
function scopeOf({ clientFid, clientRequestTimeFoodId, ...order }: Asker): GoodsQuery {
  const { setting, user } = getSession();
  // Head office also edits the orders of other branches.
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

/** Returns the query for lists of goods that staff can order for a client. */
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

/** Returns ordered goods with their current prices, limits and stock. */
export const goodsOfBooking = (order: Asker, lines: readonly { itemNum: number }[]) =>
  goodsOfLines(lines, { ...scopeOf(order), storehouseNum: order.storehouseNum });

/** Returns the current goods of a line, or undefined if they are no longer sold. */
export const goodsOf = async (order: Asker, itemNum: number) => (await goodsOfBooking(order, [{ itemNum }]))[0];

/** Returns the centre's stock of ordered goods, as lists show it. */
export async function centreStockOf(order: Asker, lines: readonly { itemNum: number }[]) {
  const found = await readSoon(goodsOfBooking(order, lines));
  return found.map(({ itemNum, itemInventoryQty }) => ({ itemNum, quantity: itemInventoryQty ?? 0 }));
}
