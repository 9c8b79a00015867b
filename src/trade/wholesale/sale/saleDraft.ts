import type { PayloadAction } from '@reduxjs/toolkit';
import { markOf } from '#/documents/attempt';
import { by, draftLines } from '#/documents/draftLines';
import { defineSlice, merge } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import { noDocument } from '#/trade/wholesale/clientDocument';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';

export interface SaleState {
  /**
   * The quantities that the wholesale order still leaves to sell, by product and in base units. Empty for a sale
   * without an order.
   */
  wholesaleQty: Record<string, number>;
  order: WholesaleSaleOrder;
  /** The last scanned line. */
  scanedItem?: WholesaleLine;
  /** A mark of the sale as it was created from a wholesale order. While it matches, the sale has no changes. */
  made?: string;
}

const noSale: SaleState = { wholesaleQty: {}, order: { ...noDocument, orderFid: '', wholesaleBookFid: '' } };

const sold = draftLines<SaleState, WholesaleLine>({
  lines: ({ order }) => order.details,
  same: by('orderDetailNum'),
  isEmpty: ({ itemUseQty, itemPresentUseQty, isUnscanned }) => !itemUseQty && !itemPresentUseQty && !isUnscanned,
});

/** Whether none of the ordered goods are sold now. The next sale of the order gives them with their free ones. */
const staysOrdered = ({ order }: SaleState, { itemUseQty, orderedQty, isUnscanned }: WholesaleLine): boolean =>
  !!order.wholesaleBookFid && !!orderedQty && !itemUseQty && !isUnscanned;

const forget = (state: SaleState, orderDetailNum?: number): void => {
  if (state.scanedItem?.orderDetailNum === orderDetailNum) state.scanedItem = undefined;
};

/** A sale of goods to a client. */
export const wholesaleOutSlice = defineSlice({
  key: 'wholesaleOut',
  initialState: noSale,
  reducers: {
    setState: merge<SaleState>,
    /** Replaces the line with the same number. A line without a quantity is removed. */
    setItem(state: SaleState, { payload }: PayloadAction<WholesaleLine>) {
      sold.put(state, staysOrdered(state, payload) ? { ...payload, itemPresentUseQty: 0, itemPresentQty: 0 } : payload);
      if (!state.order.details.some(({ orderDetailNum }) => orderDetailNum === payload.orderDetailNum))
        forget(state, payload.orderDetailNum);
    },
    removeItem(state: SaleState, { payload }: PayloadAction<number>) {
      sold.take(state, ({ orderDetailNum }) => orderDetailNum === payload);
      forget(state, payload);
    },
    clearItems(state: SaleState) {
      sold.clearItems(state);
      state.scanedItem = undefined;
    },
    clear: () => noSale,
  },
  stored: true,
  stamped: true,
  work: ({ order, made }) => ({
    name: $t({ defaultMessage: '批发销售单' }),
    about: order.wholesaleBookFid,
    facts: [[$t({ defaultMessage: '客户：' }), order.clientName]],
    ...(markOf(order) !== made && { lines: order.details.length, memo: order.orderMemo }),
  }),
});
