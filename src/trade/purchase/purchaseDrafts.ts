import type { PayloadAction } from '@reduxjs/toolkit';
import { by, draftLines } from '#/documents/draftLines';
import type { GalleryImage } from '#/services/commonService/images';
import { newOrder, type OrderHead } from '#/services/goods/orderFields';
import type { OrderLine } from '#/services/goods/records';
import { defineSlice, merge } from '#/services/session/slice';
import { noSupply, type PurchaseOrderLine, type Supplied } from '#/trade/purchase/purchaseOrder';

/** Drafts of purchasing survive a restart and are stamped when they change. */
const kept = { stored: true, stamped: true } as const;

const detailsOf = <Line>({ order }: { order: { details: Line[] } }): Line[] => order.details;
const byNumber = (line: OrderLine, { orderDetailNum }: { orderDetailNum?: number }): boolean =>
  line.orderDetailNum === orderDetailNum;

// Goods sent back to a supplier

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
  ...kept,
});

// Goods that the supplier brings to the branches

export interface SupplierDeliveryOrder extends OrderHead, Supplied {
  branchNum: number;
  branchName: string;
  receiveBranchNum: number;
  receiveBranchName: string;
  bookStorehouseNum: number;
  bookStorehouseName: string;
  details: PurchaseOrderLine[];
}

interface Delivery {
  order: SupplierDeliveryOrder;
  images?: GalleryImage[];
}
const noDelivery: Delivery = {
  order: {
    ...newOrder,
    ...noSupply,
    branchNum: 0,
    branchName: '',
    receiveBranchNum: 0,
    receiveBranchName: '',
    bookStorehouseNum: 0,
    bookStorehouseName: '',
    details: [],
  },
  images: [],
};

const delivered = draftLines<Delivery, PurchaseOrderLine>({ lines: detailsOf, same: by('itemNum') });

export const supplierDeliverySlice = defineSlice({
  key: 'supplierDelivery',
  initialState: noDelivery,
  reducers: {
    setState(
      state: Delivery,
      { payload }: PayloadAction<{ order?: Partial<SupplierDeliveryOrder>; images?: GalleryImage[] }>,
    ) {
      Object.assign(state.order, payload.order);
      if (payload.images) state.images = payload.images;
      else delete state.images;
    },
    setOrder(state: Delivery, { payload }: PayloadAction<Partial<SupplierDeliveryOrder>>) {
      Object.assign(state.order, payload);
    },
    setOrderItem: delivered.setItem,
    removeOrderItem: delivered.removeBy(byNumber),
    clearOrderItems: delivered.clearItems,
    clear: () => noDelivery,
  },
  ...kept,
});
