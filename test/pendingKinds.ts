import { clientReceipt } from '#/trade/fund/advanceReceipt/clientReceipt';
import { storeReceipt } from '#/trade/fund/advanceReceipt/storeReceipt';
import { cashTransferOpening, transferMoneyKind } from '#/trade/fund/cashTransfer/cashTransfer';
import { openingOf, type PreSettlementKind, savesPreSettlement } from '#/trade/fund/preSettlement';
import { payableOpening, savedPayableKind } from '#/trade/fund/supplier/payable';
import { paymentKind, paymentOpening } from '#/trade/fund/supplier/payment';
import { assemblyKind, assemblyOpening } from '#/trade/production/assembly/assembleSplitDocument';
import { billKind, billOpening } from '#/trade/production/materialBill/billDocument';
import { processKind, processOpening } from '#/trade/production/receipt/processDocument';
import { productionReceiptKind, productionReceiptOpening } from '#/trade/production/receipt/productionReceipt';
import { purchaseKind, purchaseOpening } from '#/trade/purchase/order/purchaseKind';
import { prepayment } from '#/trade/purchase/prepayment/prepayDocument';
import { priceAdjustKind, priceAdjustOpening } from '#/trade/purchase/priceAdjustment/priceAdjustDocument';
import { purchaseReceiptOpening, savedReceipt } from '#/trade/purchase/receipt/receiptKind';
import { purchaseReturnOpening, savedReturn } from '#/trade/purchase/return/returnKind';
import { deliveryOpening, deliveryOrder } from '#/trade/purchase/supplierDelivery/deliveryKind';
import { requisitionKind } from '#/trade/requisition/requisitionKind';
import { requisitionOpening } from '#/trade/requisition/savedRequisition';
import { adjustmentKind, adjustmentOpening } from '#/trade/stock/adjustment/adjustmentKind';
import { savedCountKind } from '#/trade/stock/count/countKind';
import { savedCountOpening } from '#/trade/stock/count/openCount';
import { tillPriceKind, tillPriceOpening } from '#/trade/till/priceAdjustment/priceAdjustmentKind';
import { withPricesOfToday } from '#/trade/till/priceAdjustment/pricesOfToday';
import { activity } from '#/trade/till/promotion/activity';
import { applicationOpening } from '#/trade/transfer/application/applicationDocument';
import { applicationKind } from '#/trade/transfer/application/applicationKind';
import { transferInKind, transferInOpening } from '#/trade/transfer/in/transferInKind';
import { transferKind, transferOpening } from '#/trade/transfer/out/transferKind';
import { bookingKind, bookingOpening } from '#/trade/wholesale/booking/wholesaleKinds';
import { answerOpening, rejection } from '#/trade/wholesale/claim/answer';
import { claimKind, claimOpening } from '#/trade/wholesale/claim/claimKind';
import { clientOrderKind, clientOrderOpening } from '#/trade/wholesale/portal/clientOrder';
import { wholesaleReturnKind, wholesaleReturnOpening } from '#/trade/wholesale/return/returnKind';
import { saleOpening, savedSaleKind } from '#/trade/wholesale/sale/saleKind';
import type { Fields } from '#backoffice/documents';

/** A kind whose documents are opened from a list, changed and audited. */
export interface PendingKind {
  kind: object;
  opening: (row: never) => object;
  /** What the back office calls its documents. */
  documents: string;
  /** What is typed here into the last line, and there into the first one. Records have one. */
  mine?: object;
  theirs?: object;
  /** A check that sends more or less than was typed. */
  fills?: unknown;
  /** Typed here into the header. */
  isHead?: boolean;
  state?: number;
  /** The state from which on nothing can be changed. */
  end?: string;
}
export type Row = Fields & { orderFid: string };
const byNumber = (opening: (orderFid: string) => object) => (row: Row) => opening(row.orderFid);
const money = (kind: unknown, documents: string): PendingKind => ({
  kind: savesPreSettlement(kind as PreSettlementKind<never>),
  opening: ({ orderFid }: Row) => openingOf(kind as PreSettlementKind<never>)({ preSettlementNo: orderFid }),
  documents,
  mine: { preSettlementDate: '2026-12-20 08:00:00' },
  theirs: { preSettlementPaid: 8.88 },
});

