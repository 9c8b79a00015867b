import { by, draftLines } from '#/documents/draftLines';
import type { GalleryImage } from '#/services/documents/images';
import type { Attempt } from '#/services/documents/orderFields';
import { getItemPresentInfo } from '#/services/goods/presentInfo';
import { type FieldNames, renamed, same, unnamed } from '#/services/http/renamed';
import { defineSlice, merge } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { categoryOf, type WithGoods } from '#/trade/wholesale/wholesaleOrders';

/** A photo of what is wrong with the goods of a line. It is stored as soon as it is taken. */
export interface ClaimPhoto extends GalleryImage {
  itemNum?: number;
}

/** What a client wants to send back of one line of a sale. Bounds are in base units; without one there is no limit. */
export interface ClaimLine extends WholesaleLine {
  /** What was sold, and given free with it. */
  itemOriginalQty?: number;
  itemOriginalPresentQty?: number;
  /** What a base unit was sold for. A saved application doesn't tell. */
  itemOriginalPrice?: number;
  /** "YYYY-MM-DD HH:mm:ss" */
  innerOrderDetailProductingDate?: string;
  images?: ClaimPhoto[];
  /** Approved, in use units and in base units, and how many of these a use unit held then. */
  innerOrderDetailAuditUseQty?: number;
  innerOrderDetailAuditQty?: number;
  innerOrderDetailAuditUseRate?: number;
  itemPresentAuditUseQty?: number;
  itemApproveMemo?: string;
  /** Where the lines of a sale are offered: whether the client has chosen this one. */
  isTicked?: boolean;
}

interface ClaimHead {
  /** Empty for a new one. */
  innerOrderFid: string;
  branchNum: number;
  clientFid: string;
  clientName?: string;
  /** The sale that the goods come from, if it is known. */
  wholesaleOrderFid?: string;
  innerOrderType: string;
  /** The name of the reason. */
  innerOrderReason: string;
  /** The code of the reason. */
  innerOrderReasonCode?: string;
  innerOrderMemo: string;
  innerOrderCreator: string;
  innerOrderCreateTime: string;
  /** 1 being made, 3 waiting for an answer, 7 approved, 19 rejected. */
  state: { stateCode: number; stateName: string };
  innerOrderApproveMemo?: string;
  innerOrderApproveTime?: string;
  images?: GalleryImage[];
}

/** A client's request to send back goods that it has bought. */
export interface WhsInnerOrder extends ClaimHead {
  whsInnerOrderDetails: ClaimLine[];
  uuid?: string;
  attempt?: Attempt;
}

// On the wire

interface RefundImage {
  itemNum?: number;
  ossObjectFid: string | number;
  ossObjectUrl?: string;
}

/** A line as the service has it, which is also how it is answered. */
export interface WhsInnerOrderDetail extends WithGoods {
  innerOrderDetailNum: number;
  itemNum: number;
  itemPinyin?: string;
  itemBarcode?: string;
  itemBarcodes?: string;
  innerOrderDetailCode: string;
  innerOrderDetailName: string;
  innerOrderDetailSpec?: string;
  innerOrderDetailUseUnit: string;
  innerOrderDetailUseRate: number;
  innerOrderDetailUseQty: number;
  innerOrderDetailUsePrice: number;
  innerOrderDetailUnit: string;
  innerOrderDetailQty: number;
  innerOrderDetailPrice: number;
  innerOrderDetailAssistUnit?: string;
  innerOrderDetailMoney?: number;
  innerOrderDetailMemo?: string;
  innerOrderDetailApproveMemo?: string;
  innerOrderDetailLotNumber?: string;
  innerOrderDetailProductingDate?: string;
  innerOrderDetailPresentUnit?: string;
  innerOrderDetailPresentQty?: number;
  innerOrderDetailPresentUseQty?: number;
  innerOrderDetailAuditUseQty?: number;
  innerOrderDetailAuditQty?: number;
  innerOrderDetailAuditUseRate?: number;
  innerOrderDetailPresentAuditUseQty?: number;
  innerOrderDetailPresentAuditQty?: number;
  innerOrderRefundImages?: RefundImage[];
  /** On the sale. */
  wholesaleOrderQty?: number;
  /** Where the lot that was chosen for it lies. */
  storehouseNum?: number;
  itemCostMode?: string;
  branchNum?: number;
}

export interface StoredInnerOrder extends ClaimHead {
  whsInnerOrderDetails?: WhsInnerOrderDetail[];
}

