import { by, draftLines } from '#/documents/draftLines';
import type { GalleryImage } from '#/services/documents/images';
import { newOrder, type OrderHead } from '#/services/documents/orderFields';
import type { OrderLine } from '#/services/goods/records';
import { defineSlice, merge } from '#/services/session/slice';
import { $t } from '#/services/text/intl';

/** The storehouse that receives the goods, and their supplier. */
export interface Supplied {
  storehouseNum: number;
  storehouseName: string;
  supplierNum: number;
  supplierName: string;
}
export const noSupply: Supplied = { storehouseNum: 0, storehouseName: '', supplierNum: 0, supplierName: '' };

/** Terms of the supplier, copied with the header of a document. */
export interface SupplierTerms {
  /** Empty without a contract. */
  supplierAgreementNo?: string;
  /** The form of business with the supplier, such as "购销". Searches filter goods by it. */
  supplierMethod?: string;
  supplierMinOrderMoney?: number;
  /** 1: the audit of an order below the minimum money asks first. */
  supplierMinMoneyType?: number;
}

export interface PurchaseOrderLine extends OrderLine {
  /** The quantity of a line has to be a multiple of this number. */
  orderBase?: number;
  /** The smallest quantity of a line. */
  minimumOrderQuantity?: number;
  itemTransferPrice?: number;
  /** In percent; the back office stores a fraction. */
  itemTaxRate?: number;
  /** The quantity received so far, in base units. The spelling is that of the back office. */
  recievedAmount?: number;
  /** Free goods received so far, in base units. */
  itemPresentAmount?: number;
  /** The quantity that the branch confirms as received. */
  itemBranchReceivedUseQty?: number;
  itemBranchReceivedQty?: number;
  /** The branch has confirmed the line. */
  checkFlag?: boolean;
  appendMoney?: number;
}

/** Goods ordered from a supplier. */
export interface PurchaseOrder extends OrderHead, Supplied, SupplierTerms {
  /** "供应商直送单" for direct deliveries from the supplier to a branch; absent for other orders. */
  orderType?: string;
  /** The branch of the storehouse. */
  storehouseBranchNum: number;
  storehouseBranchName: string;
  /** "YYYY-MM-DD HH:mm:ss" */
  purchaseOrderDeadline?: string;
  /** The name of the salesman. */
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

/**
 * New lines take the number of their goods, so grades of one product share it. Stored orders may hold the same goods
 * twice.
 */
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
