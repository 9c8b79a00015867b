import type { PayloadAction } from '@reduxjs/toolkit';
import { type LineIdentity, linesOfGoods, matchingLine } from '#/documents/matchingLine';
import type { GalleryImage } from '#/services/documents/images';
import { newOrder, type OrderHead } from '#/services/documents/orderFields';
import type { OrderLine } from '#/services/goods/records';
import { defineSlice, merge, upgraded } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import { noSupply, type Supplied, type SupplierTerms } from '#/trade/purchase/order/purchaseOrder';

export interface ReturnOrderLine extends OrderLine {
  /** The user has ticked this line of a receipt to return its goods. */
  confirmed?: boolean;
  /** The first price of the line, per base unit. It is sent under both names. */
  itemSalePrice?: number;
  returnOrderDetailStdPrice?: number;
  returnOrderDetailInventoryQty?: number;
  /** The stock batch of the returned goods. */
  orderDetailBatchId?: number;
}

/** Goods returned to a supplier. */
export interface ReturnOrder extends OrderHead, Supplied, SupplierTerms {
  /** The receipt of the goods. */
  receiveOrderFid?: string;
  /** "WMS" for returns created by the warehouse, whose quantities can't be changed. */
  orderSource?: string;
  orderTotalMoney?: number;
  details: ReturnOrderLine[];
  images: GalleryImage[];
}

export interface ReturnState {
  order: ReturnOrder;
  /** The last scanned line. If its goods are kept by lot, it is only added to the return with a lot. */
  scanedItem?: ReturnOrderLine;
}

export const emptyReturn: ReturnOrder = {
  ...newOrder,
  ...noSupply,
  details: [],
  images: [],
};
const noReturn: ReturnState = { order: emptyReturn };

const placeOf = (details: ReturnOrderLine[], line: LineIdentity): number => {
  const there = matchingLine(details, line);
  return there ? details.indexOf(there) : -1;
};

const isScanned = ({ scanedItem }: ReturnState, line: LineIdentity): boolean =>
  !!scanedItem && linesOfGoods([scanedItem], line).length > 0;

export const purchaseBackSlice = defineSlice({
  key: 'purchaseBack',
  initialState: noReturn,
  reducers: {
    setState: merge<ReturnState>,
    setOrder(state: ReturnState, { payload }: PayloadAction<Partial<ReturnOrder>>) {
      Object.assign(state.order, payload);
    },
    setOrderItem(state: ReturnState, { payload }: PayloadAction<ReturnOrderLine>) {
      const { details } = state.order;
      const place = placeOf(details, payload);
      if (place < 0) details.push(payload);
      else details[place] = payload;
      if (isScanned(state, payload)) state.scanedItem = payload;
    },
    removeOrderItem(state: ReturnState, { payload }: PayloadAction<LineIdentity>) {
      const place = placeOf(state.order.details, payload);
      if (place >= 0) state.order.details.splice(place, 1);
      if (isScanned(state, payload)) state.scanedItem = undefined;
    },
    clearOrderItems(state: ReturnState) {
      state.order.details = [];
      state.scanedItem = undefined;
    },
    clear: () => noReturn,
  },
  // Earlier versions stored returns without pictures.
  stored: upgraded<ReturnState>((stored: Partial<ReturnState>) => ({
    ...stored,
    ...(stored.order && { order: { ...stored.order, images: stored.order.images ?? [] } }),
  })),
  stamped: true,
  work: ({ order }) => ({
    name: $t({ defaultMessage: '采购退货单' }),
    about: order.receiveOrderFid,
    facts: [[$t({ defaultMessage: '供应商：' }), order.supplierName]],
    // The return of a receipt begins with all its lines, so only ticked ones are counted.
    lines: order.details.filter(({ confirmed }) => confirmed || !order.receiveOrderFid).length,
    memo: order.orderMemo,
    pictures: order.images,
  }),
});
