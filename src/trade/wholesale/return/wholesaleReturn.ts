import { by, draftLines } from '#/documents/draftLines';
import { getWholeSaleUseUnit } from '#/services/goods/wholesale';
import { product } from '#/services/numbers/round';
import type { Setting } from '#/services/session/setting';
import { defineSlice, merge } from '#/services/session/slice';
import type { User } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { type ClientDocument, type ListedDocument, noDocument } from '#/trade/wholesale/clientDocument';
import { bareWholesaleLine, type WholesaleGoods, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';

/** A return of goods by a client. State 7 means stopped. */
export interface WholesaleReturnOrder extends ClientDocument {
  /** The number of the document, empty for a new one. */
  wholesaleReturnFid: string;
  /** The sale of the goods, empty for a return that was started in the app. */
  wholesaleOrderFid: string;
  branchName?: string;
  /** "WMS" for returns counted by the warehouse. */
  orderSource?: string;
}

/** A return in a list. */
export interface ListedReturn extends ListedDocument {
  wholesaleReturnFid: string;
  wholesaleReturnTotalMoney?: number;
  /** The total of the whole query, which is on every row. */
  allMoney?: number;
}

const initialState = {
  order: { ...noDocument, wholesaleReturnFid: '', wholesaleOrderFid: '' } as WholesaleReturnOrder,
};
export type WholesaleReturnState = typeof initialState;

/** Lines without goods and gifts are removed. The same goods may have several lines with different lots and grades. */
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

/** Returns a new line with the price of the goods, in their sales unit. */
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
