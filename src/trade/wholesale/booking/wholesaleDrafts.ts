import type { PayloadAction } from '@reduxjs/toolkit';
import { by, draftLines } from '#/documents/draftLines';
import { defineSlice, merge } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import { noDocument } from '#/trade/wholesale/clientDocument';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';

type WithDetails = { order: { details: WholesaleLine[] }; scanedItem?: WholesaleLine };
const detailsOf = ({ order }: WithDetails) => order.details;
const byNumber = (line: WholesaleLine, orderDetailNum: number): boolean => line.orderDetailNum === orderDetailNum;
const hasQuantity = ({ itemUseQty, itemPresentUseQty }: WholesaleLine): boolean => !!itemUseQty || !!itemPresentUseQty;

/** Updates the last scanned line if it is the changed one. */
function followScan(state: WithDetails, line: WholesaleLine): void {
  if (state.scanedItem?.orderDetailNum === line.orderDetailNum) state.scanedItem = line;
}
function forgetScan(state: WithDetails, gone: WholesaleLine | undefined): void {
  if (gone && state.scanedItem?.orderDetailNum === gone.orderDetailNum) state.scanedItem = undefined;
}

// An order for a client, entered by staff or by the client, whose cart it is

export interface BookingState {
  /** The quantities in the saved order by product, in base units. */
  wholesaleQty: Record<string, number>;
  order: WholesaleOrder;
  scanedItem?: WholesaleLine;
  /** The freight of one order, and how it is charged. Undefined until a client's cart has read it. */
  fixedFreight: number | undefined;
  feeType: string;
}
const noOrder: BookingState = {
  wholesaleQty: {},
  order: { ...noDocument, orderFid: '', deadline: '', orderSaleState: '' },
  fixedFreight: undefined,
  feeType: '',
};

const ordered = draftLines<BookingState, WholesaleLine>({
  lines: detailsOf,
  same: by('orderDetailNum'),
  merge: true,
});
const orderedByGrade = draftLines<BookingState, WholesaleLine>({
  lines: detailsOf,
  same: by('orderDetailNum', 'itemGradeNum'),
  isEmpty: (line) => !hasQuantity(line),
});

export const bookingSlice = defineSlice({
  key: 'wholesale',
  initialState: noOrder,
  reducers: {
    setState: merge<BookingState>,
    setOrder(state: BookingState, { payload }: PayloadAction<Partial<WholesaleOrder>>) {
      Object.assign(state.order, payload);
    },
    setItem(state: BookingState, { payload }: PayloadAction<WholesaleLine>) {
      ordered.put(state, payload);
      followScan(state, payload);
    },
    setGoods(state: BookingState, { payload }: PayloadAction<WholesaleLine | WholesaleLine[]>) {
      for (const line of [payload].flat()) orderedByGrade.put(state, line);
    },
    removeItem: (state: BookingState, { payload }: PayloadAction<number>) =>
      forgetScan(
        state,
        ordered.take(state, (line) => byNumber(line, payload)),
      ),
    clearItems(state: BookingState) {
      ordered.clearItems(state);
      state.scanedItem = undefined;
    },
    clear: () => noOrder,
  },
  stored: true,
  stamped: true,
  work: ({ order }) => ({
    name: $t({ defaultMessage: '批发订单' }),
    facts: [[$t({ defaultMessage: '客户：' }), order.clientName]],
    lines: order.details.length,
    memo: order.orderMemo,
  }),
});

// New wholesale prices

interface WholesalePriceLine {
  itemNum: number;
  itemWholesalePrice?: number;
  itemLevel2Wholesale?: number;
  itemLevel3Wholesale?: number;
  itemLevel4Wholesale?: number;
  [field: string]: unknown;
}
const noPrices = {
  order: {
    orderFid: '',
    branchNum: 0,
    branchName: '',
    orderState: 1,
    orderStateName: '制单',
    creator: '',
    orderAuditor: '',
    createTime: '',
    auditTime: '',
    effectiveDate: '',
    scopeType: '商品档案',
    details: [] as WholesalePriceLine[],
    priceAdjustAppliedBranches: [] as object[],
    priceAdjustAppliedClients: [] as object[],
    priceAdjustAppliedClientGrades: [] as object[],
  },
};
type PriceDraft = typeof noPrices;

const repriced = draftLines<PriceDraft, WholesalePriceLine>({
  lines: ({ order }) => order.details,
  same: by('itemNum'),
  merge: true,
});

export const wholesalePriceSlice = defineSlice({
  key: 'wholesalePrice',
  initialState: noPrices,
  reducers: {
    setState: merge<PriceDraft>,
    setOrder(state: PriceDraft, { payload }: PayloadAction<Partial<PriceDraft['order']>>) {
      Object.assign(state.order, payload);
    },
    setItem: repriced.setItem,
    removeItem: repriced.removeBy<Pick<WholesalePriceLine, 'itemNum'>>((line, { itemNum }) => line.itemNum === itemNum),
    clearItems: repriced.clearItems,
    clear: () => noPrices,
  },
});
