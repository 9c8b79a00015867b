import dayjs from 'dayjs';
import { slices } from '#/app/rootReducer';
import { createDocument, createRecord, type DocumentStore, type SliceOf } from '#/documents/documentStore';
import { FollowError, type SaveTalk, saveDocument } from '#/documents/saveDocument';
import type { SavedKind } from '#/documents/savedKind';
import { where } from '#/services/fund/fundQuery';
import { RequestError } from '#/services/http/reply';
import { dispatch, getSession } from '#/services/session/session';
import { toState, toStored } from '#/services/session/slice';
import { setUnionUser } from '#/services/session/unionUser';
import { branchFeeKind, type EditedBranchFee } from '#/trade/branch/fee/branchFeeKind';
import { accountRechargeKind } from '#/trade/fund/account/accountRecharge';
import { withdrawalKind } from '#/trade/fund/account/withdrawal';
import { clientReceipt } from '#/trade/fund/advanceReceipt/clientReceipt';
import { storeReceipt } from '#/trade/fund/advanceReceipt/storeReceipt';
import { transferMoneyKind } from '#/trade/fund/cashTransfer/cashTransfer';
import { rechargeKind } from '#/trade/fund/contact/recharge';
import { refundKind } from '#/trade/fund/contact/refund';
import { cashTransferSlice, clientReceiptSlice, storeReceiptSlice } from '#/trade/fund/moneyDrafts';
import { savesPreSettlement } from '#/trade/fund/preSettlement';
import {
  accountRechargeSlice,
  type RechargeOrderState,
  type RechargeState,
  type RefundState,
  rechargeSlice,
  refundSlice,
  type WithdrawalState,
  withdrawalSlice,
} from '#/trade/fund/requestDrafts';
import { type PayableState, payableKind } from '#/trade/fund/supplier/payable';
import { paymentKind, type SupplierPaymentState } from '#/trade/fund/supplier/payment';
import type { Activity } from '#/trade/mall/activity/activity';
import { type ActivityKind, type EditedActivity, savedActivity } from '#/trade/mall/activity/activityKind';
import { bale } from '#/trade/mall/activity/bale';
import { bundlingSale } from '#/trade/mall/activity/bundlingSale';
import { flashSale } from '#/trade/mall/activity/flashSale';
import { fullDiscount } from '#/trade/mall/activity/fullDiscount';
import { limitDiscount } from '#/trade/mall/activity/limitDiscount';
import { markupPurchase } from '#/trade/mall/activity/markupPurchase';
import { massBargain } from '#/trade/mall/activity/massBargain';
import { newcomerPurchase } from '#/trade/mall/activity/newcomerPurchase';
import { openProduct } from '#/trade/mall/goods/productDraft';
import { type EditedProduct, mixedProduct, newMixedProduct, savedProduct } from '#/trade/mall/goods/productKind';
import { groupChain } from '#/trade/mall/group/groupChain';
import { groupPurchase } from '#/trade/mall/group/groupPurchase';
import { qualityGroup } from '#/trade/mall/group/qualityGroup';
import { type EditedRoom, liveRoomKind, newRoom } from '#/trade/mall/live/liveRoom';
import { type PriceOrderState, zorvaneProductPriceSlice } from '#/trade/mall/mallDrafts';
import { newPriceLine, newPriceOrder } from '#/trade/mall/priceOrder/priceOrder';
import { priceOrderKind } from '#/trade/mall/priceOrder/priceOrderKind';
import { assembleSplitSlice } from '#/trade/production/assembly/assembleSplit';
import { assemblyKind } from '#/trade/production/assembly/assembleSplitDocument';
import { createAssembleSplitLine } from '#/trade/production/assembly/assembleSplitService';
import { billKind } from '#/trade/production/materialBill/billDocument';
import { type BillGoods, materialBillSlice, withBillMaterial } from '#/trade/production/materialBill/materialBill';
import { branchProcessSlice, emptyProcess } from '#/trade/production/receipt/branchProcess';
import { createProcessLine } from '#/trade/production/receipt/branchProcessService';
import { processKind } from '#/trade/production/receipt/processDocument';
import { prepayment } from '#/trade/purchase/prepayment/prepayDocument';
import { supplierPrepaySlice } from '#/trade/purchase/prepayment/supplierPrepay';
import { supplierPriceAdjustSlice } from '#/trade/purchase/priceAdjustment/priceAdjust';
import { priceAdjustKind } from '#/trade/purchase/priceAdjustment/priceAdjustDocument';
import { createSupplierAdjustmentLine } from '#/trade/purchase/priceAdjustment/priceLines';
import { newSupplier } from '#/trade/purchase/supplier/supplier';
import { type EditedSupplier, supplierRecordKind } from '#/trade/purchase/supplier/supplierRecordKind';
import { newDeliveryLine } from '#/trade/purchase/supplierDelivery/deliveryGoods';
import { freeDelivery } from '#/trade/purchase/supplierDelivery/deliveryKind';
import { supplierDeliverySlice } from '#/trade/purchase/supplierDelivery/supplierDelivery';
import { dashboardKind, type EditedDashboard } from '#/trade/report/dashboard/dashboardKind';
import { newDashboard } from '#/trade/report/dashboard/newDashboard';
import { type AutomaticRequisition, automaticRequisitionKind } from '#/trade/requisition/automaticRequisition';
import { cartSlice, numbered } from '#/trade/requisition/cart';
import { createRequestLine } from '#/trade/requisition/requestLine';
import { requisitionKind } from '#/trade/requisition/requisitionKind';
import { carryKind, type EditedCarry } from '#/trade/stock/carry/carryKind';
import { checkOrderSlice } from '#/trade/stock/count/checkOrder';
import { savedCountSlice } from '#/trade/stock/count/countDocument';
import { countingTaskKind, type EditedTask } from '#/trade/stock/count/countingTaskKind';
import { countKind } from '#/trade/stock/count/countKind';
import { shelfKind } from '#/trade/stock/count/shelfCount';
import { emptyCount } from '#/trade/stock/count/stockTaking';
import { createCountLine } from '#/trade/stock/count/stockTakingLines';
import { draftFrontUser, type EditedFrontUser, frontUserKind } from '#/trade/till/account/frontUserKind';
import { noPriceAdjustment, posPriceAdjustmentSlice } from '#/trade/till/priceAdjustment/priceAdjustment';
import { tillPriceKind } from '#/trade/till/priceAdjustment/priceAdjustmentKind';
import { createTillPriceLine } from '#/trade/till/priceAdjustment/priceLines';
import { posPriceTagSlice } from '#/trade/till/priceTag/priceTagDraft';
import { priceTagKind } from '#/trade/till/priceTag/priceTagKind';
import { activity } from '#/trade/till/promotion/activity';
import { amountOffer } from '#/trade/till/promotion/amountOffer';
import type { Promotion, PromotionDraft } from '#/trade/till/promotion/promotion';
import { addPromoted } from '#/trade/till/promotion/promotionGoods';
import type { PromotionKind } from '#/trade/till/promotion/promotionKind';
import { quantityOffer } from '#/trade/till/promotion/quantityOffer';
import { applicationKind } from '#/trade/transfer/application/applicationKind';
import { createApplicationLine, internalApplySlice } from '#/trade/transfer/application/internalApply';
import type { TransferReceiveLine } from '#/trade/transfer/in/chainTransferService';
import type { WaitingOrder } from '#/trade/transfer/in/readReceipt';
import { transferReceiptKind } from '#/trade/transfer/in/receiptKind';
import { receiveOut, receivingRules } from '#/trade/transfer/in/receiptLines';
import { branchReviewSlice, type TransferReceiving, transferConfirmSlice } from '#/trade/transfer/in/transferConfirm';
import { transferInSlice } from '#/trade/transfer/in/transferIn';
import { transferInKind } from '#/trade/transfer/in/transferInKind';
import { storehouseReviewSlice } from '#/trade/transfer/out/transferOut';
import { branchReviewKind } from '#/trade/transfer/review/branchReview';
import { reviewKind } from '#/trade/transfer/review/storehouseReviewKind';
import { newApplication } from '#/trade/user/application/application';
import { type EditedApplication, userApplicationKind } from '#/trade/user/application/applicationKind';
import { basketReturnSlice } from '#/trade/warehouse/basketReturn/basketReturn';
import { basketReturnKind } from '#/trade/warehouse/basketReturn/basketReturnKind';
import { claimSlice } from '#/trade/wholesale/claim/claimDraft';
import { claimKind } from '#/trade/wholesale/claim/claimKind';
import { cartKind } from '#/trade/wholesale/portal/clientOrder';
import { createWholesaleReturnLine } from '#/trade/wholesale/return/wholesaleReturn';
import { branchCosts } from '#backoffice/areas/companyBranches';
import { accountRecharges } from '#backoffice/areas/funds/accountRecharges';
import { fundRefunds } from '#backoffice/areas/funds/currentAccount';
import { basketReturns } from '#backoffice/areas/logistics';
import { activitiesIn } from '#backoffice/areas/mallActivities';
import { liveRooms } from '#backoffice/areas/mallLive';
import { priceOrders } from '#backoffice/areas/mallPriceOrders';
import { library, mallStores, mixedProducts, variants } from '#backoffice/areas/mallRecords';
import { carries } from '#backoffice/areas/stockCarry';
import { tillAccounts } from '#backoffice/areas/tillAccounts';
import { reviewShares } from '#backoffice/areas/transfers';
import type { BackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { beginWith, type GoodsDocument, goodsDocuments, type WithOrder } from '#test/goodsDocuments';
import { later } from '#test/later';
import { milkOf, openBackOffice, signInAs } from '#test/tradeOffice';
import { bindPlainSession } from '#test/wire';

jest.mock('#/services/http/filePart', () => ({ filePart: async () => new Blob(['x'], { type: 'image/png' }) }));

interface Case<State> {
  slice: SliceOf<State>;
  kind: SavedKind<State, never>;
  /** Part of the path of its save. */
  path: string;
  /** What the back office calls its documents. */
  documents: string;
  /** For records that aren't documents: all that the back office has. */
  records?: (office: BackOffice) => object[];
  /** A new document with one line. */
  begin: (office: BackOffice) => State;
  change: (state: State) => State;
  /** What the back office has after the change; a memo of "改" unless given. */
  changed?: object;
  /** What it is made of can be used once, by whomever. */
  isSingle?: boolean;
}
/** Records are compared as documents are, by their own numbers. */
const numberedBy =
  (key: string, recordsIn: (world: BackOffice['world']) => Fields[]) =>
  ({ world }: BackOffice) =>
    recordsIn(world).map((record) => ({ ...record, orderFid: String(record[key]) }));
const one = <State>(each: Omit<Case<State>, 'kind'> & { kind: unknown }): Case<never> => each as unknown as Case<never>;

/** A kind whose draft is an order with lines. Its checks are left out: they have tests of their own. */
const usual = (declared: GoodsDocument): Case<never> =>
  one<WithOrder>({
    slice: declared.slice as never,
    kind: { ...(declared.kind as object), checks: [] },
    path: declared.path,
    documents: declared.documents,
    begin: (office) => beginWith(declared, [milkOf(office)]),
    change: (state) => ({ ...state, order: { ...state.order, orderMemo: '改' } }),
  });
/** An unfinished promotion of one product. */
const promotion = <Order extends Promotion>(
  kind: PromotionKind<Order>,
  documents: string,
  change: Partial<Order>,
  changed: object,
) =>
  one<PromotionDraft<Order>>({
    slice: kind.slice,
    kind: { ...kind.saved, checks: [] },
    path: `${kind.object}.save`,
    documents,
    begin: (office) => {
      const draft = createDocument(kind.slice, 'begun', { order: kind.plan() });
      addPromoted(kind, draft, { goods: milkOf(office) });
      return draft.get();
    },
    change: ({ order }) => ({ order: { ...order, ...change } }),
    changed,
  });
/** An activity of the mall that begins tomorrow. */
const mallActivity = <Draft extends Activity>(kind: ActivityKind<Draft>, object: string) =>
  one<EditedActivity<Draft>>({
    slice: createRecord({} as EditedActivity<Draft>).slice,
    kind: { ...savedActivity(kind), checks: [] },
    path: `${object}.save`,
    documents: '',
    records: numberedBy('id', (world) => activitiesIn(world, object)),
    begin: () => {
      const opened = kind.begin();
      const start_time = dayjs().add(1, 'day').format('YYYY-MM-DD HH:mm:00');
      return { opened, record: { ...opened, name: `周末${Math.random()}`, start_time } };
    },
    change: ({ record, ...state }) => ({ ...state, record: { ...record, name: '改' } }),
    changed: { name: '改' },
  });
const shop = { branchNum: 11, storehouseNum: 1101 };

/** A pending document that is there before the user has it in hand. */
const pendingIn = ({ world }: BackOffice, kind: string): Fields => {
  const documents = world.documents(kind);
  const { orderFid: _, ...fields } = documents.read(documents.find({ orderState: 1 })[0]!.orderFid);
  return documents.read(documents.save(fields).orderFid);
};
const _fromSupplier = { branchNum: 2, storehouseNum: 21, supplierNum: 101 };
const _toClient = { branchNum: 2, clientFid: 'C001' };

/** What a colleague fills in otherwise. */
const FIGURES =
  /"(item\w*Qty|adjustmentDetailCostPrice|posItemMaterialAmount|money|total_amount|amounts|cost|returnQty|regularPrice|specialPrice|itemAmount|discount|preSettlementPaid|accountMoveMoney|roles)":(\[?)"?[\d.]+/g;

/** Each order is about other goods. */
let pricedVariants = 0;

/** Every kind of document that is saved from a draft. A new kind is one more row. */
const kinds: Record<string, Case<never>> = {
  ...Object.fromEntries(Object.entries(goodsDocuments).map(([name, declared]) => [name, usual(declared)])),
  '订单 (客户)': usual({ ...goodsDocuments.批发订单, kind: cartKind }),
  盘点任务: one<EditedTask>({
    slice: createRecord({} as EditedTask).slice,
    kind: { ...countingTaskKind, checks: [] },
    path: 'checkOrderMiss/save',
    documents: 'countingTask',
    begin: () => ({
      task: {
        ...shop,
        checkOrderScope: '部门盘点',
        itemDepartments: ['生鲜部'],
        checkOrderUnit: '库存单位',
        checkOrderCreator: getSession().user.userName,
      },
    }),
    change: (state) => state,
    changed: {},
  }),
  前台用户: one<EditedFrontUser>({
    slice: createRecord({} as EditedFrontUser).slice,
    kind: { ...frontUserKind, checks: [] },
    path: 'appuser.save',
    documents: '',
    records: numberedBy('appUserNum', tillAccounts),
    begin: () => ({
      opened: draftFrontUser(),
      record: {
        ...draftFrontUser(),
        app_user_code: `S11-${Math.random()}`,
        app_user_name: '刘一',
        typed: 'till1234',
        branch: { branch_num: 11, branch_name: '人民路店' },
        system_role: { system_role_num: 1, system_role_name: '收银员' },
      },
    }),
    change: ({ record, ...state }) => ({ ...state, record: { ...record, app_user_name: '改' } }),
    changed: { appUserName: '改' },
  }),
  门店费用: one<EditedBranchFee>({
    slice: createRecord({} as EditedBranchFee).slice,
    kind: { ...branchFeeKind, checks: [] },
    path: 'cost.detail.save',
    documents: '',
    records: numberedBy('id', branchCosts),
    begin: () => ({ record: { branch_id: 911, archive_date: '202612', cost_type: 'RENT', cost: 12_000 } }),
    change: (state) => state,
    changed: {},
  }),
  用户申请单: one<EditedApplication>({
    slice: createRecord({} as EditedApplication).slice,
    kind: { ...userApplicationKind, checks: [] },
    path: 'user.apply.create',
    documents: '',
    records: numberedBy('id', ({ applications }) => applications),
    begin: () => {
      const wish = { name: '刘一', phone: '13911112222', branch_id: 911, roles: [2], app_types: ['VIO'] };
      return { record: { ...newApplication(), ...wish } };
    },
    change: ({ record, ...state }) => ({ ...state, record: { ...record, roles: [1] } }),
    changed: { roles: [1] },
  }),
  混合商品: one<EditedProduct>({
    slice: createRecord({} as EditedProduct).slice,
    kind: { ...savedProduct(mixedProduct, []), checks: [] },
    path: 'mixproduct.save',
    documents: '',
    records: numberedBy('id', mixedProducts),
    begin: ({ world }) => {
      const [variant] = library(world)[0]!.variants;
      const opened = openProduct(newMixedProduct(), []);
      return { opened, record: { ...opened, name: `果篮${Math.random()}`, variants: [variant!] } };
    },
    change: ({ record, ...state }) => ({ ...state, record: { ...record, description: '改' } }),
    changed: { description: '改' },
  }),
  打包一口价: mallActivity(bale, 'balepromotion'),
  满减送: mallActivity(fullDiscount, 'fulldiscountpromotion'),
  加价购: mallActivity(markupPurchase, 'extrapurchasepromotion'),
  砍价: mallActivity(massBargain, 'massbargainpromotion'),
  商品套餐: mallActivity(bundlingSale, 'bundlingsalepromotion'),
  小程序直播: one<EditedRoom>({
    slice: createRecord({} as EditedRoom).slice,
    kind: { ...liveRoomKind, checks: [] },
    path: 'newlive.save',
    documents: '',
    records: numberedBy('id', liveRooms),
    begin: () => {
      const times = { start_at: '2098-01-01 08:00:59', end_at: '2098-01-01 09:00:59' };
      const opened = newRoom('WEAPP');
      return { opened, record: { ...opened, ...times, name: `试吃会${Math.random()}` } };
    },
    change: ({ record, ...state }) => ({ ...state, record: { ...record, name: '改' } }),
    changed: { name: '改' },
  }),
  限时折扣: mallActivity(limitDiscount, 'limitdiscountpromotion'),
  新人购: mallActivity(newcomerPurchase, 'newcomerpurchasepromotion'),
  整点秒杀: mallActivity(flashSale, 'flashsalepromotion'),
  群接龙: mallActivity(groupChain, 'groupchainpromotion'),
  好货团: mallActivity(qualityGroup, 'qualitygrouppurchasepromotion'),
  拼团: mallActivity(groupPurchase, 'grouppurchasepromotion'),
  物料调整单: one({
    slice: materialBillSlice,
    kind: { ...billKind, checks: [] },
    path: 'posItemMaterialOrder/saveOrUpdate',
    documents: 'materialBill',
    begin: (office) => {
      const goods = milkOf(office) as unknown as BillGoods;
      const { details, ...entry } = withBillMaterial(goods, withBillMaterial(goods));
      const made = { ...entry, details: details.map((line) => ({ ...line, posItemMaterialAmount: 2 })) };
      const { order } = materialBillSlice.initialState;
      const branchs = [{ branchNum: 11, branchName: '人民路店' }];
      return { order: { ...order, branchNum: 2, orderCreator: getSession().user.userName, branchs, details: [made] } };
    },
    change: (state) => ({ order: { ...state.order, orderMemo: '改' } }),
  }),
  成本结转: one<EditedCarry>({
    slice: createRecord({} as EditedCarry).slice,
    kind: { ...carryKind, checks: [] },
    path: 'stockCarry/saveOrUpdate',
    documents: '',
    records: numberedBy('stockCarryId', carries),
    begin: () => ({
      order: { branchNum: 11, stockCarryDate: '2026-12-20 00:00:00', stockCarryCreator: getSession().user.userName },
    }),
    change: (state) => state,
    changed: {},
  }),
  供应商: one<EditedSupplier>({
    slice: createRecord({} as EditedSupplier).slice,
    kind: { ...supplierRecordKind, checks: [] },
    path: 'saveOrUpdateSupplier',
    documents: '',
    records: numberedBy('supplierNum', ({ suppliers }) => suppliers),
    begin: () => ({
      opened: newSupplier,
      record: { ...newSupplier, supplierName: '南山茶业', supplierCode: `NS${Math.random()}` },
    }),
    change: ({ record, ...state }) => ({ ...state, record: { ...record, supplierName: '改' } }),
    changed: { supplierName: '改' },
  }),
  仪表盘: one<EditedDashboard>({
    slice: createRecord({} as EditedDashboard).slice,
    kind: dashboardKind,
    path: 'saveOrUpdateDashboard',
    documents: '',
    records: numberedBy('dashboardId', ({ dashboards }) => dashboards),
    begin: () => ({
      opened: newDashboard(),
      record: { ...newDashboard(), dashboardName: '早会' },
      ...{ cards: { details: [] }, openedCards: { details: [] } },
    }),
    change: ({ record, ...state }) => ({ ...state, record: { ...record, dashboardName: '改' } }),
    changed: { dashboardName: '改' },
  }),
  商城商品调价单: one<PriceOrderState>({
    slice: zorvaneProductPriceSlice,
    kind: { ...priceOrderKind, checks: [] },
    path: 'productvariantbranchorder.save',
    documents: '',
    records: numberedBy('id', priceOrders),
    begin: ({ world }) => {
      const [shop] = mallStores(world);
      pricedVariants += 1;
      const branches = [{ value: shop!.id, label: shop!.name }];
      const order = { ...newPriceOrder(), branches, details: [newPriceLine(variants(world)[pricedVariants]!)] };
      return { ...zorvaneProductPriceSlice.initialState, order };
    },
    change: ({ order, ...state }) => ({ ...state, order: { ...order, memo: '改' } }),
    // A saved order can't be changed.
    changed: {},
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
    kind: { ...savesPreSettlement(prepayment), checks: [] },
    path: 'supplierPreSettlement/saveAndAudit',
    documents: 'supplierPrepay',
    begin: () => {
      const { initialState } = supplierPrepaySlice;
      return { ...initialState, record: { ...initialState.record, branchNum: 2, supplierNum: 101 } };
    },
    change: (state) => ({ ...state, record: { ...state.record, preSettlementPaid: 9 } }),
    changed: { preSettlementPaid: 9 },
  }),
  门店预收: one({
    slice: storeReceiptSlice,
    kind: { ...savesPreSettlement(storeReceipt), checks: [] },
    path: 'innerPreSettlement/saveAndAudit',
    documents: 'storeAdvance',
    begin: () => {
      const { initialState } = storeReceiptSlice;
      return { ...initialState, record: { ...initialState.record, branchNum: 21, centerBranchNum: 2 } };
    },
    change: (state) => ({ ...state, record: { ...state.record, preSettlementPaid: 9 } }),
    changed: { preSettlementPaid: 9 },
  }),
  客户预收: one({
    slice: clientReceiptSlice,
    kind: { ...savesPreSettlement(clientReceipt), checks: [] },
    path: 'clientpresettlement.saveOrUpdate',
    documents: 'clientAdvance',
    begin: () => {
      const { initialState } = clientReceiptSlice;
      return { ...initialState, record: { ...initialState.record, branchNum: 2, clientFid: 'C001' } };
    },
    change: (state) => ({ ...state, record: { ...state.record, preSettlementPaid: 9 } }),
    changed: { preSettlementPaid: 9 },
  }),
  现金转账: one({
    slice: cashTransferSlice,
    kind: { ...transferMoneyKind, checks: [] },
    path: 'accountMove/saveOrUpdate',
    documents: 'cashTransfer',
    begin: () => {
      const { initialState } = cashTransferSlice;
      const accountMoveDate = dayjs().format('YYYY-MM-DD');
      return { ...initialState, record: { ...initialState.record, branchNum: 11, accountMoveDate } };
    },
    change: (state) => ({ ...state, record: { ...state.record, accountMoveMoney: 9 } }),
    changed: { accountMoveMoney: 9 },
  }),
  充值单: one<RechargeOrderState>({
    slice: accountRechargeSlice,
    kind: { ...accountRechargeKind, checks: [] },
    path: 'bank.abc.recharge',
    documents: '',
    records: numberedBy('id', accountRecharges),
    begin: () => ({ record: { account: { id: 'CZ501', name: '人民路店货款户' }, total_amount: 800, desc: '' } }),
    change: (state) => state,
    changed: { total_amount: 800 },
  }),
  提现单: one<WithdrawalState>({
    slice: withdrawalSlice,
    kind: { ...withdrawalKind, checks: [] },
    path: 'account.withdraw',
    documents: '',
    records: numberedBy('id', ({ withdrawals }) => withdrawals),
    begin: ({ world }) => {
      const account = { ...world.fundAccounts[0]! };
      return { record: { account, available: account.total_amount!, money: 1000, remark: '' } };
    },
    // Money that has left can't be changed.
    change: (state) => state,
    changed: { amount: 1000 },
  }),
  余额充值: one<RechargeState>({
    slice: rechargeSlice,
    kind: { ...rechargeKind, checks: [] },
    path: 'receiptorder.recharge',
    documents: '',
    records: numberedBy('id', ({ documents, payments }) => {
      // Adds the payment orders of earlier bookings.
      documents('wholesale');
      return payments.orders;
    }),
    begin: () => ({
      record: { business_type: '商品', recharge_pay_type: 'ONLINE_PAY', src_group_id: 301, total_amount: 120.5 },
    }),
    // Another amount is another recharge.
    change: (state) => state,
    changed: { total_amount: 120.5 },
  }),
  退款申请: one<RefundState>({
    slice: refundSlice,
    kind: { ...refundKind, checks: [] },
    path: 'savepaymentordermarkfund',
    documents: '',
    records: numberedBy('id', fundRefunds),
    begin: () => {
      dispatch(setUnionUser({ ...getSession().unionUser, group: { group_id: 301, group_name: '人民路店' } }));
      const balances = [{ dst_unit_id: 501, dst_unit_name: '人民路店', balance: 800.5 }];
      return { record: { business_type: '商品', src_group_id: 301, balances, amounts: [50] } };
    },
    change: (state) => state,
    changed: { total_amount: 50 },
  }),
  '应付单 (供应商)': one<PayableState>({
    slice: createRecord({} as PayableState).slice,
    kind: { ...payableKind, checks: [] },
    isSingle: true,
    path: 'app.savepayableorder',
    documents: 'supplierPayable',
    begin: ({ world }) => {
      // Each payable is made of another receipt.
      const payables = JSON.stringify(world.documents('supplierPayable').all());
      const { orderFid, supplierNum, orderAuditTime } = world
        .documents('receive')
        .find({ orderState: 2, limit: 90 })
        .find((receipt) => !payables.includes(receipt.orderFid))!;
      const day = orderAuditTime.slice(0, 10);
      const supplier = { settlement_unit_id: 80_000 + supplierNum, user_center_partner_id: 60_000 + supplierNum };
      const asked = [
        where('user_center_partner_id', 'EQUAL', supplier.user_center_partner_id),
        where('audit_time', 'BETWEEN', [day, day]),
      ];
      const from = { ids: [orderFid], order_type: '收货单', state: 'CREATED', query_dtos: asked } as const;
      return { record: { id: '' }, made: { from, supplier } } as unknown as PayableState;
    },
    change: (state) => state,
    changed: {},
  }),
  '付款单 (供应商)': one<SupplierPaymentState>({
    slice: createRecord({} as SupplierPaymentState).slice,
    kind: { ...paymentKind, checks: [] },
    path: 'app.updatepaymentorder',
    documents: 'supplierPayment',
    // It is there before it is edited.
    begin: ({ world }) => {
      const record = { date: '2026-12-24', settlement_type: '银行转账', src_account_id: 'F1', total_amount: 100 };
      const { orderFid: id } = world.documents('supplierPayment').save(record);
      return { record: { ...record, id }, types: [] } as unknown as SupplierPaymentState;
    },
    change: (state) => ({ ...state, record: { ...state.record, settlement_type: '现金' } }),
    changed: { settlement_type: '现金' },
  }),
  直送收货: one({
    slice: supplierDeliverySlice,
    // A receipt is always final; its number is of no use to a second one.
    kind: { ...freeDelivery, checks: [], numberIn: undefined },
    path: 'purchaseOrder/branchSaveAndReceived',
    documents: 'delivery',
    begin: (office) => {
      const details = [{ ...newDeliveryLine(milkOf(office)), itemUseQty: 1, itemQty: 12 }];
      const places = { branchNum: 2, receiveBranchNum: 11, storehouseNum: 111, supplierNum: 101 };
      return { order: { ...supplierDeliverySlice.initialState.order, ...places, details }, images: [] };
    },
    change: (state) => state,
    changed: {},
  }),
  要货单: one({
    slice: cartSlice,
    kind: { ...requisitionKind, checks: [] },
    path: 'requestOrder/',
    documents: 'request',
    begin: (office) => {
      const line = { ...createRequestLine(milkOf(office) as never), count: 1 };
      return { ...cartSlice.initialState, branchNum: 11, outBranchNum: 2, details: numbered([line]) };
    },
    change: (state) => ({ ...state, orderMemo: '改' }),
  }),
  自动要货: one<AutomaticRequisition>({
    slice: createRecord({} as AutomaticRequisition).slice,
    kind: automaticRequisitionKind,
    path: 'requestOrder/auto',
    documents: 'request',
    begin: () => ({ branchNum: 11, outBranchNum: 2 }),
    change: (state) => state,
    changed: {},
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
    isSingle: true,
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
    changed: {},
  }),
  调入单: one({
    slice: transferInSlice,
    kind: { ...transferInKind, checks: [] },
    path: 'transferInOrder/saveOrUpdate',
    documents: 'transferIn',
    begin: (office) => ({ order: { ...pendingIn(office, 'transferIn'), images: [] } as never }),
    change: (state) => ({ order: { ...state.order, orderMemo: '改' } }),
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
  货架盘点: one({
    slice: checkOrderSlice,
    kind: { ...shelfKind, checks: [] },
    path: 'checkOrderMissPre/save',
    documents: 'shelfCount',
    begin: (office) => {
      const [task] = office.world.documents('countingTask').find({ orderState: 1, branchNum: 11 });
      const { itemNum, itemName, itemUnit } = milkOf(office);
      const counted = {
        itemInventoryUnit: itemUnit,
        itemInventoryRate: 1,
        firstUseQty: 3,
        repeatUseQty: 0,
        itemMemo: '',
      };
      const line = { checkOrderDetailNum: 1, itemNum, itemName, itemUnit, ...counted };
      const place = {
        branchNum: 11,
        storehouseNum: 1101,
        checkOrderMissionFid: task!.orderFid,
        checkOrderShelveNum: 'A1',
      };
      const by = { checkOrderCreator: getSession().user.userName, preCheckOrderDetails: [line] };
      return { storage: true, order: { ...checkOrderSlice.initialState.order, ...place, ...by } };
    },
    change: (state) => ({ ...state, order: { ...state.order, checkOrderMemo: '改' } }),
  }),
  '调入单复核 (多人)': one({
    slice: branchReviewSlice,
    kind: { ...branchReviewKind, checks: [] },
    path: 'saveOrUpdateCheckOrder',
    documents: '',
    records: numberedBy('orderFid', reviewShares),
    begin: ({ world }) => {
      const received = world.documents('transferIn');
      const order = received.read(received.find({ orderState: 2 })[0]!.orderFid) as never;
      const { reducer, actions, initialState } = branchReviewSlice;
      return reducer(initialState, actions.setState({ orders: [order], multiReviewOrderFid: '' }));
    },
    change: (state) => ({ ...state, items: state.items.map((line) => ({ ...line, checkUseQty: line.itemUseQty })) }),
    changed: { details: expect.arrayContaining([expect.not.objectContaining({ checkUseQty: 0 })]) },
  }),
  调出单复核: one({
    slice: storehouseReviewSlice,
    kind: { ...reviewKind, checks: [] },
    path: 'transferOutOrder/saveOrUpdate',
    documents: '',
    records: ({ world }) => {
      const transfers = world.documents('transferOut');
      return transfers.find({ limit: 10_000 }).map(({ orderFid }) => transfers.read(orderFid));
    },
    begin: (office) => ({ order: pendingIn(office, 'transferOut') as never, storage: true }),
    change: ({ order, ...state }) => {
      const details = order.details.map((line) => ({ ...line, checkUseQty: line.itemUseQty }));
      return { ...state, order: { ...order, details } };
    },
    changed: { details: expect.not.arrayContaining([expect.objectContaining({ checkUseQty: 0 })]) },
  }),
  退筐单: one({
    slice: basketReturnSlice,
    kind: { ...basketReturnKind, checks: [] },
    path: 'basketReturnOrder/saveAndAudit',
    documents: 'basketReturn',
    records: numberedBy('basketReturnOrderFid', basketReturns),
    begin: () => {
      const client = { branchNum: 2, wmsClientNum: 7011, wmsClientName: '人民路店' };
      const baskets = [{ _id: '1', containerNum: 501, containerName: '蓝色大筐', containerPrice: 20, returnQty: 3 }];
      return { ...basketReturnSlice.initialState, client, baskets } as never;
    },
    // What the centre has got stays as it is.
    change: (state) => state,
    changed: {},
  }),
  调价单: one({
    slice: posPriceAdjustmentSlice,
    kind: { ...tillPriceKind, checks: [] },
    path: 'priceadjustment.save',
    documents: 'tillPriceAdjustment',
    begin: (office) => ({
      ...noPriceAdjustment,
      details: [createTillPriceLine({ goods: milkOf(office) })],
      appliedBranches: [{ branchNum: 11, branchName: '人民路店' }],
      effectiveDate: '2026-12-24 10:11:12',
      level: ['LEVEL_1'],
    }),
    change: (state) => ({ ...state, priceAdjustmentReturnType: 'BY_POS_ITEM' as const }),
    changed: { returnType: 'BY_POS_ITEM' },
  }),
  促销特价: promotion(activity, 'promoteActivity', { totalLimit: 9 }, { policyPromotionTotalLimit: 9 }),
  超额折扣: promotion(amountOffer, 'amountOffer', { billMoney: 9 }, { policyDiscountBillMoney: 9 }),
  超量特价: promotion(quantityOffer, 'quantityOffer', { append: true }, { promotionQuantityAppend: true }),
  价签申请单: one({
    slice: posPriceTagSlice,
    kind: { ...priceTagKind, checks: [] },
    path: 'pricetagrequest.save',
    documents: 'priceTagRequest',
    begin: (office) => {
      const item = milkOf(office);
      return { memo: '', details: [{ itemNum: item.itemNum, itemName: item.itemName, itemAmount: 3, item }] };
    },
    change: (state) => ({ ...state, memo: '改' }),
    // A saved request can't be changed.
    changed: {},
  }),
  售后申请单: one({
    slice: claimSlice,
    kind: { ...claimKind, checks: [] },
    path: 'whsinnerorder.saveorupdate',
    documents: 'afterSales',
    begin: (office) => {
      const { setting, user } = getSession();
      const whsInnerOrderDetails = [
        { ...createWholesaleReturnLine(milkOf(office), setting, user), itemUseQty: 1, itemQty: 12 },
      ];
      const { order } = claimSlice.initialState;
      return { order: { ...order, branchNum: 2, clientFid: 'C001', whsInnerOrderDetails } };
    },
    change: (state) => ({ order: { ...state.order, innerOrderMemo: '改' } }),
  }),
};

/** How earlier versions have stored a draft, where it was otherwise. */
const OLDER: Record<string, (stored: never) => object> = {
  transferConfirm: ({ orderFids: _, ...state }: object & { orderFids: string[] }) => state,
  assembleSplit: ({ orders: [order] }: { orders: object[] }) => ({ order, orders: [] }),
  purchaseBack: ({ order: { images: _, ...order }, ...state }: { order: { images: object[] } }) => ({
    ...state,
    order,
  }),
  posPriceTag: ({ memo: _, ...state }: { memo: string }) => state,
  posPriceAdjustment: ({ number: _, ...state }: { number: string }) => ({
    ...state,
    appliedBranches: [{ branch_num: 11, branch_name: '人民路店' }],
    level: [{ value: 'LEVEL_1', label: '标准售价' }],
    noticeTimeTypes: [{ value: 'AUDIT', label: '审核通过' }],
  }),
  zorvaneProductPrice: ({ order: { scopes: _, ...order }, ...state }: PriceOrderState) => ({
    ...state,
    order: {
      ...order,
      details: order.details.map(({ typed: __, ...line }) => ({ ...line, std_price: 9, inventory_amount: 0 })),
    },
  }),
};

const contents = (office: BackOffice, { documents, records }: Pick<Case<never>, 'documents' | 'records'>): Fields[] =>
  records?.(office) ?? office.world.documents(documents).find({ limit: 10_000 });

/** The app ends and starts again: what is left is what lies on the device. */
const restarted = <State>({ slice, get }: DocumentStore<State>): DocumentStore<State> => {
  const stored = JSON.parse(JSON.stringify(toStored(slice, get())));
  return createDocument(slice, 'again', toState(slice, stored) as State);
};

/** Their lists don't tell who has made a record: an equal one counts as one's own. */
const UNSIGNED = ['余额充值', '退款申请', '前台用户', '价签申请单'];

type Fault = 'request' | 'reply' | 'refused';

/** A document with a price that isn't a full cent, and a remark with a blank behind it. */
const odd = <State>(state: State): State =>
  JSON.parse(JSON.stringify(state), (name, value) => {
    if (/^item(Use)?Price$/.test(name)) return value / 3;
    return /^(item|innerOrderDetail)Memo$/.test(name) ? '轻放 ' : value;
  });

/** What a back office makes of it: cents, no blanks, nothing where there was an empty text, and lines in another order. */
const asStored = (state: unknown): unknown =>
  JSON.parse(JSON.stringify(state), (_, value) => {
    if (typeof value === 'number') return Math.round(value * 100) / 100;
    if (typeof value === 'string') return value.trim() || undefined;
    return Array.isArray(value) ? value.reverse() : value;
  });

/** What the user says to the questions of a save. */
const answers = () =>
  ({
    say: jest.fn<void, [string]>(),
    saveAgain: jest.fn<Promise<boolean>, [boolean]>(async () => false),
    dropChanges: jest.fn<Promise<boolean>, [string]>(async () => true),
    replace: jest.fn<Promise<boolean>, Parameters<SaveTalk['replace']>>(async () => false),
  }) satisfies SaveTalk;

describe.each(Object.entries(kinds))('%s', (name, declared) => {
  const { slice, kind, path, documents, records, begin, change, changed = { orderMemo: '改' }, isSingle } = declared;
  const begun = begin(openBackOffice()) as { images?: object[]; order?: { images?: object[] } };
  const isNew = !kind.number?.get(begun as never);
  // Deliveries store theirs with the receipt that follows, and the centre those of baskets.
  const hasPictures =
    ('images' in begun || 'images' in (begun.order ?? {})) && !['delivery', 'basketReturn'].includes(documents);
  let office: BackOffice;
  let document: DocumentStore<never>;
  let known: Set<string>;
  const talk = answers();

  const start = () => {
    office = openBackOffice();
    known = new Set(contents(office, declared).map(({ orderFid }) => orderFid as string));
    document = createDocument(slice, 'new', begin(office));
    jest.clearAllMocks();
  };
  beforeEach(start);
  const made = () => contents(office, declared).filter(({ orderFid }) => !known.has(orderFid));
  const press = (audit: boolean) => saveDocument(kind, document, { audit }, talk);
  const drop = (what: 'request' | 'reply') => void office.faults.push({ path, method: 'POST', drop: what, times: 1 });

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

  if (kind.number && kind.numberIn)
    test('keeps its number when a later reply names none', async () => {
      const saved = await press(false);
      document.set(change(document.get()));
      office.faults.push({ path, reply: { code: 0 }, times: 1 });
      await press(false).catch(() => {});
      expect(saved?.number).toBeTruthy();
      expect(kind.number!.get(document.get())).toBe(saved!.number);
    });

  if (slice.stored)
    test('an unfinished one of an earlier version is found, and saved once', async () => {
      const stored = JSON.parse(JSON.stringify(toStored(slice, document.get())));
      const older = OLDER[slice.key]?.(stored as never) ?? stored;
      document = createDocument(slice, 'older', toState(slice, older) as never);
      const asNow = toState(slice, stored);
      expect(slice.work?.(document.get())).toEqual(slice.work?.(asNow as never));
      expect(Object.keys(document.get())).toEqual(expect.arrayContaining(Object.keys(asNow)));
      if (slice.key === 'zorvaneProductPrice')
        expect(document.get()).toMatchObject({ order: { scopes: ['STD_PRICE'], details: [{ typed: ['std_price'] }] } });
      drop('reply');
      await expect(press(true)).rejects.toThrow();
      document = restarted(document);
      later();
      await press(true);
      expect(made()).toHaveLength(1);
    });

  if (hasPictures)
    test('pictures that failed are sent alone afterwards', async () => {
      const state = document.get() as typeof begun;
      const images = [{ url: 'file:a.png', local: { name: 'a.png', mime: 'image/png' }, deleted: false }];
      document.set(
        ('images' in state ? { ...state, images } : { ...state, order: { ...state.order, images } }) as never,
      );
      office.faults.push({ path: 'systemImageUploads', drop: 'request', times: 1 });
      await expect(press(true)).rejects.toThrow(FollowError);
      const sent = () => office.requests.filter((request) => request.path.includes(path)).length;
      const before = sent();
      await press(true);
      expect([sent(), made().length, office.world.pictures.length]).toEqual([before, 1, 1]);
    });

  if (!records && kind.numberIn)
    test('what a colleague has audited meanwhile stays as it is', async () => {
      const saved = await press(false);
      office.world.documents(documents).audit(saved!.number, '王芳');
      const held = made();
      document.set(change(document.get()));
      // Refused, unless the kind notices before it sends.
      await press(false).catch(() => {});
      expect(made()).toEqual(held);
    });

  test('one whose reply was lost before the weekend is not made again after it', async () => {
    jest.useFakeTimers({ advanceTimers: true });
    start();
    drop('reply');
    await expect(press(false)).rejects.toThrow();
    jest.setSystemTime(Date.now() + 3 * 86_400_000);
    signInAs(office, '陈晨', getSession().user);
    await press(false);
    jest.useRealTimers();
    expect(made()).toHaveLength(1);
  });

  const likenesses = UNSIGNED.includes(name) ? ['similar'] : ['similar', 'equal'];
  if (kind.find && !isSingle)
    test.each(likenesses)(
      'one that a colleague has made meanwhile, and which is %s, is not taken for it',
      async (likeness) => {
        drop('request');
        await expect(press(true)).rejects.toThrow();
        const own = getSession();
        signInAs(office, '老钱', { branchNum: 2 });
        const equal = JSON.stringify(toStored(slice, begin(office)));
        const other = JSON.parse(likeness === 'equal' ? equal : equal.replace(FIGURES, '"$1":$27'));
        await kind.send(toState(slice, other) as never, { audit: false }, { arrived: 0, report() {} });
        bindPlainSession(own);
        const [theirs] = made();
        later();
        await press(true);
        expect(made()).toHaveLength(2);
        const stateOf = ({ orderFid, orderState }: Fields) => [orderFid, orderState];
        expect(made().map(stateOf)).toContainEqual(stateOf(theirs!));
      },
    );

  const isMadeAnew = !records && !kind.savesOnce && !isSingle && isNew && kind.numberIn;
  if (isMadeAnew)
    test('one that a colleague has deleted meanwhile is made anew', async () => {
      const saved = await press(false);
      office.world.documents(documents).remove(saved!.number);
      document.set(change(document.get()));
      // The user hears of it before.
      for (const _ of ['refused', 'told', 'made']) await press(false).catch(() => {});
      expect(talk.say).toHaveBeenCalledWith(expect.stringContaining('已被删除'));
      expect(made()).toHaveLength(1);
    });

  test('is saved although the reply holds nothing', async () => {
    const { send } = kind;
    jest.spyOn(kind, 'send').mockImplementationOnce(async (...sent) => {
      await send(...sent);
      return undefined as never;
    });
    await press(false);
    expect(made()).toHaveLength(1);
  });

  if (kind.read && isNew && !kind.audit)
    test('what a colleague has corrected since a reply was lost stays until the user knows', async () => {
      const { send } = kind;
      // A count arrives in pages: the reply to the last one is lost.
      jest.spyOn(kind, 'send').mockImplementationOnce(async (...sent) => {
        await send(...sent);
        throw new RequestError('网络连接异常');
      });
      await expect(press(false)).rejects.toThrow();
      const number = made()[0]!.orderFid;
      office.world.documents(documents).note(number, changed);
      later();
      await press(true);
      // Money is found by its amount. Where a colleague has corrected that, the user says whether it is the same.
      const isFound = !talk.saveAgain.mock.calls.length;
      const asked = talk.replace.mock.calls.map(([about, changes]) => [about, ...changes.filter(Boolean)]);
      expect(asked).toEqual(isFound ? [[number, '单据备注：现为改，保留您的修改则为--']] : []);
      expect(made()).toMatchObject([changed]);
      if (!isFound) return;
      talk.replace.mockResolvedValueOnce(true);
      await press(true);
      expect(made()).not.toMatchObject([changed]);
    });

  if (kind.read && isNew)
    test.each<(Fault | undefined)[]>([
      [undefined, undefined, undefined],
      ['refused', 'refused', undefined],
      ['reply', 'reply', 'refused'],
      ['reply', 'request', 'reply'],
      ['request', 'refused', 'reply'],
    ])('who works alone hears nothing of changes of others (%s, %s, %s)', async (...faults) => {
      const read = async (doc: never) => asStored(await kind.read!(doc)) as never;
      document.set(odd(document.get()));
      for (const fault of [...faults, undefined]) {
        const isRefused = fault === 'refused';
        if (isRefused) office.faults.push({ path, reply: { code: 1, msg: '库存不足' }, times: 1 });
        else if (fault) drop(fault);
        const pressed = saveDocument({ ...kind, read }, document, { audit: isRefused }, talk);
        if (fault) await expect(pressed).rejects.toThrow();
        else expect(await pressed).toBeDefined();
        later();
        document = restarted(document);
        document.set(change(document.get()));
      }
      expect(talk.replace).not.toHaveBeenCalled();
      expect(made()).toHaveLength(1);
    });

  if (kind.find && isNew)
    test('is not sent while nobody can tell what is there already', async () => {
      jest.spyOn(kind, 'find').mockRejectedValueOnce(new RequestError('网络连接异常'));
      await expect(press(true)).rejects.toThrow('网络连接异常');
      expect(made()).toHaveLength(0);
      drop('reply');
      await expect(press(true)).rejects.toThrow();
      later();
      await press(true);
      expect(made()).toHaveLength(1);
    });

  test('is made once where the back office acts long after the connection broke', async () => {
    jest.useFakeTimers();
    start();
    office.faults.push({ path, late: 9_000, times: 1 });
    for (const wait of [3_000, 60_000]) {
      const pressed = press(true).catch(() => {});
      await jest.advanceTimersByTimeAsync(wait);
      await pressed;
    }
    jest.useRealTimers();
    expect(made()).toHaveLength(1);
  });

  test.each(['request', 'reply'] as const)(
    'a lost %s makes no second one, nor does a restart or a change',
    async (lost) => {
      drop(lost);
      await expect(press(true)).rejects.toThrow();
      document = restarted(document);
      later();
      await press(true);
      // Nothing was changed in between.
      expect(talk.dropChanges).not.toHaveBeenCalled();
      // Without a request id, and where nothing can be looked for, nobody knows, and the user is asked.
      const isAsked = talk.saveAgain.mock.calls.length > 0;
      expect(isAsked).toBe(isNew && !kind.requestId && !kind.find);
      expect(made()).toHaveLength(isAsked && lost === 'request' ? 0 : 1);

      known = new Set(contents(office, declared).map(({ orderFid }) => orderFid as string));
      document = createDocument(slice, 'other', begin(office));
      drop(lost);
      await expect(press(false)).rejects.toThrow();
      document.set(change(document.get()));
      later();
      await press(false);
      expect(made()).toHaveLength(isAsked && lost === 'request' ? 0 : 1);
      if (!isAsked) expect(made()[0]).toMatchObject(changed);
    },
  );
});

test.each(['充值单', '退款申请', '价签申请单'])(
  '%s: one that was made void after a lost reply is made anew',
  async (name) => {
    const office = openBackOffice();
    const declared = kinds[name]!;
    const { slice, kind, path, documents, begin } = declared;
    const known = contents(office, declared).map(({ orderFid }) => orderFid);
    const made = () => contents(office, declared).filter(({ orderFid }) => !known.includes(orderFid));
    const document = createDocument(slice, 'new', begin(office));
    const talk = answers();
    const press = () => saveDocument(kind, document, { audit: false }, talk);
    office.faults.push({ path, drop: 'reply', times: 1 });
    await expect(press()).rejects.toThrow();
    if (documents) office.world.documents(documents).move(made()[0]!.orderFid, ['making'], 'void');
    else
      for (const list of [accountRecharges, fundRefunds]) for (const row of list(office.world)) row.state = 'CANCELED';
    later();
    await press();
    expect(made()).toHaveLength(2);
  },
);

test.each([
  ['收货单', 'itemLotNumber', 'L1', 'L2'],
  ['收货单', 'itemProductDate', '2026-12-01', '2026-12-02'],
  ['采购退货单', 'itemProductDate', '2026-12-01 00:00:00', '2026-12-02'],
  ['调出单', 'itemTare', 1, 2],
  ['盘点单', 'itemLotNumber', 'L1', 'L2'],
  ['内部申请单', 'innerOrderDetailLotNumber', 'L1', 'L2'],
])(
  '%s: the %s that a colleague has corrected since a reply was lost is asked about',
  async (name, field, own, theirs) => {
    const office = openBackOffice();
    const { slice, kind, documents, begin, change } = kinds[name]!;
    const known = contents(office, kinds[name]!).map(({ orderFid }) => orderFid);
    const withField = (state: unknown, value: unknown) =>
      JSON.parse(JSON.stringify(state), (_, each) =>
        each?.itemNum && !each.details ? { ...each, [field]: value } : each,
      );
    const document = createDocument(slice, 'new', withField(begin(office), own) as never);
    const talk = answers();
    const press = () => saveDocument(kind, document, { audit: false }, talk);
    // A count arrives in pages: the reply to the last one is lost.
    const { send } = kind;
    jest.spyOn(kind, 'send').mockImplementationOnce(async (...sent) => {
      await send(...sent);
      throw new RequestError('网络连接异常');
    });
    await expect(press()).rejects.toThrow();
    const { orderFid } = contents(office, kinds[name]!).find((each) => !known.includes(each.orderFid))!;
    const stored = office.world.documents(documents);
    stored.note(orderFid, withField(stored.read(orderFid), theirs));
    later();
    document.set(change(document.get()));
    await press();
    expect(talk.replace).toHaveBeenCalledTimes(1);
    expect(JSON.stringify(stored.read(orderFid))).toContain(JSON.stringify({ [field]: theirs }).slice(1, -1));
  },
);

test('what a colleague has received of a delivery meanwhile is not taken for what was received here', async () => {
  const office = openBackOffice();
  const { slice, kind, path, begin } = kinds.调拨收货!;
  const document = createDocument(slice, 'new', begin(office));
  const talk = answers();
  const press = () => saveDocument(kind, document, { audit: true }, talk);
  office.faults.push({ path, drop: 'request', times: 1 });
  await expect(press()).rejects.toThrow();
  const { items, ...rest } = begin(office) as TransferReceiving;
  const first = { ...rest, items: items.slice(0, 1) } as never;
  await kind.send(first, { audit: true }, { arrived: 0, report() {} });
  later();
  expect(await press()).toBeUndefined();
  expect(talk.saveAgain).toHaveBeenCalledTimes(1);
});

test('every kind of unfinished document is among them', () => {
  // A count and a delivery are saved from two slices each.
  const others = ['stockTaking', 'deliveryReceipt'];
  const tested = Object.values(kinds).map(({ slice }) => slice.key);
  const drafts = slices.filter(({ work }) => work).map(({ key }) => key);
  expect(drafts.filter((key) => ![...tested, ...others].includes(key))).toEqual([]);
});
