import { by, draftLines } from '#/documents/draftLines';
import type { GalleryImage } from '#/services/documents/images';
import { newOrder, type OrderHead } from '#/services/documents/orderFields';
import type { OrderLine } from '#/services/goods/records';
import { defineSlice, merge } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import { noPlaces } from '#/trade/transfer/noPlaces';

/** The unit that new lines are counted in: the transfer unit or the base unit. */
export type UnitType = 'transfer' | 'itemUnit';

export interface TransferOutLine extends OrderLine {
  /** Received on the line so far, in base units. */
  outOrderDetailInQty?: number;
  /** Reviewed so far, in the use unit. */
  checkUseQty?: number;
  otherFee?: number;
  /** The deposit for the basket of one use unit, once a lot was chosen. */
  packPrice?: number;
  /** Scanned without its price, which is asked for later. */
  awaitsPrice?: boolean;
  orderDetailBatchId?: number;
  /** The line's ninth extension field, which holds a second code. */
  itemExtend9?: string;
  itemProductDate?: string;
  /** Baskets that the goods travel in: their name, number, price and money. */
  container?: string;
  containerQty?: number;
  containerPrice?: number;
  containerMoney?: number;
}

/** Goods sent from one branch to another. */
export interface TransferOutOrder extends OrderHead {
  outBranchNum: number;
  outBranchName: string;
  /** Of the branch that sends. */
  storehouseNum: number;
  storehouseName: string;
  unitType: UnitType;
  /** "直销" for goods that are sold directly. */
  orderSource?: string;
  orderTotalMoney?: number;
  /** How far the goods have arrived, such as "待处理" or "部分调入". */
  outOrderInState?: string;
  /** Reversed by a red order, and that red order. */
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
  /** There are counts that were not saved. */
  storage: boolean;
  /** The lines as they were read: counts that differ from theirs were made here. */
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
    name: $t({ defaultMessage: '调出单{number}的复核' }, { number: order.orderFid }),
    lines: storage ? order.details.length : 0,
  }),
});
