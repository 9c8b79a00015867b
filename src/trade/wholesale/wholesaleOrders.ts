import type { GalleryImage } from '#/services/documents/images';
import type { GoodsRecord } from '#/services/goods/records';
import { renamed, same } from '#/services/http/renamed';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';
import type { ClientDocument } from '#/trade/wholesale/clientDocument';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';

/** What a client has ordered. A state with "作废" in its name is void. */
export interface WholesaleOrder extends ClientDocument {
  orderFid: string;
  /** How far it is delivered, such as "部分发货". */
  orderSaleState: string;
  orderTotalMoney?: number;
  /** "YYYY-MM-DD HH:mm:ss" */
  deadline: string;
  /** The delivery window. */
  startTime?: string;
  endTime?: string;
  innerNo?: string;
  /** With 1 a sale keeps the order's prices. */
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
  existOrderMemo?: boolean;
  /** 0 to be settled, 1 collection document made, 2 settled. */
  wholesaleBookSettlementState?: number;
  wholesaleBookAllMoney?: number;
  wholesaleBookAllCount?: number;
  images?: GalleryImage[];
  /** Of the saved order that the cart continues, as it was read last. */
  opened?: ContinuedOrder;
}

/** What a client and the seller may both change in a saved order. */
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
  ...same('wholesaleBookPostFee', 'wholesaleBookAllCount', 'wholesaleBookPayMoney', 'wholesaleBookPayType'),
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

/** Freight that is a share of the money, where the account set has it so. */
export const isFreightShare = (feeType: string | undefined, bookCode: string): boolean =>
  feeType === '批发销售单金额比例' && hasFeature('wholesaleFreightRatio', bookCode);

/** An order keeps what it was charged, however its client is charged today. A share goes on with the money. */
function freightIn({ wholesaleBookPostFee: charged, posClientReturnDto: today }: BookReply) {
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
    ...freightIn(reply),
  }) as unknown as WholesaleOrder;

export const toListedWholesaleOrder = (reply: object): WholesaleOrder =>
  ({ ...renamed(reply, LISTED), details: [] }) as unknown as WholesaleOrder;

/** What was sold to a client. Of its states 3 is audited and 5 void. */
export interface WholesaleSaleOrder extends ClientDocument {
  orderFid: string;
  /** The order that it was made from, if any. */
  wholesaleBookFid: string;
  innerNo?: string;
  paymentType?: string;
  payMoney?: number;
  payDiscount?: number;
  /** What the client has paid with the order that the sale is made from. It isn't paid again. */
  bookedPayMoney?: number;
  images?: GalleryImage[];
  /** 2 partly settled, 3 settled. */
  settlementType?: number;
  /** The client has applied to send some of it back. */
  generatedInnerOrder?: boolean;
  orderTotalMoney?: number;
  /** In lists: the money of the whole query. */
  allMoney?: number;
}

interface SaleReply extends Record<string, unknown> {
  wholesaleOrderFid: string;
  wholesaleOrderTotalMoney?: number;
  details?: (WithGoods & WholesaleLine)[];
}

/** Receipts ask for the audit time and the memo under the names of every document; the reply may have its own. */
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

export const toListedSaleOrder = (reply: SaleReply): WholesaleSaleOrder =>
  ({
    ...reply,
    orderTotalMoney: reply.wholesaleOrderTotalMoney,
    orderFid: reply.wholesaleOrderFid,
  }) as unknown as WholesaleSaleOrder;
