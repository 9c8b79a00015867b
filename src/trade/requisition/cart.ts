import type { PayloadAction } from '@reduxjs/toolkit';
import { type NamedAction, withUuid } from '#/documents/draftLines';
import type { GalleryImage } from '#/services/documents/images';
import type { Attempt } from '#/services/documents/orderFields';
import type { Setting } from '#/services/session/setting';
import { type Conversion, defineSlice } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import { atRequestPolicyPrice, type TransferPolicyMap } from '#/trade/requisition/policyPrices';
import type { RequestOrderLine } from '#/trade/requisition/requestLine';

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
  /** The shop that orders, and its centre. */
  branchNum: 0,
  outBranchNum: 0,
  details: [] as RequestOrderLine[],
  images: [] as GalleryImage[],
};

/** A requisition of a shop. */
export interface Cart extends Omit<typeof noCart, 'images'> {
  images?: GalleryImage[];
  /** All states of a saved order so far, joined by "|". */
  orderStateName?: string;
  orderUuid?: string;
  attempt?: Attempt;
  /** The new order that replaces this one, and the state of its save. */
  copyFid?: string;
  copyAttempt?: Attempt;
  policy?: TransferPolicyMap;
  /** 1 add-on, 3 forced allocation, 5 direct sale; other values are replenishments. */
  requestOrderType?: number;
  requestOrderPurchaseDate?: string;
  requestOrderSendType?: number | string;
  /** The freight and its type, and the fee for creating the order. */
  requestOrderFeeMoney?: number;
  requestOrderFeeFeeType?: string;
  billingFee?: number;
  /** The delivery time of the request batch: "YYYY-MM-DD HH:mm:ss". */
  transferDay?: string;
  requestBatchBookingDelivery?: unknown;
  /** The categories of the request batch, or those of its goods. */
  categoryItems?: string[];
  isCategory?: boolean;
  /** The time of dispatch, and the time at which goods were received. */
  sendDate?: string;
  inDate?: string;
  /** 0 open, 1 payment order created, 2 paid. */
  requestOrderSettlementState?: number;
  /** The number of days to search for goods that were short. */
  requestShortage?: number;
  /** The lines were proposed by the replenishment guide. */
  isUnAuto?: boolean;
  requestBatchId?: number | string;
  requestBatchName?: string;
  orderDepartment?: string;
}

/** Identifies a line. A merged order may hold a product twice; new lines have no number yet. */
type LineName = Pick<RequestOrderLine, 'itemNum' | 'orderDetailNum'>;

/** Returns a function that finds the line. Without a number it finds the first line of the product. */
export const isLine =
  ({ itemNum, orderDetailNum }: LineName) =>
  (line: LineName): boolean =>
    line.itemNum === itemNum && (!orderDetailNum || line.orderDetailNum === orderDetailNum);

const lastNumber = (lines: readonly LineName[]): number =>
  lines.reduce((last, { orderDetailNum = 0 }) => Math.max(last, orderDetailNum), 0);

/** Gives every line its own number. Existing numbers stay, except for duplicates. */
export function numbered(lines: readonly RequestOrderLine[]): RequestOrderLine[] {
  const taken = new Set<number | undefined>([undefined, 0]);
  let last = lastNumber(lines);
  return lines.map((line) => {
    const kept = taken.has(line.orderDetailNum) ? { ...line, orderDetailNum: ++last } : line;
    taken.add(kept.orderDetailNum);
    return kept;
  });
}

const putAll = (_: Cart, { payload }: PayloadAction<Cart>): Cart => ({
  ...payload,
  details: numbered(payload.details),
});

/**
 * Stores a line, or removes it when its count becomes 0. A saved line with the count 0 stays, for example when its
 * remark changes.
 */
function put({ details }: Cart, line: RequestOrderLine): void {
  const at = details.findIndex(isLine(line));
  const orderDetailNum = details[at]?.orderDetailNum ?? lastNumber(details) + 1;
  const isEmpty = !(line.count > 0) && details[at]?.count !== line.count;
  if (at >= 0) details.splice(at, 1, ...(isEmpty ? [] : [{ ...line, orderDetailNum, confirmed: false }]));
  else if (!isEmpty) details.push({ ...line, orderDetailNum, confirmed: false });
}

/** Earlier versions stored each line in a pair with the number of its product. */
type StoredLine = RequestOrderLine | [itemNum: number, line: RequestOrderLine];

/** Policies aren't stored, as they may change before the cart is opened again. */
const conversion: Conversion<Cart> = {
  write: ({ policy: _, ...cart }) => cart,
  read: ({ policy: _, details = [], ...cart }) => ({
    ...cart,
    details: numbered((details as StoredLine[]).map((each) => (Array.isArray(each) ? each[1] : each))),
  }),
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
      reducer(state: Cart, { payload, meta }: NamedAction<RequestOrderLine>) {
        put(state, payload);
        state.orderUuid = meta.uuid;
      },
    },
    removeItem: {
      prepare: withUuid<LineName>,
      reducer(state: Cart, { payload, meta }: NamedAction<LineName>) {
        const at = state.details.findIndex(isLine(payload));
        const left = state.details.filter((_, index) => index !== at);
        if (left.length === state.details.length) return;
        state.details = left;
        state.orderUuid = meta.uuid;
      },
    },
    /** Removes all lines but those of required goods. */
    clear(state: Cart) {
      state.details = state.details.filter(({ boundGood }) => boundGood);
    },
    setGoods: {
      prepare: withUuid<{ items: RequestOrderLine | RequestOrderLine[]; setting: Setting }>,
      reducer(
        state: Cart,
        { payload, meta }: NamedAction<{ items: RequestOrderLine | RequestOrderLine[]; setting: Setting }>,
      ) {
        for (const line of [payload.items].flat()) {
          const held = state.details.find(isLine(line));
          // A changed remark doesn't change the price.
          const isCounted = held?.count === line.count && held.itemUseRate === line.itemUseRate;
          put(state, isCounted ? line : atRequestPolicyPrice(line, state.policy, payload.setting));
        }
        state.orderUuid = meta.uuid;
      },
    },
    filterItems: {
      prepare: withUuid<RequestOrderLine[]>,
      reducer(state: Cart, { payload, meta }: NamedAction<RequestOrderLine[]>) {
        if (!Array.isArray(payload)) return;
        state.details = payload.filter((line) => state.details.some(isLine(line)));
        state.orderUuid = meta.uuid;
      },
    },
    setPolicy(state: Cart, { payload }: PayloadAction<TransferPolicyMap>) {
      state.policy = payload;
    },
  },
  stored: conversion,
  stamped: true,
  work: ({ branchName, details, orderMemo, images }) => ({
    name: $t({ defaultMessage: '要货单' }),
    facts: [[$t({ defaultMessage: '要货门店：' }), branchName]],
    lines: details.length,
    memo: orderMemo,
    pictures: images,
  }),
});
