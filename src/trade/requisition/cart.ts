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
  /** The shop that orders, and the centre that supplies it. */
  branchNum: 0,
  outBranchNum: 0,
  details: [] as RequestOrderLine[],
  images: [] as GalleryImage[],
};

/** A requisition that a shop is putting together. */
export interface Cart extends Omit<typeof noCart, 'images'> {
  images?: GalleryImage[];
  /** All states of a saved order so far, joined by "|". */
  orderStateName?: string;
  orderUuid?: string;
  attempt?: Attempt;
  /** The new order that was to take its place, and how far that has come. */
  copyFid?: string;
  copyAttempt?: Attempt;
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

/** What tells a line from the others. A merged order may name a product twice; a new line has no number yet. */
type LineName = Pick<RequestOrderLine, 'itemNum' | 'orderDetailNum'>;

/** Finds a line among others. Without a number it is the first one of its product. */
export const isLine =
  ({ itemNum, orderDetailNum }: LineName) =>
  (line: LineName): boolean =>
    line.itemNum === itemNum && (!orderDetailNum || line.orderDetailNum === orderDetailNum);

const lastNumber = (lines: readonly LineName[]): number =>
  lines.reduce((last, { orderDetailNum = 0 }) => Math.max(last, orderDetailNum), 0);

/** Gives every line a number of its own. Those that have one keep it. */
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

/** A line whose count becomes 0 is removed. One that an order holds at 0 stays, such as with a new remark. */
function put({ details }: Cart, line: RequestOrderLine): void {
  const at = details.findIndex(isLine(line));
  const orderDetailNum = details[at]?.orderDetailNum ?? lastNumber(details) + 1;
  const isEmpty = !(line.count > 0) && details[at]?.count !== line.count;
  if (at >= 0) details.splice(at, 1, ...(isEmpty ? [] : [{ ...line, orderDetailNum, confirmed: false }]));
  else if (!isEmpty) details.push({ ...line, orderDetailNum, confirmed: false });
}

/** Before lines had numbers, each was stored behind the number of its product. */
type StoredLine = RequestOrderLine | [itemNum: number, line: RequestOrderLine];

/** Policies change while a cart lies on the device, so they are read anew. */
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
    /** Goods that must be ordered stay. */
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
          // A remark leaves the price as it is.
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
