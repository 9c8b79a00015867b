import type { SliceOf } from '#/documents/documentStore';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { OrderLine } from '#/services/goods/records';
import { getSession } from '#/services/session/session';
import { purchaseKind, purchaseOpening } from '#/trade/purchase/order/purchaseKind';
import { purchaseOrderSlice } from '#/trade/purchase/order/purchaseOrder';
import { createPurchaseLine } from '#/trade/purchase/purchaseLines';
import { purchaseReceiveSlice } from '#/trade/purchase/receipt/receipt';
import { freeReceipt, purchaseReceiptOpening } from '#/trade/purchase/receipt/receiptKind';
import { createReceiptLine } from '#/trade/purchase/receipt/receiptLines';
import { purchaseBackSlice } from '#/trade/purchase/return/purchaseReturn';
import { freeReturn, purchaseReturnOpening } from '#/trade/purchase/return/returnKind';
import { createReturnLine } from '#/trade/purchase/return/returnLines';
import { newDeliveryLine } from '#/trade/purchase/supplierDelivery/deliveryGoods';
import { deliveryOpening, deliveryOrder } from '#/trade/purchase/supplierDelivery/deliveryKind';
import { supplierDeliverySlice } from '#/trade/purchase/supplierDelivery/supplierDelivery';
import { adjustmentKind, adjustmentOpening } from '#/trade/stock/adjustment/adjustmentKind';
import { inventoryAdjustSlice } from '#/trade/stock/adjustment/inventoryAdjust';
import { createAdjustmentLine } from '#/trade/stock/adjustment/inventoryAdjustService';
import { transferKind, transferOpening } from '#/trade/transfer/out/transferKind';
import { transferOutSlice } from '#/trade/transfer/out/transferOut';
import { createTransferLine } from '#/trade/transfer/out/transferPrices';
import { bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { bookingKind, bookingOpening } from '#/trade/wholesale/booking/wholesaleKinds';
import { wholesaleReturnKind, wholesaleReturnOpening } from '#/trade/wholesale/return/returnKind';
import { createWholesaleReturnLine, wholesaleBackSlice } from '#/trade/wholesale/return/wholesaleReturn';
import { wholesaleOutSlice } from '#/trade/wholesale/sale/saleDraft';
import { saleKind, saleOpening } from '#/trade/wholesale/sale/saleKind';
import { createSaleLine, createWholesaleLine, type WholesaleGoods } from '#/trade/wholesale/wholesaleLines';
import type { Fields } from '#backoffice/documents';

/** The state of a draft that is an order with lines of goods and a remark. */
export interface WithOrder {
  order: { orderMemo: string; details: OrderLine[] };
}

/** A kind with such drafts, for tests that treat all of them alike. */
export interface GoodsDocument {
  slice: unknown;
  kind: unknown;
  /** Part of the path of its save. */
  path: string;
  /** The name of its documents in the stand-in. */
  documents: string;
  /** Opens a document of its list. */
  opening: (row: never) => unknown;
  /** The rules for changes of its lines. */
  rules: LineSubject['kind'];
  line: (goods: WholesaleGoods) => object;
  /** The branches, storehouses and partner of a new document. */
  order: object;
}

/** A new document with one of each of the goods. */
export function beginWith({ slice, line: lineFor, order: own }: GoodsDocument, goods: WholesaleGoods[]): WithOrder {
  const { initialState } = slice as SliceOf<WithOrder>;
  const details = goods.map((each) => {
    const line = lineFor(each) as OrderLine;
    return { ...line, itemUseQty: 1, itemQty: line.itemUseRate ?? 1 };
  });
  return { ...initialState, order: { ...initialState.order, ...own, details } };
}

const byNumber =
  (opening: (orderFid: string) => unknown) =>
  ({ orderFid }: Fields) =>
    opening(orderFid);
const ofClient = (create: typeof createSaleLine | typeof createWholesaleReturnLine) => (goods: WholesaleGoods) =>
  create(goods, getSession().setting, getSession().user);
const fromSupplier = { branchNum: 2, storehouseNum: 21, supplierNum: 101 };
const toClient = { branchNum: 2, clientFid: 'C001' };

export const goodsDocuments = {
  调出单: {
    slice: transferOutSlice,
    kind: transferKind(),
    path: 'transferOutOrder/saveOrUpdate',
    documents: 'transferOut',
    opening: byNumber(transferOpening),
    rules: 'transfer',
    line: (goods) => createTransferLine(goods, getSession().setting, 'transfer'),
    order: { outBranchNum: 2, branchNum: 11, storehouseNum: 1 },
  },
  采购订单: {
    slice: purchaseOrderSlice,
    kind: purchaseKind,
    path: 'purchaseOrder/saveOrAudit',
    documents: 'purchase',
    opening: byNumber(purchaseOpening),
    rules: 'purchase',
    line: (goods) => createPurchaseLine(goods, false),
    order: fromSupplier,
  },
  收货单: {
    slice: purchaseReceiveSlice,
    kind: freeReceipt,
    path: 'receiveOrder/saveOrUpdate',
    documents: 'receive',
    opening: byNumber(purchaseReceiptOpening),
    rules: 'receipt',
    line: (goods) => createReceiptLine(goods, false),
    order: fromSupplier,
  },
  采购退货单: {
    slice: purchaseBackSlice,
    kind: freeReturn,
    path: 'returnOrder/',
    documents: 'return',
    opening: byNumber(purchaseReturnOpening),
    rules: 'purchaseReturn',
    line: (goods) => createReturnLine(goods, false),
    order: fromSupplier,
  },
  // This kind has no request id.
  调整单: {
    slice: inventoryAdjustSlice,
    kind: adjustmentKind,
    path: 'adjustmentOrder/saveOrUpdate',
    documents: 'adjustment',
    opening: adjustmentOpening,
    rules: 'adjustment',
    line: (goods) => createAdjustmentLine(goods, false),
    order: { branchNum: 11, storehouseNum: 1101, adjustmentReasonCode: '01' },
  },
  供应商直送单: {
    slice: supplierDeliverySlice,
    kind: deliveryOrder,
    path: 'purchaseOrder/saveOrAudit',
    documents: 'delivery',
    opening: deliveryOpening,
    rules: 'delivery',
    line: newDeliveryLine,
    order: { ...fromSupplier, receiveBranchNum: 11, storehouseNum: 111 },
  },
  批发订单: {
    slice: bookingSlice,
    kind: bookingKind,
    path: 'wholesalebook.saveoraudit',
    documents: 'wholesale',
    opening: ({ orderFid }: Fields) => bookingOpening({ orderFid: String(orderFid) }),
    rules: 'wholesale',
    line: ofClient(createWholesaleLine),
    order: toClient,
  },
  批发销售单: {
    slice: wholesaleOutSlice,
    kind: saleKind,
    path: 'wholesaleorder.saveoraudit',
    documents: 'sale',
    opening: ({ orderFid }: Fields) => saleOpening({ orderFid: String(orderFid) }),
    rules: 'wholesale',
    line: ofClient(createSaleLine),
    order: toClient,
  },
  批发退货单: {
    slice: wholesaleBackSlice,
    kind: wholesaleReturnKind,
    path: 'wholesalereturn.saveoraudit',
    documents: 'saleReturn',
    opening: ({ orderFid }: Fields) => wholesaleReturnOpening({ wholesaleReturnFid: String(orderFid) }),
    rules: 'wholesale',
    line: ofClient(createWholesaleReturnLine),
    order: toClient,
  },
} satisfies Record<string, GoodsDocument>;
