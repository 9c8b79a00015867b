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

/** A sale to a wholesale client that is being edited: the unfinished one or a saved one. */
export type Sale = DocumentStore<SaleState>;

export const {
  useDocument: useSale,
  useOrder: useSaleOrder,
  changeOrder: changeSale,
  saveLine: saveSaleLine,
  removeLine: removeSaleLine,
} = documentHandle(wholesaleOutSlice, {
  // An unscanned line becomes part of the sale once it has a quantity.
  set: ({ isUnscanned, ...line }: WholesaleLine) =>
    setItem(isUnscanned && !line.itemUseQty ? { ...line, isUnscanned } : line),
  remove: ({ orderDetailNum }: WholesaleLine) => removeItem(orderDetailNum!),
});
export const clearSale = (sale: Sale): void => sale.dispatch(clearItems());

/** The rights to create and to audit sales. */
export const SALE_RIGHTS: SaveRights = { make: '批发销售单制单', audit: '批发销售单审核' };

/** The rights to see and to change sales prices. */
export const SALE_PRICE = '销售价查询';
export const EDIT_SALE_PRICE = '销售价编辑';

type Stated = Pick<WholesaleSaleOrder, 'state'>;

export const isSalePending = ({ state }: Stated): boolean => state.stateCode <= 1;
/** Whether the user may edit a sale. Every user can edit new ones; saved ones need the right to create sales. */
export const mayEditSale = (order: WholesaleSaleOrder): boolean =>
  isSalePending(order) && (!order.orderFid || may(SALE_RIGHTS.make));
export const mayPrintSale = (order: Stated, { wholesaleOrderPrintNeedAudit }: Setting): boolean =>
  !wholesaleOrderPrintNeedAudit || !isSalePending(order);

/** Returns the editor for lines of a sale. Saved sales have their own. */
export const saleEditor = ({ key }: Sale) =>
  key === undefined ? 'whs/wholesale-out/detail' : 'whs/wholesale-out-orders/order-detail';
export const SALE_EDITORS = ['whs/wholesale-out/detail', 'whs/wholesale-out-orders/order-detail'];

const VOID = 5;

/** Returns the state of a sale, as lists show it. */
export function saleState(order: Stated): StateTag {
  if (isSalePending(order)) return pendingTag();
  return order.state.stateCode === VOID ? { type: 'disabled', text: $t({ defaultMessage: '已作废' }) } : auditedTag();
}
