import type { GalleryImage } from '#/services/documents/images';
import type { GoodsRecord } from '#/services/goods/records';
import { renamed, same } from '#/services/http/renamed';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';
import type { ClientDocument, ListedDocument } from '#/trade/wholesale/clientDocument';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';

/** An order of a client. It is void if the name of its state contains "作废". */
export interface WholesaleOrder extends ClientDocument {
  orderFid: string;
  /** The state of the delivery, such as "部分发货". */
  orderSaleState: string;
  orderTotalMoney?: number;
  /** "YYYY-MM-DD HH:mm:ss" */
  deadline: string;
  /** The delivery window. */
  startTime?: string;
  endTime?: string;
  innerNo?: string;
  /** 1 means that a sale keeps the prices of the order. */
  clientGradePriceType?: number;
  expectDeliverTime?: string;
  clientRequestTimeFoodId?: number | string;
  enableClientRequestTimeFoodId?: boolean;
  wholesaleBookEnablePayConfirm?: boolean;
  wholesaleBookPayer?: string;
  wholesaleBookPayTime?: string;
  wholesaleBookPayMoney?: number;
  wholesaleBookPayType?: string;
  wholesaleBookPostFee?: number;
  wholesaleBookFeeType?: string;
  /** 0 to be settled, 1 collection document made, 2 settled. Only lists return it. */
  wholesaleBookSettlementState?: number;
  images?: GalleryImage[];
  /** The saved order that the cart continues, as it was last read. */
  opened?: ContinuedOrder;
}

/** An order in a list. */
export interface ListedWholesaleOrder
  extends ListedDocument,
    Pick<
      WholesaleOrder,
      | 'orderFid'
      | 'clientFid'
      | 'orderSaleState'
      | 'orderTotalMoney'
      | 'wholesaleBookPostFee'
      | 'wholesaleBookEnablePayConfirm'
      | 'wholesaleBookSettlementState'
    > {
  existOrderMemo?: boolean;
  /** The total of the whole query, which is on every row. */
  wholesaleBookAllMoney?: number;
}

/** The fields of a saved order that both the client and the seller can change. */
export type ContinuedOrder = Pick<WholesaleOrder, 'details' | 'deadline' | 'orderMemo'>;

const HEAD = {
  ...same('branchNum', 'clientFid', 'clientName', 'storehouseNum', 'storehouseName', 'state'),
  orderFid: 'wholesaleBookFid',
  orderAuditor: 'wholesaleBookAuditor',
  orderCreator: 'wholesaleBookCreator',
  orderSeller: 'wholesaleBookSeller',
  orderAuditTime: 'wholesaleBookAuditTime',
  orderCreateTime: 'wholesaleBookCreateTime',
  orderMemo: 'wholesaleBookMemo',
  orderSaleState: 'wholesaleBookSaleState',
  orderTotalMoney: 'wholesaleBookTotalMoney',
  deadline: 'wholesaleBookPurchaseDate',
};
const WHOLE = {
  ...HEAD,
  ...same('employeeNum', 'regionNum', 'clientGradePriceType', 'expectDeliverTime', 'clientRequestTimeFoodId'),
  ...same('enableClientRequestTimeFoodId', 'wholesaleBookEnablePayConfirm', 'wholesaleBookPayer'),
  ...same('wholesaleBookPayTime', 'wholesaleBookPayMoney', 'wholesaleBookPayType'),
  startTime: 'wholesaleBookTransferFrom',
  endTime: 'wholesaleBookTransferTo',
  innerNo: 'wholesaleBookInnerNo',
};
const LISTED = {
  ...HEAD,
  ...same('existOrderMemo', 'wholesaleBookSettlementState', 'wholesaleBookAllMoney', 'wholesaleBookEnablePayConfirm'),
  ...same('wholesaleBookPostFee'),
};
const LINE = {
  ...same('itemNum', 'itemGradeNum', 'itemPinyin', 'itemBarcodes', 'itemBarcode', 'itemCostMode'),
  ...same('bookDetailSaleUseQty', 'bookDetailPolicyPrice', 'wholesaleBookDiscountAmount'),
  orderDetailNum: 'bookDetailNum',
  itemUseQty: 'bookDetailUseQty',
  itemUsePrice: 'bookDetailUsePrice',
  itemUseRate: 'bookDetailUseRate',
  itemUseUnit: 'bookDetailUseUnit',
  itemWholesalePrice: 'bookDetailPrice',
  itemPrice: 'bookDetailPrice',
  itemUnit: 'bookDetailItemUnit',
  itemQty: 'bookDetailQty',
  itemCode: 'bookDetailItemCode',
  itemSpec: 'bookDetailItemSpec',
  itemName: 'bookDetailItemName',
  itemMemo: 'bookDetailMemo',
  itemMoney: 'bookDetailMoney',
  itemSaleQty: 'bookDetailSaleQty',
  itemAssistUnit: 'bookDetailAssistUnit',
  itemInventoryQty: 'bookDetailInventoryQty',
  itemPresentQty: 'bookDetailPresentQty',
  itemPresentUseQty: 'bookDetailPresentUseQty',
  itemPresentUnit: 'bookDetailPresentUnit',
  itemStdPrice: 'bookDetailStdPrice',
  detailOrdinal: 'bookDetailOrdinal',
};