/** What an applicant sends of a line. */
const SENT: FieldNames = {
  ...same('itemNum', 'innerOrderDetailProductingDate'),
  itemCode: 'innerOrderDetailCode',
  itemName: 'innerOrderDetailName',
  itemSpec: 'innerOrderDetailSpec',
  itemUseQty: 'innerOrderDetailUseQty',
  itemUsePrice: 'innerOrderDetailUsePrice',
  itemUseUnit: 'innerOrderDetailUseUnit',
  itemUseRate: 'innerOrderDetailUseRate',
  itemUnit: 'innerOrderDetailUnit',
  itemQty: 'innerOrderDetailQty',
  itemPrice: 'innerOrderDetailPrice',
  itemAssistUnit: 'innerOrderDetailAssistUnit',
  itemMemo: 'innerOrderDetailMemo',
  itemPresentQty: 'innerOrderDetailPresentQty',
  itemPresentUseQty: 'innerOrderDetailPresentUseQty',
  itemPresentUnit: 'innerOrderDetailPresentUnit',
};
/** What comes back of a line beside what was sent. */
const ANSWERED: FieldNames = {
  ...same('itemPinyin', 'itemBarcode', 'itemBarcodes'),
  ...same('innerOrderDetailAuditUseQty', 'innerOrderDetailAuditQty', 'innerOrderDetailAuditUseRate'),
  orderDetailNum: 'innerOrderDetailNum',
  itemMoney: 'innerOrderDetailMoney',
  itemApproveMemo: 'innerOrderDetailApproveMemo',
  itemPresentAuditUseQty: 'innerOrderDetailPresentAuditUseQty',
  itemOriginalQty: 'wholesaleOrderQty',
};

export const photosIn = (refunded?: RefundImage[]): ClaimPhoto[] | undefined =>
  refunded?.map(({ ossObjectFid: id, itemNum, ossObjectUrl: url = '' }) => ({ id, itemNum, url, deleted: false }));
export const refundImages = (photos?: readonly ClaimPhoto[]): RefundImage[] | undefined =>
  photos?.map(({ id, itemNum }) => ({ itemNum, ossObjectFid: id! }));

export function toClaimLine(stored: WhsInnerOrderDetail): ClaimLine {
  const line = renamed(stored, { ...SENT, ...ANSWERED }) as ClaimLine;
  const images = photosIn(stored.innerOrderRefundImages);
  return {
    ...line,
    ...getItemPresentInfo(line),
    itemMemo: line.itemMemo ?? '',
    itemApproveMemo: line.itemApproveMemo ?? '',
    ...categoryOf(stored),
    ...(images && { images }),
  };
}

/** The answer chooses the lot, not the application. */
export const fromClaimLine = (line: ClaimLine) =>
  ({
    ...unnamed(line, SENT),
    innerOrderDetailLotNumber: '',
    innerOrderRefundImages: refundImages(line.images),
  }) as Omit<WhsInnerOrderDetail, 'innerOrderDetailNum'>;

// The unfinished application

const initialState = {
  order: {
    branchNum: 0,
    clientFid: '',
    innerOrderCreateTime: '',
    innerOrderCreator: '',
    innerOrderFid: '',
    innerOrderMemo: '',
    innerOrderReason: '',
    innerOrderType: '',
    state: { stateCode: 1, stateName: '制单' },
    whsInnerOrderDetails: [],
  } as WhsInnerOrder,
};
export type ClaimState = typeof initialState & {
  /** The client's order that it began with. */
  about?: string;
};

/** Nothing of the line goes back. */
export const isNothing = ({ itemUseQty, itemPresentQty = 0 }: ClaimLine): boolean =>
  !(itemUseQty > 0 || itemPresentQty > 0);

/** A sale may hold a product in several lots, so lines are known by their numbers. Offered ones stay when they are 0. */
const lines = draftLines<ClaimState, ClaimLine>({
  lines: ({ order }) => order.whsInnerOrderDetails,
  same: by('orderDetailNum'),
  merge: true,
  isEmpty: (line) => line.isTicked === undefined && isNothing(line),
  addsEmpty: true,
});

export const claimSlice = defineSlice({
  key: 'wholesaleInner',
  initialState: initialState as ClaimState,
  reducers: {
    setState: merge<ClaimState>,
    setItem: lines.setItem,
    removeItem: lines.removeBy<number>((line, number) => line.orderDetailNum === number),
    clearItems: lines.clearItems,
    clear: () => initialState,
  },
  stored: true,
  stamped: true,
  work: ({ order, about }) => ({
    name: $t({ defaultMessage: '售后申请单' }),
    about: about ?? order.wholesaleOrderFid,
    facts: [[$t({ defaultMessage: '客户：' }), order.clientName]],
    lines: order.whsInnerOrderDetails.filter((line) => !isNothing(line)).length,
    memo: order.innerOrderMemo,
  }),
});
