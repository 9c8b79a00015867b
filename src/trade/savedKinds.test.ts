import { createDocument, type DocumentStore, type SliceOf } from '#/documents/documentStore';
import { type SavedKind, type SaveTalk, saveDocument } from '#/documents/saveDocument';
import { getSession } from '#/services/session/session';
import { assembleSplitSlice } from '#/trade/production/assembly/assembleSplit';
import { assemblyKind } from '#/trade/production/assembly/assembleSplitDocument';
import { createAssembleSplitLine } from '#/trade/production/assembly/assembleSplitService';
import { branchProcessSlice, emptyProcess } from '#/trade/production/receipt/branchProcess';
import { createProcessLine } from '#/trade/production/receipt/branchProcessService';
import { processKind } from '#/trade/production/receipt/processDocument';
import { purchaseKind } from '#/trade/purchase/order/purchaseKind';
import { emptyPurchase, purchaseOrderSlice } from '#/trade/purchase/order/purchaseOrder';
import { prepayKind } from '#/trade/purchase/prepayment/prepayDocument';
import { supplierPrepaySlice } from '#/trade/purchase/prepayment/supplierPrepay';
import { supplierPriceAdjustSlice } from '#/trade/purchase/priceAdjustment/priceAdjust';
import { priceAdjustKind } from '#/trade/purchase/priceAdjustment/priceAdjustDocument';
import { createSupplierAdjustmentLine } from '#/trade/purchase/priceAdjustment/priceLines';
import { createPurchaseLine } from '#/trade/purchase/purchaseLines';
import { purchaseReceiveSlice } from '#/trade/purchase/receipt/receipt';
import { freeReceipt } from '#/trade/purchase/receipt/receiptKind';
import { createReceiptLine } from '#/trade/purchase/receipt/receiptLines';
import { emptyReturn, purchaseBackSlice } from '#/trade/purchase/return/purchaseReturn';
import { freeReturn } from '#/trade/purchase/return/returnKind';
import { createReturnLine } from '#/trade/purchase/return/returnLines';
import { newDeliveryLine } from '#/trade/purchase/supplierDelivery/deliveryGoods';
import { deliveryOrder, freeDelivery } from '#/trade/purchase/supplierDelivery/deliveryKind';
import { supplierDeliverySlice } from '#/trade/purchase/supplierDelivery/supplierDelivery';
import { cartSlice } from '#/trade/requisition/cart';
import { createRequestLine } from '#/trade/requisition/requestLine';
import { requisitionKind } from '#/trade/requisition/requisitionKind';
import { adjustmentKind } from '#/trade/stock/adjustment/adjustmentKind';
import { inventoryAdjustSlice } from '#/trade/stock/adjustment/inventoryAdjust';
import { createAdjustmentLine } from '#/trade/stock/adjustment/inventoryAdjustService';
import { savedCountSlice } from '#/trade/stock/count/countDocument';
import { countKind } from '#/trade/stock/count/countKind';
import { emptyCount } from '#/trade/stock/count/stockTaking';
import { createCountLine } from '#/trade/stock/count/stockTakingLines';
import { applicationKind } from '#/trade/transfer/application/applicationKind';
import { createApplicationLine, internalApplySlice } from '#/trade/transfer/application/internalApply';
import type { TransferReceiveLine } from '#/trade/transfer/in/chainTransferService';
import type { WaitingOrder } from '#/trade/transfer/in/openReceipt';
import { transferReceiptKind } from '#/trade/transfer/in/receiptKind';
import { receiveOut, receivingRules } from '#/trade/transfer/in/receiptLines';
import { transferConfirmSlice } from '#/trade/transfer/in/transferConfirm';
import { transferKind } from '#/trade/transfer/out/transferKind';
import { transferOutSlice } from '#/trade/transfer/out/transferOut';
import { createTransferLine } from '#/trade/transfer/out/transferPrices';
import { wholesaleSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { bookingKind } from '#/trade/wholesale/booking/wholesaleKinds';
import { claimKind } from '#/trade/wholesale/claim/claimKind';
import { wholesaleInnerSlice } from '#/trade/wholesale/claim/whsInnerOrder';
import { wholesaleReturnKind } from '#/trade/wholesale/return/returnKind';
import { createWholesaleReturnLine, wholesaleBackSlice } from '#/trade/wholesale/return/wholesaleReturn';
import { wholesaleOutSlice } from '#/trade/wholesale/sale/saleDraft';
import { saleKind } from '#/trade/wholesale/sale/saleKind';
import { createSaleLine, createWholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { BackOffice } from '#backoffice/backOffice';
import { milkOf, openBackOffice } from '#test/tradeOffice';

interface Case<State> {
  slice: SliceOf<State>;
  kind: SavedKind<State, never>;
  /** Part of the path of its save. */
  path: string;
  /** What the back office calls its documents. */
  documents: string;
  /** A new document with one line. */
  begin: (office: BackOffice) => State;
  change: (state: State) => State;
  /** What the back office has after the change; a memo of "改" unless given. */
  changed?: object;
}
const one = <State>(each: Omit<Case<State>, 'kind'> & { kind: unknown }): Case<never> => each as unknown as Case<never>;

function newDelivery(office: BackOffice) {
  const { order } = supplierDeliverySlice.initialState;
  const details = [{ ...newDeliveryLine(milkOf(office)), itemUseQty: 1, itemQty: 12 }];
  const places = { branchNum: 2, receiveBranchNum: 11, storehouseNum: 111, supplierNum: 101 };
  return { order: { ...order, ...places, details }, images: [] };
}

/** Every kind of document that is saved from a draft. A new kind is one more entry. */
const kinds: Record<string, Case<never>> = {
  调出单: one({
    slice: transferOutSlice,
    kind: { ...transferKind(), checks: [] },
    path: 'transferOutOrder/saveOrUpdate',
    documents: 'transferOut',
    begin: (office) => {
      const line = createTransferLine(milkOf(office), getSession().setting, 'transfer');
      const place = { outBranchNum: 2, branchNum: 11, storehouseNum: 1 };
      const details = [{ ...line, itemUseQty: 1, itemQty: line.itemUseRate }];
      return { order: { ...transferOutSlice.initialState.order, ...place, details } };
    },
    change: (state) => ({ order: { ...state.order, orderMemo: '改' } }),
  }),
  采购订单: one({
    slice: purchaseOrderSlice,
    kind: { ...purchaseKind, checks: [] },
    path: 'purchaseOrder/saveOrAudit',
    documents: 'purchase',
    begin: (office) => {
      const line = createPurchaseLine(milkOf(office));
      const details = [{ ...line, itemUseQty: 1, itemQty: line.itemUseRate }];
      const place = { branchNum: 2, storehouseNum: 21, supplierNum: 101 };
      return { ...purchaseOrderSlice.initialState, order: { ...emptyPurchase, ...place, details } };
    },
    change: (state) => ({ ...state, order: { ...state.order, orderMemo: '改' } }),
  }),
  收货单: one({
    slice: purchaseReceiveSlice,
    kind: { ...freeReceipt, checks: [] },
    path: 'receiveOrder/saveOrUpdate',
    documents: 'receive',
    begin: (office) => {
      const line = createReceiptLine(milkOf(office));
      const details = [{ ...line, itemUseQty: 1, itemQty: line.itemUseRate }];
      const place = { branchNum: 2, storehouseNum: 21, supplierNum: 101 };
      return { order: { ...purchaseReceiveSlice.initialState.order, ...place, details } };
    },
    change: (state) => ({ order: { ...state.order, orderMemo: '改' } }),
  }),
  采购退货单: one({
    slice: purchaseBackSlice,
    kind: { ...freeReturn, checks: [] },
    path: 'returnOrder/',
    documents: 'return',
    begin: (office) => {
      const line = createReturnLine(milkOf(office));
      const details = [{ ...line, itemUseQty: 1, itemQty: line.itemUseRate }];
      return { order: { ...emptyReturn, branchNum: 2, storehouseNum: 21, supplierNum: 101, details } };
    },
    change: (state) => ({ order: { ...state.order, orderMemo: '改' } }),
  }),
  调整单: one({
    slice: inventoryAdjustSlice,
    kind: { ...adjustmentKind, checks: [] },
    path: 'adjustmentOrder/saveOrUpdate',
    documents: 'adjustment',
    begin: (office) => {
      const line = createAdjustmentLine(milkOf(office), false);
      const place = { branchNum: 11, storehouseNum: 1101 };
      const details = [{ ...line, itemUseQty: 1, itemQty: line.itemUseRate }];
      return {
        ...inventoryAdjustSlice.initialState,
        order: { ...inventoryAdjustSlice.initialState.order, ...place, details },
      };
    },
    change: (state) => ({ ...state, order: { ...state.order, orderMemo: '改' } }),
  }),
  供应商调价单: one({
    slice: supplierPriceAdjustSlice,
    kind: { ...priceAdjustKind, checks: [] },
    path: 'supplierAdjustment/saveOrAudit',
    documents: 'priceAdjustment',
    begin: (office) => {
      const { order } = supplierPriceAdjustSlice.initialState;
      const supplierAdjustmentDetails = [createSupplierAdjustmentLine(milkOf(office))];
      return { order: { ...order, branchNum: 2, supplierNum: 101, supplierAdjustmentDetails } };
    },
    change: (state) => ({ order: { ...state.order, orderMemo: '改' } }),
  }),
  供应商预付: one({
    slice: supplierPrepaySlice,
    kind: { ...prepayKind, checks: [] },
    path: 'supplierPreSettlement/saveAndAudit',
    documents: 'supplierPrepay',
    begin: () => {
      const { initialState } = supplierPrepaySlice;
      return { ...initialState, record: { ...initialState.record, branchNum: 2, supplierNum: 101 } };
    },
    change: (state) => ({ ...state, record: { ...state.record, preSettlementPaid: 9 } }),
    changed: { preSettlementPaid: 9 },
  }),
  供应商直送单: one({
    slice: supplierDeliverySlice,
    kind: { ...deliveryOrder, checks: [] },
    path: 'purchaseOrder/saveOrAudit',
    documents: 'delivery',
    begin: newDelivery,
    change: (state) => ({ ...state, order: { ...state.order, orderMemo: '改' } }),
  }),
  直送收货: one({
    slice: supplierDeliverySlice,
    // A receipt is always final; its number is of no use to a second one.
    kind: { ...freeDelivery, checks: [], numberIn: undefined },
    path: 'purchaseOrder/branchSaveAndReceived',
    documents: 'delivery',
    begin: newDelivery,
    change: (state) => state,
    changed: {},
  }),
  要货单: one({
    slice: cartSlice,
    kind: requisitionKind,
    path: 'requestOrder/',
    documents: 'request',
    begin: (office) => {
      const line = { ...createRequestLine(milkOf(office) as never), count: 1 };
      return { ...cartSlice.initialState, branchNum: 11, outBranchNum: 2, details: [line] };
    },
    change: (state) => ({ ...state, orderMemo: '改' }),
  }),
  内部申请单: one({
    slice: internalApplySlice,
    kind: { ...applicationKind, checks: [] },
    path: 'innerOrder/saveOrUpdate',
    documents: 'innerApply',
    begin: (office) => {
      const place = { branchNum: 11, storehouseNum: 1101, outBranchNum: 2, innerOrderType: '退货申请' as const };
      const innerOrderDetails = [{ ...createApplicationLine(milkOf(office)), innerOrderDetailUseQty: 1 }];
      return { order: { ...internalApplySlice.initialState.order, ...place, innerOrderDetails } };
    },
    change: (state) => ({ order: { ...state.order, innerOrderMemo: '改' } }),
  }),
  组合拆分: one({
    slice: assembleSplitSlice,
    kind: { ...assemblyKind, checks: [] },
    path: 'assembleSplit/saveOrUpdate',
    documents: 'assembleSplit',
    begin: (office) => {
      const { itemNum, itemName, itemUnit } = office.world.goods.find(({ posItemKits }) => posItemKits)!;
      const details = [createAssembleSplitLine({ item: milkOf(office), defaultAmount: 1 })];
      const place = { branchNum: 11, storehouseNum: 1101, assembleSplitType: '组合' };
      return { orders: [{ ...place, itemNum, itemName, itemUnit, orderFid: '', orderMemo: '', details } as never] };
    },
    change: (state) => ({ ...state, orders: state.orders.map((order) => ({ ...order, orderMemo: '改' })) }),
  }),
  门店加工: one({
    slice: branchProcessSlice,
    kind: { ...processKind, checks: [] },
    path: 'processingInOrder/saveOrUpdate',
    documents: 'branchProcess',
    begin: (office) => {
      const details = [{ ...createProcessLine(milkOf(office), getSession().setting), itemUseQty: 1, itemQty: 1 }];
      return { order: { ...emptyProcess, branchNum: 11, storehouseNum: 1101, orderDate: '2026-12-20', details } };
    },
    change: (state) => ({ order: { ...state.order, memo: '改' } }),
  }),
  调拨收货: one({
    slice: transferConfirmSlice,
    kind: { ...transferReceiptKind, checks: [] },
    path: 'transferOutOrder/receive',
    documents: 'transferIn',
    begin: ({ world }) => {
      const transfers = world.documents('transferOut');
      const { details, ...order } = transfers.read(transfers.find({ outInState: 0, orderState: 2 })[0]!.orderFid);
      const head = { ...order, orderStateType: 1 } as WaitingOrder;
      const received = receiveOut(head, details as TransferReceiveLine[], receivingRules());
      const { reducer, actions, initialState } = transferConfirmSlice;
      const begun = reducer(initialState, actions.setState([received]));
      return { ...begun, items: begun.items.map((line) => ({ ...line, confirmed: true })) };
    },
    change: (state) => ({ ...state, items: state.items.slice(1) }),
  }),
  盘点单: one({
    slice: savedCountSlice,
    kind: { ...countKind, checks: [] },
    path: 'checkOrder/saveList',
    documents: 'stockTaking',
    begin: (office) => {
      const line = { ...createCountLine(milkOf(office), '库存单位'), itemUseQty: 1, itemQty: 1 };
      // Two pages: the lot tells the lines apart.
      const details = Array.from({ length: 201 }, (_, i) => ({ ...line, itemLotNumber: `L${i}` }));
      return { photos: [], order: { ...emptyCount, branchNum: 11, storehouseNum: 111, details } };
    },
    change: (state) => ({ ...state, order: { ...state.order, orderMemo: '改' } }),
  }),
  批发订单: one({
    slice: wholesaleSlice,
    kind: bookingKind,
    path: 'wholesalebook.saveoraudit',
    documents: 'wholesale',
    begin: (office) => {
      const { setting, user } = getSession();
      const details = [{ ...createWholesaleLine(milkOf(office), setting, user), itemUseQty: 1, itemQty: 1 }];
      const { initialState } = wholesaleSlice;
      return { ...initialState, order: { ...initialState.order, branchNum: 2, clientFid: 'C001', details } };
    },
    change: (state) => ({ ...state, order: { ...state.order, orderMemo: '改' } }),
  }),
  批发销售单: one({
    slice: wholesaleOutSlice,
    kind: { ...saleKind, checks: [] },
    path: 'wholesaleorder.saveoraudit',
    documents: 'sale',
    begin: (office) => {
      const { setting, user } = getSession();
      const details = [{ ...createSaleLine(milkOf(office), setting, user), itemUseQty: 1, itemQty: 1 }];
      const { initialState } = wholesaleOutSlice;
      return { ...initialState, order: { ...initialState.order, branchNum: 2, clientFid: 'C001', details } };
    },
    change: (state) => ({ ...state, order: { ...state.order, orderMemo: '改' } }),
  }),
  批发退货单: one({
    slice: wholesaleBackSlice,
    kind: { ...wholesaleReturnKind, checks: [] },
    path: 'wholesalereturn.saveoraudit',
    documents: 'saleReturn',
    begin: (office) => {
      const { setting, user } = getSession();
      const details = [{ ...createWholesaleReturnLine(milkOf(office), setting, user), itemUseQty: 1, itemQty: 12 }];
      return { order: { ...wholesaleBackSlice.initialState.order, branchNum: 2, clientFid: 'C001', details } };
    },
    change: (state) => ({ ...state, order: { ...state.order, orderMemo: '改' } }),
  }),
  售后申请单: one({
    slice: wholesaleInnerSlice,
    kind: { ...claimKind, checks: [] },
    path: 'whsinnerorder.saveorupdate',
    documents: 'afterSales',
    begin: (office) => {
      const { setting, user } = getSession();
      const whsInnerOrderDetails = [
        { ...createWholesaleReturnLine(milkOf(office), setting, user), itemUseQty: 1, itemQty: 12 },
      ];
      const { order } = wholesaleInnerSlice.initialState;
      return { order: { ...order, branchNum: 2, clientFid: 'C001', whsInnerOrderDetails } };
    },
    change: (state) => ({ order: { ...state.order, innerOrderMemo: '改' } }),
  }),
};

const contents = (office: BackOffice, name: string) =>
  office.world.documents(name as 'transferOut').find({ limit: 10_000 });

/** The app ends and starts again: what is left is what lies on the device. */
const restarted = <State>({ slice, get }: DocumentStore<State>): DocumentStore<State> => {
  const { conversion } = slice;
  const kept = JSON.stringify(conversion ? conversion.write(get() as never) : get());
  const stored = JSON.parse(kept);
  return createDocument(slice, 'again', (conversion ? conversion.read(stored) : stored) as State);
};

describe.each(Object.entries(kinds))(
  '%s',
  (_, { slice, kind, path, documents, begin, change, changed = { orderMemo: '改' } }) => {
    let office: BackOffice;
    let document: DocumentStore<never>;
    let known: Set<string>;
    const talk = {
      say: jest.fn<void, [string]>(),
      saveAgain: jest.fn<Promise<boolean>, []>(async () => false),
      dropChanges: jest.fn<Promise<boolean>, [string]>(async () => true),
    } satisfies SaveTalk;

    beforeEach(() => {
      office = openBackOffice();
      known = new Set(contents(office, documents).map(({ orderFid }) => orderFid as string));
      document = createDocument(slice, 'new', begin(office));
      jest.clearAllMocks();
    });
    const made = () => contents(office, documents).filter(({ orderFid }) => !known.has(orderFid));
    const press = (audit: boolean) => saveDocument(kind, document, { audit }, talk);
    const drop = (what: 'request' | 'reply') => void office.faults.push({ path, drop: what, times: 1 });

    test('is saved, and saved again under its number', async () => {
      const saved = await press(false);
      // Where no reply tells the number, the draft is cleared and nothing is saved again.
      if (!kind.numberIn) return expect(made()).toHaveLength(1);
      expect(saved).toMatchObject({ number: expect.stringMatching(/./) });
      document.set(change(document.get()));
      await press(false);
      expect(made()).toHaveLength(1);
      expect(made()[0]).toMatchObject(changed);
    });

    test.each(['request', 'reply'] as const)(
      'a lost %s makes no second one, nor does a restart or a change',
      async (lost) => {
        drop(lost);
        await expect(press(true)).rejects.toThrow();
        document = restarted(document);
        await press(true);
        // Without a request id nobody knows, and the user is asked.
        const isAsked = talk.saveAgain.mock.calls.length > 0;
        expect(isAsked).toBe(!kind.requestId);
        expect(made()).toHaveLength(isAsked && lost === 'request' ? 0 : 1);

        document = createDocument(slice, 'other', begin(office));
        known = new Set(contents(office, documents).map(({ orderFid }) => orderFid as string));
        drop(lost);
        await expect(press(false)).rejects.toThrow();
        document.set(change(document.get()));
        await press(false);
        expect(made()).toHaveLength(isAsked && lost === 'request' ? 0 : 1);
        if (!isAsked) expect(made()[0]).toMatchObject(changed);
      },
    );
  },
);
