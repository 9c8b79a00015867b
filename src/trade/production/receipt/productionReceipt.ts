import { inOrder } from '#/documents/attempt';
import { confirmKnowing } from '#/documents/auditQuestion';
import type { DocumentStore } from '#/documents/documentStore';
import { by, draftLines } from '#/documents/draftLines';
import type { Opening } from '#/documents/openDocument';
import type { SavedKind } from '#/documents/savedKind';
import { isGone, once } from '#/documents/takeOnce';
import { UNKNOWN_STATE } from '#/services/documents/unknownState';
import type { OrderLine } from '#/services/goods/records';
import { backOffice } from '#/services/http/calls';
import { defineSlice } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import type { BranchProcessOrder } from '#/trade/production/receipt/branchProcess';
import {
  type BranchProcessQuery,
  type ListedProcess,
  ORDER_DEFAULTS,
  PROCESS_AUDIT,
  PROCESS_DELETE,
  sentNow,
} from '#/trade/production/receipt/branchProcessService';

/** Finished goods of a production order. */
interface ProductionReceiptLine extends OrderLine {
  processingOrderFid: string;
  itemMoney?: number;
}

/** Finished goods from production, to be received in a storehouse. The back office creates the receipt. */
export interface ProductionReceipt extends Omit<BranchProcessOrder, 'details'> {
  details: ProductionReceiptLine[];
}

const receipts = backOffice('/vireon-center/v2/inventory/processingInOrder', 'content');

export type ListedReceipt = Omit<ListedProcess, 'creator'> & { auditTime?: string };
export const getProductionReceiptOrders = receipts.postList<ListedReceipt, BranchProcessQuery>('/list', {
  defaults: { state: UNKNOWN_STATE },
});
const getProductionReceiptOrder = receipts.get<ProductionReceipt, { orderFid: string }>('/findDetails', {
  defaults: ORDER_DEFAULTS,
});
export const deleteProductionReceipt = once(
  receipts.post<void, { orderFid: string }>('/remove', { right: PROCESS_DELETE }),
  isGone(getProductionReceiptOrder),
);

/** Audits a receipt, which books the goods into the storehouse. */
const saveProductionReceipt = receipts.post<void, ProductionReceipt>('/audit', {
  right: PROCESS_AUDIT,
  write: sentNow<ProductionReceipt>,
});

interface ReceiptState {
  order: ProductionReceipt;
}
export type OpenReceipt = DocumentStore<ReceiptState>;

/** A receipt may have the same goods from several production orders. */
const sameLine = by<ProductionReceiptLine>('itemNum', 'processingOrderFid');
const rules = draftLines<ReceiptState, ProductionReceiptLine>({
  lines: ({ order }) => order.details,
  same: sameLine,
});

export const productionReceiptSlice = defineSlice({
  key: 'productionReceipt',
  // Only saved receipts are edited, so there is no empty one.
  initialState: { order: { details: [] as ProductionReceiptLine[] } } as unknown as ReceiptState,
  reducers: { setItem: rules.setItem, removeItem: rules.removeBy(sameLine) },
  work: ({ order }) => ({ name: $t({ defaultMessage: '生产入库单' }), lines: order.details.length }),
});

export const productionReceiptOpening = ({ orderFid }: Pick<ProductionReceipt, 'orderFid'>): Opening<ReceiptState> => ({
  slice: productionReceiptSlice,
  key: orderFid,
  read: async () => ({ order: await getProductionReceiptOrder({ orderFid }) }),
  isEditable: ({ order }) => order.state.stateCode === 1,
});

/** Changes of a receipt are only saved with its audit. */
export const productionReceiptKind: SavedKind<ReceiptState, void> = {
  number: inOrder('orderFid'),
  checks: [
    ({ order }) => !!order.orderDate || $t({ defaultMessage: '请选择入库时间' }),
    ({ order }) =>
      confirmKnowing($t({ defaultMessage: '请确认是否审核单据' }), { lines: order.details, seesMoney: true }),
  ],
  send: ({ order }) => saveProductionReceipt(order),
  isAudited: async ({ order: { orderFid } }) => (await getProductionReceiptOrder({ orderFid })).state.stateCode !== 1,
};
