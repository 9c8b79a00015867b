import { by, draftLines } from '#/documents/draftLines';
import type { GalleryImage } from '#/services/documents/images';
import { newOrder, type OrderHead } from '#/services/documents/orderFields';
import type { OrderLine } from '#/services/goods/records';
import { defineSlice, merge } from '#/services/session/slice';
import { $t } from '#/services/text/intl';

/** Where goods come in, and who brings them. */
export interface Supplied {
  storehouseNum: number;
  storehouseName: string;
  supplierNum: number;
  supplierName: string;
}
export const noSupply: Supplied = { storehouseNum: 0, storehouseName: '', supplierNum: 0, supplierName: '' };

/** The terms of a supplier that come with the header of a document. */
export interface SupplierTerms {
  /** Empty without a contract. */
  supplierAgreementNo?: string;
  /** How the business with the supplier is done, such as "购销". Goods are looked up by it. */
  supplierMethod?: string;
  supplierMinOrderMoney?: number;
  /** 1: an order below the minimum money can't be audited without a question. */
  supplierMinMoneyType?: number;
}

export interface PurchaseOrderLine extends OrderLine {
  /** Lines hold a multiple of it. */
  orderBase?: number;
  /** Lines hold at least this much. */
  minimumOrderQuantity?: number;
  itemTransferPrice?: number;
  /** In percent; the back office stores a fraction. */
  itemTaxRate?: number;
  /** Received so far, in base units. The back office spells it so. */
  recievedAmount?: number;
  /** Free goods received so far, in base units. */
  itemPresentAmount?: number;
  /** What the branch confirms as received. */
  itemBranchReceivedUseQty?: number;
  itemBranchReceivedQty?: number;
  /** The branch has confirmed the line. */
  checkFlag?: boolean;
  appendMoney?: number;
}

/** Goods ordered from a supplier. */
export interface PurchaseOrder extends OrderHead, Supplied, SupplierTerms {
  /** "供应商直送单" for goods that the supplier brings to the branches; absent for other orders. */
  orderType?: string;
  /** The branch that owns the storehouse. */
  storehouseBranchNum: number;
  storehouseBranchName: string;
  /** "YYYY-MM-DD HH:mm:ss" */
  purchaseOrderDeadline?: string;
  /** The salesman. */
  operator?: string;
  orderSource?: string;
  receiveBranchNum?: number;
  bookStorehouseNum?: number;
  receiveOrderFids?: string[];
  details: PurchaseOrderLine[];
}

export const emptyPurchase: PurchaseOrder = {
  ...newOrder,
  ...noSupply,
  storehouseBranchNum: 0,
  storehouseBranchName: '',
  details: [],
};

const initialState = { order: emptyPurchase, images: [] as GalleryImage[] };
export type PurchaseState = typeof initialState;

/** New lines are numbered by their goods, so grades of one product share a number. Stored goods may stand there twice. */
const sameLine = by<Pick<PurchaseOrderLine, 'orderDetailNum' | 'itemNum' | 'itemGradeNum'>>(
  'orderDetailNum',
  'itemNum',
  'itemGradeNum',
);
const rules = draftLines<PurchaseState, PurchaseOrderLine>({ lines: ({ order }) => order.details, same: sameLine });

export const purchaseOrderSlice = defineSlice({
  key: 'purchaseOrder',
  initialState,
  reducers: {
    setState: merge<PurchaseState>,
    setItem: rules.setItem,
    removeItem: rules.removeBy(sameLine),
    clearItems: rules.clearItems,
    clear: () => initialState,
  },
  stored: true,
  stamped: true,
  work: ({ order, images }) => ({
    name: $t({ defaultMessage: '采购订单' }),
    facts: [[$t({ defaultMessage: '供应商：' }), order.supplierName]],
    lines: order.details.length,
    memo: order.orderMemo,
    pictures: images,
  }),
});
