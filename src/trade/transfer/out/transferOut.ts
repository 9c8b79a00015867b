import { by, draftLines } from '#/documents/draftLines';
import type { GalleryImage } from '#/services/documents/images';
import { newOrder, type OrderHead } from '#/services/documents/orderFields';
import type { OrderLine } from '#/services/goods/records';
import { defineSlice, merge } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import { noPlaces } from '#/trade/transfer/noPlaces';

/** The unit of new lines: the transfer unit or the base unit. */
export type UnitType = 'transfer' | 'itemUnit';

export interface TransferOutLine extends OrderLine {
  /** The quantity received so far, in base units. */
  outOrderDetailInQty?: number;
  /** The quantity reviewed so far, in the use unit. */
  checkUseQty?: number;
  otherFee?: number;
  /** The deposit for the basket of one use unit. Set by the choice of a lot. */
  packPrice?: number;
  /** The line was scanned without a price, which is read later. */
  awaitsPrice?: boolean;
  orderDetailBatchId?: number;
  /** The line's ninth extension field, which holds a second code. */
  itemExtend9?: string;
  itemProductDate?: string;
  /** The baskets of the goods: their name, number, price and money. */
  container?: string;
  containerQty?: number;
  containerPrice?: number;
  containerMoney?: number;
}

/** Goods sent from one branch to another. */
export interface TransferOutOrder extends OrderHead {
  outBranchNum: number;
  outBranchName: string;
  /** The storehouse of the sending branch. */
  storehouseNum: number;
  storehouseName: string;
  unitType: UnitType;
  /** "直销" for direct sales. */
  orderSource?: string;
  orderTotalMoney?: number;
  /** The receipt state, such as "待处理" or "部分调入". */
  outOrderInState?: string;
  /** `repealFlag` marks an order reversed by a red order, `antiFlag` the red order. */
  repealFlag?: boolean;
  antiFlag?: boolean;
  images: GalleryImage[];
  details: TransferOutLine[];
}

export const emptyTransferOut: TransferOutOrder = {
  ...newOrder,
  ...noPlaces,
  unitType: 'transfer',
  images: [],
  details: [],
};

const initialState = { order: emptyTransferOut };
export type TransferOutState = typeof initialState;
type State = TransferOutState;

const rules = draftLines<State, TransferOutLine>({
  lines: ({ order }) => order.details,
  same: by('orderDetailNum'),
  merge: true,
});

export const transferOutSlice = defineSlice({
  key: 'transferOut',
  name: 'transfer-out',
  initialState,
  reducers: {
    setState: merge<State>,
    setItem: rules.setItem,
    removeItem: rules.removeBy<{ orderDetailNum?: number }>(
      (line, { orderDetailNum }) => line.orderDetailNum === orderDetailNum,
    ),
    clearItems: rules.clearItems,
    clear: () => initialState,
  },
  stored: true,
  stamped: true,
  work: ({ order }) => ({
    name: $t({ defaultMessage: '调出单' }),
    facts: [[$t({ defaultMessage: '调入门店：' }), order.branchName]],
    lines: order.details.length,
    memo: order.orderMemo,
    pictures: order.images,
  }),
});

/** A transfer-out order that the storehouse checks before the goods leave. */
export interface StorehouseReview {
  order: TransferOutOrder;
  /** The review holds unsaved counts. */
  storage: boolean;
  /** The lines as they were read. Counts that differ from them were made on this device. */
  opened?: TransferOutLine[];
}
const underReview: StorehouseReview = { order: emptyTransferOut, storage: false };

export const storehouseReviewSlice = defineSlice({
  key: 'storehouseReview',
  initialState: underReview,
  reducers: { setState: merge<StorehouseReview>, clear: () => underReview },
  stored: true,
  stamped: true,
  work: ({ order, storage }) => ({
    name: $t({ defaultMessage: '调出单复核' }),
    about: order.orderFid,
    lines: storage ? order.details.length : 0,
  }),
});
