import type { GalleryImage } from '#/services/commonService/images';
import type { Attempt } from '#/services/goods/orderFields';
import type { GoodsRecord } from '#/services/goods/records';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';

interface OrderState {
  stateCode: number;
  stateName: string;
}

/** What a client has ordered. In lists it has no lines. */
export interface WholesaleOrder {
  orderFid: string;
  branchNum: number;
  clientFid: string;
  clientName: string;
  storehouseNum: number;
  storehouseName: string;
  /** 1 is pending; a name with "作废" in it is void. */
  state: OrderState;
  orderCreator: string;
  orderCreateTime: string;
  orderAuditor: string;
  orderAuditTime: string;
  orderSeller: string;
  orderMemo: string;
  /** How far it is delivered, such as "部分发货". */
  orderSaleState: string;
  orderTotalMoney?: number;
  /** "YYYY-MM-DD HH:mm:ss" */
  deadline: string;
  /** The delivery window. */
  startTime?: string;
  endTime?: string;
  innerNo?: string;
  employeeNum?: number;
  regionNum?: number;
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
  uuid?: string;
  attempt?: Attempt;
  details: WholesaleLine[];
}

type Reply = Record<string, never>;

/** A record under new names: ours to the reply's. */
const renamed = (reply: Reply, names: Record<string, string>): object =>
  Object.fromEntries(Object.entries(names).map(([own, theirs]) => [own, reply[theirs]]));
const same = (...fields: string[]): Record<string, string> => Object.fromEntries(fields.map((field) => [field, field]));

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
  ...same('wholesaleBookPostFee', 'wholesaleBookAllCount'),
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

interface WithGoods {
  posItem?: Pick<GoodsRecord, 'itemCategoryCode'> & { itemStorePlace?: string };
}
const categoryOf = ({ posItem }: WithGoods) => (posItem ? { itemCategoryCode: posItem.itemCategoryCode } : {});

interface BookReply extends Record<string, unknown> {
  wholesaleBookDetails?: (WithGoods & Record<string, unknown>)[];
  posClientReturnDto?: { fixedFreight?: number; feeType?: string };
  wholesaleBookPostFee?: number;
}

export const toWholesaleOrder = (reply: BookReply): WholesaleOrder =>
  ({
    ...renamed(reply as Reply, WHOLE),
    details: (reply.wholesaleBookDetails ?? []).map((line) => ({
      ...renamed(line as Reply, LINE),
      ...categoryOf(line),
    })),
    wholesaleBookPostFee: reply.posClientReturnDto?.fixedFreight || reply.wholesaleBookPostFee,
    wholesaleBookFeeType: reply.posClientReturnDto?.feeType,
  }) as unknown as WholesaleOrder;

export const toListedWholesaleOrder = (reply: object): WholesaleOrder =>
  ({ ...renamed(reply as Reply, LISTED), details: [] }) as unknown as WholesaleOrder;

/** What was sold to a client. */
export interface WholesaleSaleOrder {
  orderFid: string;
  /** The order that it was made from, if any. */
  wholesaleBookFid: string;
  branchNum: number;
  clientFid: string;
  clientName: string;
  regionNum?: number;
  storehouseNum: number;
  storehouseName: string;
  orderCreator: string;
  orderCreateTime: string;
  orderSeller: string;
  /** The salesman's, where he was chosen here. */
  employeeNum?: number;
  orderAuditor: string;
  orderAuditTime: string;
  orderMemo: string;
  innerNo?: string;
  paymentType?: string;
  payMoney?: number;
  payDiscount?: number;
  images?: GalleryImage[];
  /** 1 pending, 3 audited, 5 void. */
  state: OrderState;
  /** 2 partly settled, 3 settled. */
  settlementType?: number;
  orderTotalMoney?: number;
  /** In lists: the money of the whole query. */
  allMoney?: number;
  uuid?: string;
  attempt?: Attempt;
  details: WholesaleLine[];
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
    details: (reply.details ?? []).map((line) => ({
      ...line,
      preItemUseRate: line.preItemUseRate ?? line.itemUseRate,
      ...categoryOf(line),
      ...(line.posItem && { itemStorePlace: line.posItem.itemStorePlace }),
    })),
  }) as unknown as WholesaleSaleOrder;

export const toListedSaleOrder = (reply: SaleReply): WholesaleSaleOrder =>
  ({
    ...reply,
    orderTotalMoney: reply.wholesaleOrderTotalMoney,
    orderFid: reply.wholesaleOrderFid,
  }) as unknown as WholesaleSaleOrder;

/** A line of an after-sales application. */
export interface InnerOrderLine extends WholesaleLine {
  itemWholesaleLimitQty?: number;
  /** On the sale that it comes from. */
  wholesaleOrderQty?: number;
  /** Approved, in use units. */
  innerOrderDetailAuditUseQty?: number;
  innerOrderDetailProductingDate?: string;
  innerOrderDetailLotNumber?: string;
  itemApproveMemo?: string;
  itemPresentAuditQty?: number;
  itemPresentAuditUseQty?: number;
  images?: (GalleryImage & { itemNum?: number })[];
}

const INNER_LINE = {
  ...same('itemPinyin', 'itemBarcode', 'itemBarcodes', 'itemNum', 'wholesaleOrderQty'),
  ...same('innerOrderDetailAuditUseQty', 'innerOrderDetailProductingDate'),
  itemMoney: 'innerOrderDetailMoney',
  orderDetailNum: 'innerOrderDetailNum',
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
  itemPresentQty: 'innerOrderDetailPresentQty',
  itemPresentUseQty: 'innerOrderDetailPresentUseQty',
  itemPresentUnit: 'innerOrderDetailPresentUnit',
  itemPresentAuditQty: 'innerOrderDetailPresentAuditQty',
  itemPresentAuditUseQty: 'innerOrderDetailPresentAuditUseQty',
};

interface InnerLineReply extends WithGoods, Record<string, unknown> {
  innerOrderDetailMemo?: string;
  innerOrderDetailApproveMemo?: string;
  innerOrderRefundImages?: { ossObjectFid: string; itemNum?: number; ossObjectUrl: string }[];
}
interface InnerReply extends Record<string, unknown> {
  innerOrderFid: string;
  whsInnerOrderDetails?: InnerLineReply[];
}

export const toInnerOrder = <Order>(reply: InnerReply): Order =>
  ({
    ...reply,
    orderFid: reply.innerOrderFid,
    whsInnerOrderDetails: (reply.whsInnerOrderDetails ?? []).map((line) => ({
      ...renamed(line as Reply, INNER_LINE),
      itemWholesaleLimitQty: 0,
      itemWholesalePrice: 0,
      innerOrderDetailLotNumber: '',
      itemCostMode: '',
      itemMemo: line.innerOrderDetailMemo ?? '',
      itemApproveMemo: line.innerOrderDetailApproveMemo ?? '',
      ...categoryOf(line),
      ...(line.innerOrderRefundImages && {
        images: line.innerOrderRefundImages.map(({ ossObjectFid, itemNum, ossObjectUrl }) => ({
          id: ossObjectFid,
          itemNum,
          url: ossObjectUrl,
          deleted: false,
        })),
      }),
    })),
  }) as Order;

export const toListedInnerOrder = <Order>(reply: Record<string, unknown>): Order =>
  ({
    ...reply,
    orderFid: reply.innerOrderFid,
    orderTotalMoney: reply.innerOrderTotalMoney,
    orderCreateTime: reply.innerOrderCreateTime,
  }) as Order;
