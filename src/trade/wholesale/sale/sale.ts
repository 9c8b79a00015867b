import { auditedTag, pendingTag } from '#/documents/auditTag';
import type { StateTag } from '#/documents/DocumentRow';
import { documentHandle } from '#/documents/documentHandle';
import type { DocumentStore } from '#/documents/documentStore';
import { may } from '#/services/rights/may';
import type { Setting } from '#/services/session/setting';
import { $t } from '#/services/text/intl';
import { type SaleState, wholesaleOutSlice } from '#/trade/wholesale/sale/saleDraft';
import type { SaveRights } from '#/trade/wholesale/saveActions';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';

const { setItem, removeItem, clearItems } = wholesaleOutSlice.actions;

/** A sale to a wholesale client that is being worked on: the unfinished one or a saved one. */
export type Sale = DocumentStore<SaleState>;

export const {
  useDocument: useSale,
  useOrder: useSaleOrder,
  changeOrder: changeSale,
  saveLine: saveSaleLine,
  removeLine: removeSaleLine,
} = documentHandle(wholesaleOutSlice, {
  // A line that waits to be scanned is part of the sale once it has a quantity.
  set: ({ isUnscanned, ...line }: WholesaleLine) =>
    setItem(isUnscanned && !line.itemUseQty ? { ...line, isUnscanned } : line),
  remove: ({ orderDetailNum }: WholesaleLine) => removeItem(orderDetailNum!),
});
export const clearSale = (sale: Sale): void => sale.dispatch(clearItems());

/** Who may make sales, and who may audit them. */
export const SALE_RIGHTS: SaveRights = { make: '批发销售单制单', audit: '批发销售单审核' };

/** Who may see what goods are sold for, and who may change it. */
export const SALE_PRICE = '销售价查询';
export const EDIT_SALE_PRICE = '销售价编辑';

type Stated = Pick<WholesaleSaleOrder, 'state'>;

export const isSalePending = ({ state }: Stated): boolean => state.stateCode <= 1;
/** Everybody may work on a new sale. A saved one is changed by those who could have made it. */
export const mayEditSale = (order: WholesaleSaleOrder): boolean =>
  isSalePending(order) && (!order.orderFid || may(SALE_RIGHTS.make));
export const mayPrintSale = (order: Stated, { wholesaleOrderPrintNeedAudit }: Setting): boolean =>
  !wholesaleOrderPrintNeedAudit || !isSalePending(order);

/** Saved sales have an editor and a catalogue of their own, which are about the sale that they name. */
export const saleEditor = ({ key }: Sale) =>
  key === undefined ? 'whs/wholesale-out/detail' : 'whs/wholesale-out-orders/order-detail';
export const SALE_EDITORS = ['whs/wholesale-out/detail', 'whs/wholesale-out-orders/order-detail'];

const VOID = 5;

/** How far a sale is, as lists show it. */
export function saleState(order: Stated): StateTag {
  if (isSalePending(order)) return pendingTag();
  return order.state.stateCode === VOID ? { type: 'disabled', text: $t({ defaultMessage: '已作废' }) } : auditedTag();
}
