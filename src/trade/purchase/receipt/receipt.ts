import type { PayloadAction } from '@reduxjs/toolkit';
import dayjs from 'dayjs';
import { by, draftLines } from '#/documents/draftLines';
import type { Countable } from '#/documents/takenUpAgain';
import type { GalleryImage } from '#/services/documents/images';
import { lineKey } from '#/services/documents/lineKey';
import type { OrderHead } from '#/services/documents/orderFields';
import type { OrderLine } from '#/services/goods/records';
import { defineSlice, merge } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import { noSupply, type Supplied, type SupplierTerms } from '#/trade/purchase/order/purchaseOrder';

export interface ReceiveOrderLine extends Countable {
  /** The user has ticked the goods as received. Lines of a purchase order begin unticked. */
  confirmed?: boolean;
  itemSalePrice?: number;
  /**
   * The quantity received on the ordered line before this receipt, in base units. The spelling is that of the back
   * office.
   */
  recievedAmount?: number;
  /** The open quantity of the ordered line, in base units. */
  orderDetailPurchaseQty?: number;
  /** The open presents of the ordered line, in base units. */
  orderDetailPresentQty?: number;
  itemNeedProductDate?: boolean;
  /** The missing production date of this line has stopped an audit. */
  noDate?: boolean;
  /** The line's share of the freight. */
  freightMoney?: number;
  appendMoney?: number;
  /** Barcodes of the warehouse, and those of the goods that contain this one. */
  wmsBarcode?: string;
  parentItemBarcodes?: string;
}

/** Goods received from a supplier. */
export interface ReceiveOrder extends Partial<OrderHead>, Supplied, SupplierTerms {
  orderFid: string;
  orderMemo: string;
  /** The remark of the purchase order. */
  orderedMemo?: string;
  /** The purchase order of the goods. */
  purchaseOrderFid?: string;
  purchaseOrderDeadline?: string;
  /** The purchase order was created by another branch. */
  fromCenter?: boolean;
  /** The name of the salesman. */
  operator?: string;
  /** "YYYY-MM-DD", or with a time. */
  receiveOrderDate?: string;
  receiveOrderType?: string;
  /** The lines begin without quantities, which come by scan or scale. */
  beginsEmpty?: boolean;
  /** The goods are read from a photo. */
  isOcr?: true;
  details: ReceiveOrderLine[];
  images: GalleryImage[];
}

/** Returns the day of the receipt. Default: today. */
export const receivedOn = (
  { receiveOrderDate }: Pick<ReceiveOrder, 'receiveOrderDate'>,
  today = dayjs().format('YYYY-MM-DD'),
): string => receiveOrderDate || today;

const initialState = { order: { orderFid: '', orderMemo: '', ...noSupply, details: [], images: [] } as ReceiveOrder };
export type ReceiptState = typeof initialState;

const sameGoods = by<OrderLine>('itemNum', 'itemGradeNum');
const sameNumber = by<OrderLine>('orderDetailNum');
const isNumbered = ({ orderDetailNum }: Partial<OrderLine>): boolean => (orderDetailNum ?? undefined) !== undefined;

/** The same goods and grade may have several lines with different numbers. */
const lines = draftLines<ReceiptState, ReceiveOrderLine>({
  lines: ({ order }) => order.details,
  same: (line, other) => sameGoods(line, other) && (!isNumbered(other) || sameNumber(line, other)),
});
const linesInBulk = draftLines<ReceiptState, ReceiveOrderLine>({
  lines: ({ order }) => order.details,
  same: by('itemCode', 'itemNum', 'itemLotNumber', 'itemGradeNum'),
});

export const purchaseReceiveSlice = defineSlice({
  key: 'purchaseReceive',
  name: 'purchase-receive',
  initialState,
  reducers: {
    setState: merge<ReceiptState>,
    setOrder(state: ReceiptState, { payload }: PayloadAction<Partial<ReceiveOrder>>) {
      Object.assign(state.order, payload);
    },
    setOrderItem: lines.setItem,
    setOrderItems(state: ReceiptState, { payload }: PayloadAction<ReceiveOrderLine[]>) {
      for (const line of payload) linesInBulk.put(state, line);
    },
    removeOrderItem(state: ReceiptState, { payload }: PayloadAction<Pick<OrderLine, 'itemNum'> & Partial<OrderLine>>) {
      if (isNumbered(payload)) lines.take(state, (line) => sameGoods(line, payload) && sameNumber(line, payload));
      else if (!lines.take(state, (line) => lineKey(line) === lineKey(payload)))
        lines.take(state, ({ itemNum }) => itemNum === payload.itemNum);
    },
    clearOrderItems: lines.clearItems,
    clear: () => initialState,
  },
  stored: true,
  stamped: true,
  work: ({ order }) => ({
    name: $t({ defaultMessage: '收货单' }),
    about: order.purchaseOrderFid,
    facts: [[$t({ defaultMessage: '供应商：' }), order.supplierName]],
    lines: order.details.filter(
      ({ confirmed, isCounted, itemQty }) => confirmed || isCounted || (order.beginsEmpty && itemQty),
    ).length,
    memo: order.orderMemo === order.orderedMemo ? '' : order.orderMemo,
    pictures: order.images,
  }),
});
