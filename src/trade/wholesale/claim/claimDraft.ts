import { by, draftLines } from '#/documents/draftLines';
import type { GalleryImage } from '#/services/documents/images';
import type { Attempt } from '#/services/documents/orderFields';
import { getItemPresentInfo } from '#/services/goods/presentInfo';
import { type FieldNames, renamed, same, unnamed } from '#/services/http/renamed';
import { defineSlice, merge } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { categoryOf, type WithGoods } from '#/trade/wholesale/wholesaleOrders';

/** A photo of damaged goods of a line. It is uploaded as soon as it is taken. */
export interface ClaimPhoto extends GalleryImage {
  itemNum?: number;
}

/** A line of an application to return goods. Limits are in base units; without one there is no limit. */
export interface ClaimLine extends WholesaleLine {
  /** The sold quantity, and the free quantity that came with it. */
  itemOriginalQty?: number;
  itemOriginalPresentQty?: number;
  /** The sales price of a base unit. Saved applications don't have it. */
  itemOriginalPrice?: number;
  /** "YYYY-MM-DD HH:mm:ss" */
  innerOrderDetailProductingDate?: string;
  images?: ClaimPhoto[];
  /** The approved quantity in use units and in base units, and the rate between them at that time. */
  innerOrderDetailAuditUseQty?: number;
  innerOrderDetailAuditQty?: number;
  innerOrderDetailAuditUseRate?: number;
  itemPresentAuditUseQty?: number;
  itemApproveMemo?: string;
  /** Whether the client has chosen the line, where the lines of a sale are offered. */
  isTicked?: boolean;
}

interface ClaimHead {
  /** Empty for a new application. */
  innerOrderFid: string;
  branchNum: number;
  clientFid: string;
  clientName?: string;
  /** The sale of the goods, if it is known. */
  wholesaleOrderFid?: string;
  innerOrderType: string;
  /** The name of the reason. */
  innerOrderReason: string;
  /** The code of the reason. */
  innerOrderReasonCode?: string;
  innerOrderMemo: string;
  innerOrderCreator: string;
  innerOrderCreateTime: string;
  /** 1 not submitted, 3 waiting for an answer, 7 approved, 19 rejected. */
  state: { stateCode: number; stateName: string };
  innerOrderApproveMemo?: string;
  innerOrderApproveTime?: string;
  images?: GalleryImage[];
}

/** A client's application to return goods. */
export interface WhsInnerOrder extends ClaimHead {
  whsInnerOrderDetails: ClaimLine[];
  uuid?: string;
  attempt?: Attempt;
}

// Records of the service

interface RefundImage {
  itemNum?: number;
  ossObjectFid: string | number;
  ossObjectUrl?: string;
}

/** A line with the field names of the service, which are also used for the answer. */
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
  /** The quantity of the sale. */
  wholesaleOrderQty?: number;
  /** The storehouse of the chosen lot. */
  storehouseNum?: number;
  itemCostMode?: string;
  branchNum?: number;
}

export interface StoredInnerOrder extends ClaimHead {
  whsInnerOrderDetails?: WhsInnerOrderDetail[];
}

/** The names of the fields that an applicant sends for a line. */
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
/** The names of further fields that the service returns for a line. */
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

/** Returns the line as it is sent. The lot stays empty, as it is chosen with the answer. */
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
  /** The client's order that the application was started from. */
  about?: string;
};

/** Whether nothing of the line is returned. */
export const returnsNothing = ({ itemUseQty, itemPresentQty = 0 }: ClaimLine): boolean =>
  !(itemUseQty > 0 || itemPresentQty > 0);

/** Lines are identified by number, as a sale may have several lots of a product. Offered lines are kept at 0. */
const lines = draftLines<ClaimState, ClaimLine>({
  lines: ({ order }) => order.whsInnerOrderDetails,
  same: by('orderDetailNum'),
  merge: true,
  isEmpty: (line) => line.isTicked === undefined && returnsNothing(line),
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
    lines: order.whsInnerOrderDetails.filter((line) => !returnsNothing(line)).length,
    memo: order.innerOrderMemo,
  }),
});
