import type { PayloadAction } from '@reduxjs/toolkit';
import { type Named, withUuid } from '#/documents/draftLines';
import type { GalleryImage } from '#/services/documents/images';
import type { Attempt } from '#/services/documents/orderFields';
import type { Setting } from '#/services/session/setting';
import { type Conversion, defineSlice } from '#/services/session/slice';
import { atRequestPolicyPrice, type TransferPolicyMap } from '#/trade/requisition/policyPrices';
import type { RequestOrderLine } from '#/trade/requisition/requestLine';

/** Lines by their goods, in the order in which they were first added. */
type Lines = Map<number, RequestOrderLine>;

const noCart = {
  orderAuditTime: '',
  orderAuditor: '',
  orderCreator: '',
  orderFid: '',
  orderMemo: '',
  branchName: '',
  requestOrderCreateTime: '',
  requestOrderTransferState: '',
  orderState: 1,
  /** The shop that orders, and the centre that supplies it. */
  branchNum: 0,
  outBranchNum: 0,
  details: new Map() as Lines,
  images: [] as GalleryImage[],
};

/** A requisition that a shop is putting together. */
export interface Cart extends Omit<typeof noCart, 'images'> {
  images?: GalleryImage[];
  /** All states of a saved order so far, joined by "|". */
  orderStateName?: string;
  orderUuid?: string;
  attempt?: Attempt;
  policy?: TransferPolicyMap;
  /** 1 add-on, 3 forced allocation, 5 goods of direct sale; anything else is a replenishment. */
  requestOrderType?: number;
  requestOrderPurchaseDate?: string;
  requestOrderSendType?: number | string;
  /** The freight, and what is taken for making the order out. */
  requestOrderFeeMoney?: number;
  requestOrderFeeFeeType?: string;
  billingFee?: number;
  /** When the goods of the request batch arrive: "YYYY-MM-DD HH:mm:ss". */
  transferDay?: string;
  requestBatchBookingDelivery?: unknown;
  /** The categories of the request batch, or those of its goods. */
  categoryItems?: string[];
  isCategory?: boolean;
  /** When it was sent off, and when goods of it were received. */
  sendDate?: string;
  inDate?: string;
  /** 0 open, 1 there is a payment order for it, 2 paid. */
  requestOrderSettlementState?: number;
  /** So many days are looked through for goods that were short. */
  requestShortage?: number;
  /** The replenishment guide has proposed the lines. */
  isUnAuto?: boolean;
  requestBatchId?: number | string;
  requestBatchName?: string;
  orderDepartment?: string;
}

/** The same with its lines in a list, as screens and the back office have them. */
export type CartOrder = Omit<Cart, 'details'> & { details: RequestOrderLine[] };

const byGoods = (lines: RequestOrderLine[]): Lines => new Map(lines.map((line) => [line.itemNum, line]));

const putAll = (_: Cart, { payload }: PayloadAction<CartOrder>): Cart =>
  ({ ...payload, details: byGoods(payload.details) }) as Cart;

/** A line without a count is removed. */
function put({ details }: Cart, line: RequestOrderLine): void {
  if (line.count > 0) details.set(line.itemNum, { ...line, confirmed: false });
  else details.delete(line.itemNum);
}

/** Policies change while a cart lies on the device, so they are read anew. */
const conversion: Conversion<Cart> = {
  write: ({ policy: _, ...cart }) => ({ ...cart, details: [...cart.details] }),
  read: ({ policy: _, details, ...cart }) => ({ ...cart, details: new Map(details as [number, RequestOrderLine][]) }),
};

export const cartSlice = defineSlice({
  key: 'cart',
  name: 'replenishment',
  initialState: noCart as unknown as Cart,
  reducers: {
    setState: putAll,
    copyItems: putAll,
    setItem: {
      prepare: withUuid<RequestOrderLine>,
      reducer(state: Cart, { payload, meta }: Named<RequestOrderLine>) {
        put(state, payload);
        state.orderUuid = meta.uuid;
      },
    },
    removeItem: {
      prepare: withUuid<number>,
      reducer(state: Cart, { payload, meta }: Named<number>) {
        if (state.details.delete(payload)) state.orderUuid = meta.uuid;
      },
    },
    /** Goods that must be ordered stay. */
    clear({ details }: Cart) {
      for (const [itemNum, { boundGood }] of [...details]) if (!boundGood) details.delete(itemNum);
    },
    setGoods: {
      prepare: withUuid<{ items: RequestOrderLine | RequestOrderLine[]; setting: Setting }>,
      reducer(
        state: Cart,
        { payload, meta }: Named<{ items: RequestOrderLine | RequestOrderLine[]; setting: Setting }>,
      ) {
        for (const line of [payload.items].flat())
          put(state, line.count > 0 ? atRequestPolicyPrice(line, state.policy, payload.setting) : line);
        state.orderUuid = meta.uuid;
      },
    },
    filterItems: {
      prepare: withUuid<RequestOrderLine[]>,
      reducer(state: Cart, { payload, meta }: Named<RequestOrderLine[]>) {
        if (!Array.isArray(payload)) return;
        state.details = byGoods(payload.filter(({ itemNum }) => state.details.has(itemNum)));
        state.orderUuid = meta.uuid;
      },
    },
    setPolicy(state: Cart, { payload }: PayloadAction<TransferPolicyMap>) {
      state.policy = payload;
    },
  },
  stored: conversion,
  stamped: true,
});
