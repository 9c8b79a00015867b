import { by, draftLines } from '#/documents/draftLines';
import { getWholeSaleUseUnit } from '#/services/goods/wholesale';
import { product } from '#/services/numbers/round';
import type { Setting } from '#/services/session/setting';
import { defineSlice, merge } from '#/services/session/slice';
import type { User } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { type ClientDocument, noDocument } from '#/trade/wholesale/clientDocument';
import { bareWholesaleLine, type WholesaleGoods, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';

/** What a client sends back. One whose state is 7 was stopped. */
export interface WholesaleReturnOrder extends ClientDocument {
  /** The document's number; a new one has none. */
  wholesaleReturnFid: string;
  /** The sale that the goods come from; empty for a return that was begun on the device. */
  wholesaleOrderFid: string;
  branchName?: string;
  /** "WMS" for returns that the warehouse has counted. */
  orderSource?: string;
  /** In lists. */
  wholesaleReturnTotalMoney?: number;
  /** The money of all documents of a query, which each of its rows carries. */
  allMoney?: number;
}

const initialState = {
  order: { ...noDocument, wholesaleReturnFid: '', wholesaleOrderFid: '' } as WholesaleReturnOrder,
};
export type WholesaleReturnState = typeof initialState;

/** A line without goods and gifts leaves the return. The same goods may stand there in several lots and grades. */
const lines = draftLines<WholesaleReturnState, WholesaleLine>({
  lines: ({ order }) => order.details,
  same: by('orderDetailNum'),
  merge: true,
  isEmpty: ({ itemUseQty, itemPresentUseQty = 0 }) => !(itemUseQty > 0 || itemPresentUseQty > 0),
  addsEmpty: true,
});

export const wholesaleBackSlice = defineSlice({
  key: 'wholesaleBack',
  initialState,
  reducers: {
    setState: merge<WholesaleReturnState>,
    setItem: lines.setItem,
    removeItem: lines.removeBy((line: WholesaleLine, orderDetailNum: number) => line.orderDetailNum === orderDetailNum),
    clearItems: lines.clearItems,
    clear: () => initialState,
  },
  stored: true,
  stamped: true,
  work: ({ order }) => ({
    name: $t({ defaultMessage: '批发退货单' }),
    facts: [[$t({ defaultMessage: '客户：' }), order.clientName]],
    lines: order.details.length,
    memo: order.orderMemo,
  }),
});

/** A new line at the price of the goods, in the unit that they are sold in. */
export function createWholesaleReturnLine(goods: WholesaleGoods, setting: Setting, user: User): WholesaleLine {
  const { itemUseUnit, itemUseRate } = getWholeSaleUseUnit(goods, setting, user);
  const itemPrice = goods.itemWholesalePrice ?? 0;
  return {
    ...bareWholesaleLine(goods),
    itemUseUnit,
    itemUseRate,
    itemPrice,
    itemWholesalePrice: itemPrice,
    itemUsePrice: product(itemPrice, itemUseRate),
    itemPresentUnit: itemUseUnit,
    itemPresentUseRate: itemUseRate,
    itemPresentUseQty: 0,
    itemPresentQty: 0,
  };
}