export interface WithGoods {
  posItem?: Pick<GoodsRecord, 'itemCategoryCode'> & { itemStorePlace?: string };
}
export const categoryOf = ({ posItem }: WithGoods) => (posItem ? { itemCategoryCode: posItem.itemCategoryCode } : {});

interface BookReply extends Record<string, unknown> {
  wholesaleBookDetails?: (WithGoods & Record<string, unknown>)[];
  posClientReturnDto?: { fixedFreight?: number; feeType?: string };
  wholesaleBookPostFee?: number;
}

/** Whether the freight is a share of the order's money. */
export const isFreightShare = (feeType: string | undefined, bookCode: string): boolean =>
  feeType === '批发销售单金额比例' && hasFeature('wholesaleFreightRatio', bookCode);

/**
 * Returns the freight of an order. A fixed amount stays as it was charged, even if the client's freight has changed
 * since. A share is worked out again.
 */
function freightTerms({ wholesaleBookPostFee: charged, posClientReturnDto: today }: BookReply) {
  const isShare = !!charged && !!today?.fixedFreight && isFreightShare(today.feeType, getSession().user.bookCode);
  return isShare
    ? { wholesaleBookPostFee: today.fixedFreight, wholesaleBookFeeType: today.feeType }
    : { wholesaleBookPostFee: charged || 0 };
}

export const toWholesaleOrder = (reply: BookReply): WholesaleOrder =>
  ({
    ...renamed(reply, WHOLE),
    details: (reply.wholesaleBookDetails ?? []).map((line) => ({
      ...renamed(line, LINE),
      ...categoryOf(line),
    })),
    ...freightTerms(reply),
  }) as unknown as WholesaleOrder;

export const toListedWholesaleOrder = (reply: object): ListedWholesaleOrder =>
  renamed(reply, LISTED) as unknown as ListedWholesaleOrder;

/** A sale to a client. Its state is 3 when audited and 5 when void. */
export interface WholesaleSaleOrder extends ClientDocument {
  orderFid: string;
  /** The order that the sale was made from, if any. */
  wholesaleBookFid: string;
  innerNo?: string;
  paymentType?: string;
  payMoney?: number;
  payDiscount?: number;
  /** The client's payment for the order that the sale was made from, which isn't paid again. */
  bookedPayMoney?: number;
  images?: GalleryImage[];
  /** Whether the client has applied to return some of the goods. */
  generatedInnerOrder?: boolean;
}

/** A sale in a list. */
export interface ListedSaleOrder extends ListedDocument {
  orderFid: string;
  orderMemo?: string;
  orderTotalMoney?: number;
  /** 2 partly settled, 3 settled. */
  settlementType?: number;
  /** The total of the whole query, which is on every row. */
  allMoney?: number;
}

interface SaleReply extends Record<string, unknown> {
  wholesaleOrderFid: string;
  wholesaleOrderTotalMoney?: number;
  details?: (WithGoods & WholesaleLine)[];
}

/** Returns the audit time and the memo under the names that receipts use for all documents. */
const receiptNames = (reply: Record<string, unknown>) => ({
  orderAuditTime: reply.orderAuditTime ?? reply.wholesaleOrderAuditTime,
  orderMemo: reply.orderMemo ?? reply.wholesaleOrderMemo,
});

export const toSaleOrder = (reply: SaleReply): WholesaleSaleOrder =>
  ({
    ...reply,
    ...receiptNames(reply),
    orderFid: reply.wholesaleOrderFid,
    details: (reply.details ?? []).map(({ posItem, ...line }) => ({
      ...line,
      preItemUseRate: line.preItemUseRate ?? line.itemUseRate,
      ...categoryOf({ posItem }),
      ...(posItem && { itemStorePlace: posItem.itemStorePlace }),
    })),
  }) as unknown as WholesaleSaleOrder;

export const toListedSaleOrder = (reply: SaleReply): ListedSaleOrder =>
  ({
    ...reply,
    orderTotalMoney: reply.wholesaleOrderTotalMoney,
    orderFid: reply.wholesaleOrderFid,
  }) as unknown as ListedSaleOrder;
