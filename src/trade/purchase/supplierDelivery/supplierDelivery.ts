import type { PayloadAction } from '@reduxjs/toolkit';
import { by, draftLines } from '#/documents/draftLines';
import { storedLine } from '#/documents/matchingLine';
import type { Countable } from '#/documents/takenUpAgain';
import { isChanged } from '#/services/documents/changes';
import type { GalleryImage } from '#/services/documents/images';
import { newOrder, type OrderHead } from '#/services/documents/orderFields';
import { defineSlice } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import { noSupply, type PurchaseOrderLine, type Supplied } from '#/trade/purchase/order/purchaseOrder';

/** The order type of direct deliveries from a supplier to a branch. */
export const DIRECT_DELIVERY = '供应商直送单';

export interface DeliveryLine extends PurchaseOrderLine, Countable {
  /** The ordered quantity in the use unit. `itemUseQty` holds the received one. */
  purchaseAmount?: number;
  /** The ordered presents, in base units. */
  orderDetailPresentQty?: number;
  /** The money of a received line, at transfer prices. */
  itemTransferReceiveMoney?: number;
  itemNeedProductDate?: boolean;
  /** The user has confirmed the line in its editor. */
  confirmed?: boolean;
}

/** Goods that one branch orders and the supplier delivers to another. */
export interface SupplierDeliveryOrder extends OrderHead, Supplied {
  orderType?: string;
  /** "WMS" for orders of the warehouse system. */
  orderSource?: string;
  bookStorehouseNum: number;
  bookStorehouseName: string;
  /** The branch that receives the goods. The storehouse of the order belongs to it. */
  receiveBranchNum: number;
  receiveBranchName: string;
  receiveBranchCode?: string;
  /** The receipts of the order. */
  receiveOrderFids?: string[];
  details: DeliveryLine[];
}

export interface DeliveryState {
  order: SupplierDeliveryOrder;
  images?: GalleryImage[];
  /** The received order as it was at the beginning of the receipt. */
  begun?: SupplierDeliveryOrder;
  /** The lines of the received order begin without quantities, which come by scan. */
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

/** A saved order may hold the same goods twice, such as in two grades or at two prices. */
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

/** The receipt of an order by a store. It is stored separately from a new delivery of the same store. */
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
