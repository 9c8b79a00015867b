import type { PayloadAction } from '@reduxjs/toolkit';
import { by, draftLines } from '#/documents/draftLines';
import { storedLine } from '#/documents/matchingLine';
import type { Countable } from '#/documents/ticks';
import { isChanged } from '#/services/documents/changes';
import type { GalleryImage } from '#/services/documents/images';
import { newOrder, type OrderHead } from '#/services/documents/orderFields';
import { defineSlice } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import { noSupply, type PurchaseOrderLine, type Supplied } from '#/trade/purchase/order/purchaseOrder';

/** The type of purchase orders whose goods the supplier brings to the branches. */
export const DIRECT_DELIVERY = '供应商直送单';

export interface DeliveryLine extends PurchaseOrderLine, Countable {
  /** What was ordered, in the use unit, while the line holds what has arrived. */
  purchaseAmount?: number;
  /** What was ordered free with it, in base units. */
  orderDetailPresentQty?: number;
  /** Of a received line, at transfer prices. */
  itemTransferReceiveMoney?: number;
  itemNeedProductDate?: boolean;
  /** The line was confirmed in its editor. */
  confirmed?: boolean;
}

/** Goods that its branch orders and the supplier brings to another one. */
export interface SupplierDeliveryOrder extends OrderHead, Supplied {
  orderType?: string;
  /** "WMS" for orders of the warehouse system. */
  orderSource?: string;
  bookStorehouseNum: number;
  bookStorehouseName: string;
  /** The branch that the goods are brought to. Its storehouse is the order's own. */
  receiveBranchNum: number;
  receiveBranchName: string;
  receiveBranchCode?: string;
  /** The receipts that the order has led to. */
  receiveOrderFids?: string[];
  details: DeliveryLine[];
}

export interface DeliveryState {
  order: SupplierDeliveryOrder;
  images?: GalleryImage[];
  /** An order whose goods are received, as it was when the receipt was begun. */
  begun?: SupplierDeliveryOrder;
  /** The lines of such an order began without quantities, to be scanned. */
  beginsEmpty?: boolean;
}
const initialState: DeliveryState = {
  order: {
    ...newOrder,
    ...noSupply,
    receiveBranchNum: 0,
    receiveBranchName: '',
    bookStorehouseNum: 0,
    bookStorehouseName: '',
    details: [],
  },
  images: [],
};

/** A saved order may name goods twice, such as in two grades or at two prices. */
const sameLine = by<Pick<DeliveryLine, 'itemNum' | 'itemGradeNum' | 'orderDetailNum'>>(
  'itemNum',
  'itemGradeNum',
  'orderDetailNum',
);
const lines = draftLines<DeliveryState, DeliveryLine>({ lines: ({ order }) => order.details, same: sameLine });

export const supplierDeliverySlice = defineSlice({
  key: 'supplierDelivery',
  initialState,
  reducers: {
    setState(
      state: DeliveryState,
      { payload }: PayloadAction<{ order?: Partial<SupplierDeliveryOrder>; images?: GalleryImage[] }>,
    ) {
      Object.assign(state.order, payload.order);
      if (payload.images) state.images = payload.images;
      else delete state.images;
    },
    setOrder(state: DeliveryState, { payload }: PayloadAction<Partial<SupplierDeliveryOrder>>) {
      Object.assign(state.order, payload);
    },
    setOrderItem: lines.setItem,
    removeOrderItem: lines.removeBy(sameLine),
    clearOrderItems: lines.clearItems,
    clear: () => initialState,
  },
  stored: true,
  stamped: true,
  work: ({ order, images }) => ({
    name: $t({ defaultMessage: '供应商直送单' }),
    facts: [[$t({ defaultMessage: '供应商：' }), order.supplierName]],
    lines: order.details.length,
    memo: order.orderMemo,
    pictures: images,
  }),
});

/** What a store receives of an order. It lies beside the delivery that the store may be making itself. */
export const deliveryReceiptSlice = defineSlice({
  key: 'deliveryReceipt',
  initialState,
  reducers: {},
  stored: true,
  stamped: true,
  work: ({ order, images, begun }) => ({
    name: $t({ defaultMessage: '供应商直送单' }),
    about: order.orderFid,
    facts: [[$t({ defaultMessage: '供应商：' }), order.supplierName]],
    lines: order.details.filter((line) => isChanged(storedLine(begun?.details ?? [], line), line)).length,
    memo: order.orderMemo === begun?.orderMemo ? '' : order.orderMemo,
    pictures: images,
  }),
});
