import type { PayloadAction } from '@reduxjs/toolkit';
import dayjs from 'dayjs';
import { by, draftLines } from '#/documents/draftLines';
import type { Countable } from '#/documents/ticks';
import type { GalleryImage } from '#/services/documents/images';
import { lineKey } from '#/services/documents/lineKey';
import type { OrderHead } from '#/services/documents/orderFields';
import type { OrderLine } from '#/services/goods/records';
import { defineSlice, merge } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import { noSupply, type Supplied, type SupplierTerms } from '#/trade/purchase/order/purchaseOrder';

export interface ReceiveOrderLine extends Countable {
  /** The user has seen the goods arrive. Lines of a purchase order begin without it. */
  confirmed?: boolean;
  itemSalePrice?: number;
  /** What had come of the line of the purchase order when the receipt was begun, in base units. The back office spells it so. */
  recievedAmount?: number;
  /** Still open on the line of the purchase order, in base units. */
  orderDetailPurchaseQty?: number;
  /** Still open of what comes free with the line of the purchase order, in base units. */
  orderDetailPresentQty?: number;
  itemNeedProductDate?: boolean;
  /** An audit was stopped because the production date is missing. */
  noDate?: boolean;
  /** The line's share of the freight. */
  freightMoney?: number;
  appendMoney?: number;
  /** Codes of the warehouse, and of the goods that this one is a part of. */
  wmsBarcode?: string;
  parentItemBarcodes?: string;
}

/** Goods received from a supplier. */
export interface ReceiveOrder extends Partial<OrderHead>, Supplied, SupplierTerms {
  orderFid: string;
  orderMemo: string;
  /** The remark that came with the purchase order. */
  orderedMemo?: string;
  /** The purchase order that the goods were ordered with. */
  purchaseOrderFid?: string;
  purchaseOrderDeadline?: string;
  /** Another branch has made the purchase order. */
  fromCenter?: boolean;
  /** The name of the salesman. */
  operator?: string;
  /** "YYYY-MM-DD", or with the time behind it. */
  receiveOrderDate?: string;
  receiveOrderType?: string;
  orderTotalMoney?: number;
  /** Its lines began without quantities, to be scanned or weighed. */
  beginsEmpty?: boolean;
  /** The goods are taken from a photo. */
  isOcr?: true;
  details: ReceiveOrderLine[];
  images: GalleryImage[];
}

/** The day on which the goods came: today, unless the receipt names another one. */
export const receivedOn = ({ receiveOrderDate }: Pick<ReceiveOrder, 'receiveOrderDate'>): string =>
  receiveOrderDate || dayjs().format('YYYY-MM-DD');

const initialState = { order: { orderFid: '', orderMemo: '', ...noSupply, details: [], images: [] } as ReceiveOrder };
export type ReceiptState = typeof initialState;

const sameGoods = by<OrderLine>('itemNum', 'itemGradeNum');
const sameNumber = by<OrderLine>('orderDetailNum');
const isNumbered = ({ orderDetailNum }: Partial<OrderLine>): boolean => (orderDetailNum ?? undefined) !== undefined;

/** The same goods and grade may stand on several lines, which are told apart by their numbers. */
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
