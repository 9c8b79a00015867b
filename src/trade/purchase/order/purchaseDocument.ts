import { auditTag } from '#/documents/auditTag';
import type { StateTag } from '#/documents/DocumentRow';
import { documentHandle } from '#/documents/documentHandle';
import type { DocumentStore } from '#/documents/documentStore';
import { linesOfGoods } from '#/documents/matchingLine';
import { endOfToday } from '#/services/dates/duration';
import type { GalleryImage } from '#/services/documents/images';
import { useMay } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  emptyPurchase,
  type PurchaseOrder,
  type PurchaseOrderLine,
  type PurchaseState,
  purchaseOrderSlice,
  type Supplied,
} from '#/trade/purchase/order/purchaseOrder';
import { getPurchaseOrderDeadline, PURCHASE_MAKING, PURCHASE_VOIDED } from '#/trade/purchase/order/purchaseService';
import type { PurchaseGoods } from '#/trade/purchase/purchaseLines';

const { setState, setItem, removeItem } = purchaseOrderSlice.actions;

/** A purchase order that the user works on: the unfinished one or a saved one. */
export type Purchase = DocumentStore<PurchaseState>;

export const {
  useDocument: usePurchase,
  useOrder: usePurchaseOrder,
  changeOrder: changePurchase,
  saveLine: savePurchaseLine,
  removeLine: removePurchaseLine,
} = documentHandle(purchaseOrderSlice, { set: setItem, remove: removeItem });
export const changePictures = (purchase: Purchase, images: GalleryImage[]): void =>
  purchase.dispatch(setState({ images }));

/** Returns the line of the goods. Each grade has its own line. */
export const purchaseLineOf = (
  { details }: PurchaseOrder,
  goods: Pick<PurchaseGoods, 'itemNum' | 'itemGradeNum'>,
): PurchaseOrderLine | undefined => linesOfGoods(details, goods)[0];

/** Returns the state of a saved order. */
export const purchaseState = ({ orderState }: Pick<PurchaseOrder, 'orderState'>): StateTag =>
  orderState === PURCHASE_VOIDED
    ? { type: 'disabled', text: $t({ defaultMessage: '已作废' }) }
    : auditTag(orderState === PURCHASE_MAKING);

export const PURCHASE_PRICE = '采购单价查看';
export const PURCHASE_MAKE = '采购订单制单';
export const PURCHASE_AUDIT = '采购订单审核';

/** Only orders without an audit can be changed. */
export const useIsPurchaseEditable = ({ orderState }: PurchaseOrder): boolean =>
  useMay(PURCHASE_MAKE) && orderState === PURCHASE_MAKING;

type Header = Pick<PurchaseOrder, 'branchNum' | 'branchName' | keyof Supplied> & Partial<PurchaseOrder>;

/** Returns the deadline of an order that is made now: that of the supplier, or else midnight. */
export const proposeDeadline = async ({ supplierNum }: Pick<PurchaseOrder, 'supplierNum'>): Promise<string> =>
  (await getPurchaseOrderDeadline({ supplierNum })) || endOfToday();

/** Returns a new order with the header. */
export async function newPurchase(header: Header): Promise<PurchaseState> {
  const purchaseOrderDeadline = await proposeDeadline(header);
  const order = {
    ...emptyPurchase,
    orderCreator: getSession().user.userName,
    storehouseBranchNum: header.branchNum,
    storehouseBranchName: header.branchName,
    purchaseOrderDeadline,
    ...header,
  };
  return { order, images: [] };
}

const NOTHING_RECEIVED = {
  recievedAmount: 0,
  itemPresentAmount: 0,
  itemBranchReceivedUseQty: undefined,
  itemBranchReceivedQty: undefined,
  checkFlag: undefined,
} satisfies Partial<PurchaseOrderLine>;

/** Returns a new order for the goods of another one. */
export const copyOfPurchase = ({ details, ...order }: PurchaseOrder): Promise<PurchaseState> =>
  newPurchase({
    branchNum: order.branchNum,
    branchName: order.branchName,
    storehouseNum: order.storehouseNum,
    storehouseName: order.storehouseName,
    supplierNum: order.supplierNum,
    supplierName: order.supplierName,
    supplierAgreementNo: order.supplierAgreementNo,
    supplierMinOrderMoney: order.supplierMinOrderMoney,
    supplierMinMoneyType: order.supplierMinMoneyType,
    details: details.map((line) => ({ ...line, ...NOTHING_RECEIVED })),
  });
