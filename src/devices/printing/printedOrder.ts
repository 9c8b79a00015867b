import { bookedMoney } from '#/services/documents/lineMoney';

/** The kinds of documents with a receipt of their own. */
export type TPrintOrderType =
  'RECEIVE' | 'RETURN' | 'TRANSFER_IN' | 'TRANSFER_OUT' | 'WHOLESALE_SALE' | 'WHOLESALE_RETURN' | 'INNER_APPLY';

/** In millimetres: 32 or 48 columns. */
export type PaperSize = 58 | 80;

/** The fields of a document's line that receipts print. */
export interface PrintedLine {
  itemName?: string;
  itemBarcode?: string;
  itemBarcodes?: string;
  itemUseQty?: number;
  itemUseUnit?: string;
  itemUseRate?: number;
  itemUsePrice?: number;
  itemMoney?: number;
  itemQty?: number;
  itemUnit?: string;
  itemPrice?: number;
}

/** A line of an internal application. */
interface PrintedInnerLine {
  innerOrderDetailName?: string;
  itemBarcode?: string;
  innerOrderDetailUseQty?: number;
  innerOrderDetailUseUnit?: string;
  innerOrderDetailUseRate?: number;
  innerOrderDetailQty?: number;
  innerOrderDetailUsePrice?: number;
  innerOrderDetailMoney?: number;
}

/** The record of a document of any kind. */
export interface PrintableOrder {
  orderFid?: string;
  wholesaleReturnFid?: string;
  supplierName?: string;
  clientName?: string;
  storehouseName?: string;
  branchNum?: number;
  branchName?: string;
  outBranchNum?: number;
  outBranchName?: string;
  orderCreator?: string;
  orderCreateTime?: string;
  orderAuditor?: string;
  orderAuditTime?: string;
  orderMemo?: string;
  orderState?: number;
  orderStateName?: string;
  /** The state of wholesale documents. */
  state?: { stateCode?: number; stateName?: string };
  orderTotalMoney?: number;
  details?: PrintedLine[];

  innerOrderFid?: string;
  innerOrderCreateTime?: string;
  innerOrderType?: string;
  innerOrderReasonName?: string;
  innerOrderMemo?: string;
  innerOrderStateCode?: number;
  innerOrderStateName?: string;
  innerOrderApproveMemo?: string;
  innerOrderApproveTime?: string;
  innerOrderDetails?: PrintedInnerLine[];
}

/** A document in the common form of receipts. */
export interface ReceiptOrder extends PrintableOrder {
  details: PrintedLine[];
}

/** Returns the lines with their money, which not every kind of document stores. */
const withMoney = (lines: PrintedLine[] = []): PrintedLine[] =>
  lines.map((line) => ({ ...line, itemMoney: line.itemMoney || bookedMoney(line) }));

/**
 * Returns the record with the field names of most kinds. The total of an application isn't stored, so it is calculated.
 */
export function inCommonForm(order: PrintableOrder, kind: TPrintOrderType): ReceiptOrder {
  if (kind === 'WHOLESALE_RETURN')
    return { ...order, orderFid: order.wholesaleReturnFid, details: withMoney(order.details) };
  if (kind !== 'INNER_APPLY') return { ...order, details: withMoney(order.details) };
  const details = order.innerOrderDetails?.map((line) => ({
    itemName: line.innerOrderDetailName,
    itemBarcodes: line.itemBarcode,
    itemUseQty: line.innerOrderDetailUseQty,
    itemUseUnit: line.innerOrderDetailUseUnit,
    itemUseRate: line.innerOrderDetailUseRate,
    itemQty: line.innerOrderDetailQty,
    itemUsePrice: line.innerOrderDetailUsePrice,
    itemMoney: line.innerOrderDetailMoney,
  }));
  return { ...order, orderFid: order.innerOrderFid, orderTotalMoney: undefined, details: withMoney(details) };
}

const INNER_STATES: Record<number, string> = {
  1: '待审核',
  3: '待批复',
  7: '已批复',
  15: '已同意',
  19: '拒绝',
  23: '拒绝',
};

/** The state code of void documents, if it isn't 7. */
const VOID: Partial<Record<TPrintOrderType, number>> = { RETURN: 5, WHOLESALE_SALE: 5 };

export function printedState(order: PrintableOrder, kind: TPrintOrderType): string {
  if (kind === 'INNER_APPLY') {
    // A void application keeps the state code of an answered one, so the name decides.
    if (order.innerOrderStateName?.endsWith('作废')) return '已作废';
    return INNER_STATES[order.innerOrderStateCode ?? 0] ?? '-';
  }
  const code = order.orderState ?? order.state?.stateCode;
  const name = order.orderStateName ?? order.state?.stateName;
  if (name === '作废' || code === (VOID[kind] ?? 7)) return '已作废';
  return code === 1 ? '待审核' : '已审核';
}