/** Every such kind. A new one is one more row. */
export const pendingKinds: Record<string, PendingKind> = {
  要货单: {
    kind: requisitionKind,
    opening: byNumber(requisitionOpening),
    documents: 'request',
    mine: { notes: '我的' },
  },
  收货单: { kind: savedReceipt, opening: byNumber(purchaseReceiptOpening), documents: 'receive' },
  订货单: { kind: purchaseKind, opening: byNumber(purchaseOpening), documents: 'purchase' },
  采购退货单: { kind: savedReturn, opening: byNumber(purchaseReturnOpening), documents: 'return' },
  供应商直送单: { kind: deliveryOrder, opening: deliveryOpening, documents: 'delivery' },
  供应商调价单: {
    kind: priceAdjustKind,
    opening: priceAdjustOpening,
    documents: 'priceAdjustment',
    mine: { adjustmentDetailCostPrice: 7.77 },
    theirs: { adjustmentDetailCostPrice: 8.88 },
  },
  调出单: { kind: transferKind(), opening: byNumber(transferOpening), documents: 'transferOut' },
  调入单: { kind: transferInKind, opening: byNumber(transferInOpening), documents: 'transferIn' },
  内部申请单: {
    kind: applicationKind,
    opening: ({ orderFid }: Row) => applicationOpening({ innerOrderFid: orderFid }),
    documents: 'innerApply',
    mine: { innerOrderDetailMemo: '我的' },
    end: 'rejected',
  },
  调整单: { kind: adjustmentKind, opening: adjustmentOpening, documents: 'adjustment' },
  盘点单: { kind: savedCountKind, opening: savedCountOpening, documents: 'stockTaking' },
  批发销售单: { kind: savedSaleKind, opening: ({ orderFid }: Row) => saleOpening({ orderFid }), documents: 'sale' },
  批发订单: { kind: bookingKind, opening: ({ orderFid }: Row) => bookingOpening({ orderFid }), documents: 'wholesale' },
  '订单 (客户)': { kind: clientOrderKind, opening: clientOrderOpening, documents: 'wholesale' },
  批发退货单: {
    kind: wholesaleReturnKind,
    opening: ({ orderFid }: Row) => wholesaleReturnOpening({ wholesaleReturnFid: orderFid }),
    documents: 'saleReturn',
  },
  售后申请单: {
    kind: claimKind,
    opening: ({ orderFid }: Row) => claimOpening({ innerOrderFid: orderFid }),
    documents: 'afterSales',
  },
  售后批复: {
    kind: rejection,
    opening: byNumber(answerOpening),
    documents: 'afterSales',
    mine: { innerOrderDetailApproveMemo: '我的' },
    state: 3,
    end: 'approved',
  },
  组合拆分: { kind: assemblyKind, opening: assemblyOpening, documents: 'assembleSplit' },
  门店加工: { kind: processKind, opening: processOpening, documents: 'branchProcess' },
  生产入库单: { kind: productionReceiptKind, opening: productionReceiptOpening, documents: 'productionReceipt' },
  物料调整单: {
    kind: billKind,
    opening: billOpening,
    documents: 'materialBill',
    mine: { orderMemo: '我的' },
    isHead: true,
    theirs: { posItemMaterialAmount: 8.88 },
  },
  促销特价: {
    kind: activity.saved,
    opening: byNumber(activity.opening),
    documents: 'promoteActivity',
    mine: { totalLimit: 7.77 },
    isHead: true,
    theirs: { policyPromotionDetailSpecialPrice: 8.88 },
  },
  调价单: {
    kind: tillPriceKind,
    opening: byNumber(tillPriceOpening),
    documents: 'tillPriceAdjustment',
    fills: withPricesOfToday,
    mine: { regularPrice: 7.77 },
    theirs: { regularPrice: 8.88 },
  },
  供应商预付: money(prepayment, 'supplierPrepay'),
  门店预收: money(storeReceipt, 'storeAdvance'),
  客户预收: money(clientReceipt, 'clientAdvance'),
  现金转账: {
    kind: transferMoneyKind,
    opening: byNumber(cashTransferOpening as never),
    documents: 'cashTransfer',
    mine: { accountMoveMemo: '我的' },
    theirs: { accountMoveMoney: 8.88 },
  },
  应付单: {
    kind: savedPayableKind,
    opening: byNumber(payableOpening),
    documents: 'supplierPayable',
    mine: { date: '2026-12-20' },
    theirs: { total_amount: 8.88 },
  },
  付款单: {
    kind: paymentKind,
    opening: byNumber(paymentOpening),
    documents: 'supplierPayment',
    mine: { date: '2026-12-20' },
    theirs: { total_amount: 8.88 },
  },
};
