import type { PayloadAction } from '@reduxjs/toolkit';
import { by, draftLines } from '#/documents/draftLines';
import { newOrder, type OrderHead } from '#/services/goods/orderFields';
import type { OrderLine } from '#/services/goods/records';
import { defineSlice, merge } from '#/services/session/slice';
import { noSupply, type Supplied } from '#/trade/purchase/purchaseOrder';

const detailsOf = <Line>({ order }: { order: { details: Line[] } }): Line[] => order.details;

/** Goods sent back to a supplier. */
export interface PurchaseBackOrder extends OrderHead, Supplied {
  branchNum: number;
  branchName: string;
  details: OrderLine[];
}

interface Return {
  order: PurchaseBackOrder;
  /** The line that was scanned last. */
  scanedItem?: OrderLine;
}
const noReturn: Return = { order: { ...newOrder, ...noSupply, branchNum: 0, branchName: '', details: [] } };

const returned = draftLines<Return, OrderLine>({ lines: detailsOf, same: by('itemNum', 'itemGradeNum') });

export const purchaseBackSlice = defineSlice({
  key: 'purchaseBack',
  initialState: noReturn,
  reducers: {
    setState: merge<Return>,
    setOrder(state: Return, { payload }: PayloadAction<PurchaseBackOrder>) {
      state.order = payload;
    },
    setOrderItem(state: Return, action: PayloadAction<OrderLine>) {
      returned.setItem(state, action);
      if (state.scanedItem?.itemNum === action.payload.itemNum) state.scanedItem = action.payload;
    },
    removeOrderItem(state: Return, { payload }: PayloadAction<number | Pick<OrderLine, 'itemNum' | 'itemGradeNum'>>) {
      const gone = typeof payload === 'number' ? { itemNum: payload } : payload;
      const fits = typeof payload === 'number' ? by<OrderLine>('itemNum') : by<OrderLine>('itemNum', 'itemGradeNum');
      returned.take(state, (line) => fits(line, gone));
      if (state.scanedItem?.itemNum === gone.itemNum) state.scanedItem = undefined;
    },
    clearOrderItems(state: Return) {
      returned.clearItems(state);
      state.scanedItem = undefined;
    },
    clear: () => noReturn,
  },
  stored: true,
  stamped: true,
});
