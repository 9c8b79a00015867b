import type { PayloadAction } from '@reduxjs/toolkit';
import { draftLines } from '#/documents/draftLines';
import { isChanged } from '#/services/documents/changes';
import { keyWithUnit } from '#/services/documents/lineKey';
import type { Attempt } from '#/services/documents/orderFields';
import { defineSlice, mapsAsPairs } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import type { ReceivedLine, ReceivedOrder } from '#/trade/transfer/in/receivedLine';
import { receivedTogether } from '#/trade/transfer/in/severalOrders';
import { mergeForReview } from '#/trade/transfer/review/mergeForReview';

const sameLine = (line: ReceivedLine, other: ReceivedLine): boolean => keyWithUnit(line) === keyWithUnit(other);
const byNumber = (orders: ReceivedOrder[]) => new Map(orders.map((order) => [order.orderFid, order]));

/** Transfer orders that are received together. */
export interface TransferReceiving {
  /** The sending branch of the last order. */
  outBranchNum: number;
  outBranchName: string;
  orderCreateTime: string;
  items: ReceivedLine[];
  orders: Map<string, ReceivedOrder>;
  /** The numbers of `orders` again. The note of a save is stored as JSON, which has no maps. */
  orderFids: string[];
  attempt?: Attempt;
}
const receiving: TransferReceiving = {
  outBranchNum: 0,
  outBranchName: '',
  orderCreateTime: '',
  items: [],
  orders: new Map(),
  orderFids: [],
};

const asPairs = mapsAsPairs<TransferReceiving>('orders');
const received = draftLines<TransferReceiving, ReceivedLine>({ lines: ({ items }) => items, same: sameLine });

export const transferConfirmSlice = defineSlice({
  key: 'transferConfirm',
  name: 'transfer-confirm',
  initialState: receiving,
  reducers: {
    setState(_, { payload }: PayloadAction<ReceivedOrder[]>): TransferReceiving {
      const { outBranchNum = 0, outBranchName = '', orderCreateTime = '' } = payload.at(-1) ?? {};
      return {
        outBranchNum,
        outBranchName,
        orderCreateTime,
        orders: byNumber(payload),
        orderFids: payload.map(({ orderFid }) => orderFid),
        items: [...receivedTogether(payload).values()],
      };
    },
    setItem(state: TransferReceiving, { payload }: PayloadAction<ReceivedLine>) {
      if (state.items.some((line) => sameLine(line, payload))) received.put(state, payload);
    },
    setItems: received.setItems,
    clear: () => receiving,
  },
  stored: {
    ...asPairs,
    read(stored) {
      const state = asPairs.read(stored);
      // Earlier versions stored the numbers in the map only.
      return { orderFids: [...(state.orders?.keys() ?? [])], ...state };
    },
  },
  stamped: true,
  work({ outBranchName, orderFids, items, orders }) {
    const begun = receivedTogether(orders.values());
    return {
      name: $t({ defaultMessage: '调拨收货' }),
      // A receipt of several orders shows no numbers, as the list could be long.
      about: orderFids.length > 1 ? undefined : orderFids[0],
      facts: [[$t({ defaultMessage: '调出门店：' }), outBranchName]],
      lines: items.filter((line) => isChanged(begun.get(keyWithUnit(line)), line)).length,
    };
  },
});

/** Transfer-in orders that are reviewed by scanning. */
export interface Review {
  items: ReceivedLine[];
  orders: Map<string, ReceivedOrder>;
  /** The review holds unsaved counts. */
  storage: boolean;
  /** The number of this user's share in a review by several people, or an empty text for a new share. */
  multiReviewOrderFid?: string;
  attempt?: Attempt;
}
const noReview: Review = { items: [], orders: new Map(), storage: false };

/** Returns the line whose lot or unit was changed: the only line of the goods, or the one with the same number. */
function changedLine(items: ReceivedLine[], changed: ReceivedLine): ReceivedLine | undefined {
  const ofGoods = items.filter(({ itemNum }) => itemNum === changed.itemNum);
  const meant =
    ofGoods.length > 1 ? ofGoods.filter(({ orderDetailNum }) => orderDetailNum === changed.orderDetailNum) : ofGoods;
  return meant.length === 1 ? meant[0] : undefined;
}

const reviewed = draftLines<Review, ReceivedLine>({ lines: ({ items }) => items, same: sameLine, merge: true });

export const branchReviewSlice = defineSlice({
  key: 'branchReview',
  initialState: noReview,
  reducers: {
    setState(
      _,
      { payload }: PayloadAction<Pick<Review, 'multiReviewOrderFid'> & { orders: ReceivedOrder[]; storage?: boolean }>,
    ): Review {
      const withMaximum = payload.orders.map((order) => ({
        ...order,
        details: order.details.map((line) => ({ ...line, maxItemUseQty: line.itemUseQty })),
      }));
      return {
        orders: byNumber(withMaximum),
        items: mergeForReview(payload.orders),
        storage: Boolean(payload.storage),
        multiReviewOrderFid: payload.multiReviewOrderFid,
      };
    },
    setItem(state: Review, { payload }: PayloadAction<ReceivedLine>) {
      const isKnown = state.items.some((line) => sameLine(line, payload));
      const changed = isKnown ? undefined : changedLine(state.items, payload);
      if (changed) Object.assign(changed, payload);
      else reviewed.put(state, payload);
      state.storage = true;
    },
    setItems(state: Review, action: PayloadAction<ReceivedLine[]>) {
      reviewed.setItems(state, action);
      state.storage = true;
    },
    clear: () => noReview,
  },
  stored: mapsAsPairs<Review>('orders'),
  stamped: true,
  work: ({ items, orders, storage, multiReviewOrderFid }) => ({
    name: $t({ defaultMessage: '调入单复核' }),
    about: multiReviewOrderFid ?? (orders.size > 1 ? undefined : [...orders.keys()][0]),
    lines: storage ? items.length : 0,
  }),
});
