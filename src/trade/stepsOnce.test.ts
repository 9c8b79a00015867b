import {
  createUserCenterApplyService,
  handleUserCenterApplyService,
  readUserCenterApplyService,
} from '#/services/user/userCenterService';
import { deleteBranchFeeDetail } from '#/trade/branch/fee/branchFeeService';
import { preClientSettlementDelete } from '#/trade/fund/advanceReceipt/preClientSettlementService';
import { preSettlementDelete } from '#/trade/fund/advanceReceipt/preSettlementService';
import * as company from '#/trade/goods/company/newGoodsInfoService';
import { addTemplate } from '#/trade/goods/search/myFavoriteService';
import { bale } from '#/trade/mall/activity/bale';
import { deleteLiveProduct, getliveProducts, liveImportProduct } from '#/trade/mall/live/liveRoomService';
import { deleteAssembleSplitOrder } from '#/trade/production/assembly/assembleSplitService';
import { deleteBranchProcess } from '#/trade/production/receipt/branchProcessService';
import { deleteProductionReceipt } from '#/trade/production/receipt/productionReceipt';
import { cancelPurchaseOrder, cancelSupplierOrder, deletePurchaseOrder } from '#/trade/purchase/order/purchaseService';
import { prePayDelete } from '#/trade/purchase/prepayment/supplierPrepayService';
import { deleteReceiveOrder } from '#/trade/purchase/receipt/receiveService';
import { deleteBackOrder } from '#/trade/purchase/return/returnService';
import { deleteSupplier } from '#/trade/purchase/supplier/supplierService';
import { deleteRequisition, voidRequisition } from '#/trade/requisition/requisitionSteps';
import { deleteAdjustOrder } from '#/trade/stock/adjustment/inventoryAdjustService';
import {
  cancelInventoryBusiness,
  deleteInventoryBusiness,
  getInventoryBusiness,
} from '#/trade/stock/carry/stockCarryService';
import type { StockTakingOrder } from '#/trade/stock/count/stockTaking';
import { deleteStockTakingOrder } from '#/trade/stock/count/stockTakingService';
import { authorizeCodeLoginNew, authorizeCodeUnbindNew } from '#/trade/till/account/authorizeCodeService';
import { appUserDelete } from '#/trade/till/account/frontUserService';
import * as tillPrices from '#/trade/till/priceAdjustment/priceAdjustmentService';
import {
  priceTagRequestAudit,
  priceTagRequestCancel,
  priceTagRequestPrint,
} from '#/trade/till/priceTag/priceTagRequestService';
import { activity } from '#/trade/till/promotion/activity';
import { amountOffer } from '#/trade/till/promotion/amountOffer';
import { quantityOffer } from '#/trade/till/promotion/quantityOffer';
import { approveAll } from '#/trade/transfer/application/applicationDocument';
import * as inner from '#/trade/transfer/application/innerOrderService';
import type { InnerOrder } from '#/trade/transfer/application/internalApply';
import { confirmWMSOrder, deleteTransferInOrder } from '#/trade/transfer/in/chainTransferService';
import { deleteTransferOutOrder } from '#/trade/transfer/out/transferOutService';
import {
  approveApplication,
  completeAccess,
  missingAccess,
  rejectApplication,
  withdrawApplication,
} from '#/trade/user/application/approval';
import { deleteBooking, voidBooking } from '#/trade/wholesale/booking/bookingSteps';
import { deleteWholesaleBackOrder } from '#/trade/wholesale/return/wholesaleBackService';
import { deleteSaleOrder } from '#/trade/wholesale/sale/saleService';
import { branchCosts } from '#backoffice/areas/companyBranches';
import { brandsOf, categoriesOf, companyUnits, goodsDepartments } from '#backoffice/areas/companyGoods';
import { templatesOf } from '#backoffice/areas/goodsQueries';
import { activitiesIn } from '#backoffice/areas/mallActivities';
import { liveRooms } from '#backoffice/areas/mallLive';
import { tillAccounts } from '#backoffice/areas/tillAccounts';
import { appSettings, newCompanyUsers, newVioUsers } from '#backoffice/areas/userApplications';
import type { BackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { openBackOffice } from '#test/tradeOffice';

let backOffice: BackOffice;
beforeEach(() => {
  backOffice = openBackOffice();
});

/** The call that takes the step, the kind and state of a document that can take it, and what a press does. */
type Step = [call: string, kind: string, state: string, press: (document: Fields) => Promise<unknown>];
const onApplication =
  (press: (order: InnerOrder) => Promise<unknown>): Step[3] =>
  (order) =>
    press(order as InnerOrder);

const steps: Step[] = [
  ['transferOutOrder/delete', 'transferOut', '制单', ({ orderFid }) => deleteTransferOutOrder(orderFid)],
  ['transferInOrder/delete', 'transferIn', '制单', ({ orderFid }) => deleteTransferInOrder({ orderFid })],
  ['checkOrder/delete', 'stockTaking', '制单', (order) => deleteStockTakingOrder(order as StockTakingOrder)],
  ['basic/processingInOrder/delete', 'branchProcess', '制单', ({ orderFid }) => deleteBranchProcess({ orderFid })],
  ['processingInOrder/remove', 'productionReceipt', '制单', ({ orderFid }) => deleteProductionReceipt({ orderFid })],
  ['assembleSplit/delete', 'assembleSplit', '制单', ({ orderFid }) => deleteAssembleSplitOrder({ orderFid })],
  ['adjustmentOrder/delete', 'adjustment', '制单', ({ orderFid }) => deleteAdjustOrder({ orderFid })],
  ['purchaseOrder/delete', 'purchase', '制单', ({ orderFid }) => deletePurchaseOrder(orderFid)],
  ['receiveOrder/delete', 'receive', '制单', ({ orderFid }) => deleteReceiveOrder({ orderFid })],
  ['returnOrder/delete', 'return', '制单', ({ orderFid }) => deleteBackOrder({ orderFid })],
  [
    'supplierPreSettlement/delete',
    'supplierPrepay',
    '制单',
    ({ orderFid }) => prePayDelete({ preSettlementNo: orderFid }),
  ],
  [
    'innerPreSettlement/delete',
    'storeAdvance',
    '制单',
    ({ orderFid }) => preSettlementDelete({ preSettlementNo: orderFid }),
  ],
  [
    'clientpresettlement.delete',
    'clientAdvance',
    '制单',
    ({ orderFid }) => preClientSettlementDelete({ preSettlementNo: orderFid }),
  ],
  ['purchaseOrder/cancel', 'purchase', '审核', ({ orderFid }) => cancelPurchaseOrder(orderFid)],
  ['purchaseOrderNew/cancel', 'delivery', '审核', ({ orderFid }) => cancelSupplierOrder(orderFid)],
  ['innerOrder/inspect', 'innerApply', '待批复', ({ innerOrderFid }) => inner.cancelTransferApplication(innerOrderFid)],
  ['innerOrder/approve', 'innerApply', '待批复', onApplication(inner.approveTransferApplication)],
  ['innerOrder/replyAndExecute', 'innerApply', '待批复', onApplication((order) => inner.approveAndProcess(order, 21))],
  ['innerOrder/execute', 'innerApply', '批复', onApplication((order) => inner.processTransferApplication(order, 21))],
  ['innerOrder/reject', 'innerApply', '待批复', onApplication(inner.rejectTransferApplication)],
  [
    'innerOrder/return',
    'innerApply',
    '待批复',
    ({ innerOrderFid: orderFid }) => inner.backOrder({ orderFid, approveMemo: '缺图' }),
  ],
  [
    'confWMSLabel',
    'transferOut',
    '审核',
    ({ orderFid, branchNum }) => confirmWMSOrder({ wmsLabel: orderFid.replace('MO', 'WMS'), branchNum }),
  ],
  ['requestOrder/delete', 'request', '制单', ({ orderFid }) => deleteRequisition(orderFid)],
  ['requestOrder/revoke', 'request', '制单|审核', ({ orderFid }) => voidRequisition(orderFid)],
  ['wholesalebook.delete', 'wholesale', '制单', ({ orderFid }) => deleteBooking(orderFid)],
  ['wholesalebook.void', 'wholesale', '审核', ({ orderFid }) => voidBooking(orderFid)],
  ['wholesaleorder.delete', 'sale', '制单', ({ orderFid }) => deleteSaleOrder({ wholesaleOrderFid: orderFid })],
  [
    'priceadjustment.audit',
    'tillPriceAdjustment',
    'CREATED',
    ({ orderFid }) => tillPrices.priceAdjustmentAudit({ price_adjustment_fid: orderFid, login_branch_num: 99 }),
  ],
  [
    'priceadjustment.batchapply.v2',
    'tillPriceAdjustment',
    'AUDITED',
    ({ orderFid }) => tillPrices.priceAdjustmentBatchApplyV2(orderFid),
  ],
  [
    'priceadjustment.invalid',
    'tillPriceAdjustment',
    'AUDITED',
    ({ orderFid }) => tillPrices.priceAdjustmentInvalid(orderFid),
  ],
  [
    'priceadjustment.delete',
    'tillPriceAdjustment',
    'CREATED',
    ({ orderFid }) => tillPrices.priceAdjustmentDelete(orderFid),
  ],
  ...[
    { kind: activity, documents: 'promoteActivity' },
    { kind: amountOffer, documents: 'amountOffer' },
    { kind: quantityOffer, documents: 'quantityOffer' },
  ].flatMap(({ kind: { object, calls }, documents }): Step[] => [
    [`${object}.audit`, documents, 'CREATED', ({ orderFid }) => calls.audit(orderFid)],
    [`${object}.cancel`, documents, 'AUDITED', ({ orderFid }) => calls.cancel(orderFid)],
    [`${object}.delete`, documents, 'CREATED', ({ orderFid }) => calls.remove(orderFid)],
    [`${object}.cancelbatch`, documents, 'AUDITED', ({ orderFid }) => calls.cancelAll([orderFid])],
  ]),
  ['pricetagrequest.audit', 'priceTagRequest', 'CREATED', ({ orderFid }) => priceTagRequestAudit(orderFid)],
  ['pricetagrequest.print', 'priceTagRequest', 'AUDITED', ({ orderFid }) => priceTagRequestPrint(orderFid)],
  ['pricetagrequest.cancel', 'priceTagRequest', 'AUDITED', ({ orderFid }) => priceTagRequestCancel(orderFid)],
  ['delete', 'saleReturn', '制单', ({ orderFid }) => deleteWholesaleBackOrder({ orderFid })],
];

const documentIn = (kind: string, state: string): Fields =>
  backOffice.world.documents(kind).find({ orderState: state })[0]!;

/** All that a step has changed: documents are there once their kind is asked for. */
const holdings = ({ world }: BackOffice, kinds: readonly string[]) => ({
  kinds,
  documents: kinds.map((kind) =>
    world
      .documents(kind)
      .find({ limit: 10_000 })
      .map(({ orderFid, orderState, state }) => `${orderFid} ${orderState ?? state}`),
  ),
  // Texts are compared in a fraction of the time that pairs take.
  stock: [...world.stock].flatMap(([place, amount]) => (amount === undefined ? [] : `${place} ${amount}`)),
});

type Press = () => Promise<unknown>;
type Lose = (what: 'request' | 'reply' | 'connection') => void;
/** Later than a look at what has become of a step. */
const LATE = 50;

/** What can come in between. Whatever it is, the back office ends up as after one step. */
const troubles: Record<string, (press: Press, lose: Lose) => Promise<unknown>> = {
  'its request is lost': async (press, lose) => {
    lose('request');
    await expect(press()).rejects.toThrow('网络连接异常');
    await press();
  },
  'its reply is lost': async (press, lose) => {
    lose('reply');
    await press();
  },
  'it is carried out after the connection broke': async (press, lose) => {
    lose('connection');
    await expect(press()).rejects.toThrow('网络连接异常');
    await new Promise((resolve) => setTimeout(resolve, 2 * LATE));
    await press();
  },
  // So it is where the reply was lost and the app has ended since.
  'another device was faster': async (press) => {
    await press();
    await press().catch(() => {});
  },
};

/** What a fresh back office holds once somebody has pressed in this way on a document that can take the step. */
async function holdingsAfter(
  [call, kind, state, press]: Step,
  way: (press: Press, lose: Lose) => Promise<unknown>,
): Promise<ReturnType<typeof holdings>> {
  backOffice = openBackOffice();
  const asked = jest.spyOn(backOffice.world, 'documents');
  const found = documentIn(kind, state);
  const document =
    kind === 'innerApply' ? approveAll(await inner.getTransferApplication({ orderFid: found.orderFid })) : found;
  await way(
    () => press(document),
    (what) =>
      void backOffice.faults.push({
        path: call,
        times: 1,
        ...(what === 'connection' ? { late: LATE } : { drop: what }),
      }),
  );
  return holdings(backOffice, [...new Set(asked.mock.calls.map(([name]) => name))].sort());
}

describe('a step is taken once', () => {
  // Most of the time goes into filling a back office, so each step is taken only once without trouble.
  describe.each(steps)('%s', (...step) => {
    let once: ReturnType<typeof holdings>;
    beforeAll(async () => {
      once = await holdingsAfter(step, (press) => press());
      expect(once).not.toEqual(holdings(openBackOffice(), once.kinds));
    });

    test.each(Object.keys(troubles))('when %s', async (trouble) => {
      expect(await holdingsAfter(step, troubles[trouble]!)).toEqual(once);
    });
  });
});

test('a refusal stands when the first try never arrived, and when there was none', async () => {
  const { orderFid } = documentIn('transferOut', '制单');
  backOffice.faults.push({ path: 'transferOutOrder/delete', drop: 'request', times: 1 });
  await expect(deleteTransferOutOrder(orderFid)).rejects.toThrow('网络连接异常');
  backOffice.faults.push({ path: 'transferOutOrder', status: 403, times: 2 });
  await expect(deleteTransferOutOrder(orderFid)).rejects.toThrow('您没有权限操作');
  backOffice.world.documents('transferOut').audit(orderFid, '王芳');
  await expect(deleteTransferOutOrder(orderFid)).rejects.toThrow('单据已审核');
  await expect(deleteTransferOutOrder('MO0')).rejects.toThrow('不存在');
});

test('a carry-forward is taken back and deleted once', async () => {
  const [order] = await getInventoryBusiness({
    branchNums: '2',
    dateFrom: '2026-11-01',
    dateTo: '2026-12-31',
    offset: 0,
    limit: 1,
  });
  for (const [call, press] of [
    ['cancelCarry', cancelInventoryBusiness],
    ['stockCarry/delete', deleteInventoryBusiness],
  ] as const) {
    backOffice.faults.push({ path: call, drop: 'reply', times: 1 });
    await press(order!);
  }
});

test('a supplier is deleted once', async () => {
  const { supplierNum } = backOffice.world.suppliers[0]!;
  backOffice.faults.push({ path: 'deleteSupplier', drop: 'reply', times: 1 });
  await deleteSupplier(99, supplierNum);
  await expect(deleteSupplier(99, 0)).rejects.toThrow();
});

test('a cashier is unbound and deleted once', async () => {
  await authorizeCodeLoginNew({ user_code: 'S11-1', password: 'demo1234' });
  for (const [call, press] of [
    ['unbindnew', authorizeCodeUnbindNew],
    ['appuser.delete', appUserDelete],
  ] as const) {
    backOffice.faults.push({ path: call, drop: 'reply', times: 1 });
    await press({ app_user_num: 1 });
  }
  expect(tillAccounts(backOffice.world).map(({ appUserNum }) => appUserNum)).not.toContain(1);
});

test.each<[string, () => Promise<unknown>, () => number]>([
  [
    'category.create',
    () => company.createCategory({ category_code: '77', category_name: '花卉', pinyin: 'HH', level: 1 } as never),
    () => categoriesOf(backOffice.world).length,
  ],
  [
    'brand.create',
    () => company.brandAdd({ brand_code: '77', brand_name: '花语', brand_pinyin: 'HY' }),
    () => brandsOf(backOffice.world).length,
  ],
  [
    'department.create',
    () =>
      company.createProductDepartment({
        item_department_code: '77',
        item_department_name: '花卉部',
        enabled_flag: true,
      }),
    () => goodsDepartments(backOffice.world).length,
  ],
  [
    'unit.create',
    () =>
      company.unitAdd({
        unit_code: '77',
        unit_name: '束',
        convert_rate: 1,
        convert_type: 'FIXED',
        unit_group_id: '1',
        unit_group_name: '包装',
        default_flag: false,
      }),
    () => companyUnits(backOffice.world).length,
  ],
  [
    'posItemFlag/save',
    () => addTemplate({ itemFlagName: '鲜花', branchNum: 11, itemNums: [] }),
    () => templatesOf(backOffice.world).length,
  ],
])('%s makes one record, also when its reply was lost', async (path, make, count) => {
  const before = count();
  backOffice.faults.push({ path, drop: 'reply', times: 1 });
  await make();
  expect(count()).toBe(before + 1);
});

test('an activity of the mall is stopped and deleted once', async () => {
  const [running, waiting] = activitiesIn(backOffice.world, 'balepromotion') as [Fields, Fields];
  for (const [call, press] of [
    ['balepromotion.cancel', () => bale.calls.stop(running.id)],
    ['balepromotion.delete', () => bale.calls.remove(waiting.id)],
  ] as const) {
    backOffice.faults.push({ path: call, drop: 'reply', times: 1 });
    await press();
  }
  expect(activitiesIn(backOffice.world, 'balepromotion')).toHaveLength(2);
});

test('goods join a live room once, and leave it once', async () => {
  const [room] = liveRooms(backOffice.world);
  const id = room!.id;
  room!.goods = [];
  const [goods] = await getliveProducts({ states: ['AUDITED'], show_name: '', platform: 'WEAPP' });
  const product_id = goods!.id;
  for (const [call, press, left] of [
    ['newlive.importproduct', () => liveImportProduct({ id, product_ids: [product_id] }), 1],
    ['newlive.deleteproduct', () => deleteLiveProduct({ id, product_id }), 0],
  ] as const) {
    backOffice.faults.push({ path: call, drop: 'reply', times: 1 });
    await press().catch(press);
    expect(room!.goods).toHaveLength(left);
  }
});

test('a cost of a branch is deleted once', async () => {
  const costs = branchCosts(backOffice.world);
  const before = costs.length;
  const { id, archive_date, branch_id } = costs[0]!;
  backOffice.faults.push({ path: 'cost.detail.delete', drop: 'reply', times: 1 });
  const press = () => deleteBranchFeeDetail({ id, archive_date, branch_id });
  await press();
  expect(costs).toHaveLength(before - 1);
});

test('what is decided about an application counts once', async () => {
  const wish = { name: '刘一', phone: '13911112222', branch_id: 911, roles: [2], app_types: ['VIO'] };
  const { id } = await createUserCenterApplyService({ ...wish, exists_flag: true, type: 'NORMAL', settings: [] });
  const lose = () => void backOffice.faults.push({ path: 'user.apply.handle', drop: 'reply', times: 1 });
  for (const take of [withdrawApplication, rejectApplication]) {
    await handleUserCenterApplyService({ id }, 'commit');
    lose();
    await take({ id });
  }
  const application = await readUserCenterApplyService({ id });
  expect(application.state).toBe('REJECTED');
  await expect(approveApplication(application)).rejects.toThrow('申请单状态已改变');
});

test('an approved user gets one account, also when the reply about it was lost', async () => {
  const wish = { name: '刘一', phone: '13911112222', branch_id: 911, roles: [2], app_types: ['VIO', 'FUND'] };
  const { id } = await createUserCenterApplyService({ ...wish, exists_flag: true, type: 'NORMAL', settings: [] });
  await handleUserCenterApplyService({ id }, 'commit');
  backOffice.faults.push({ path: 'vio.user.save', drop: 'reply', times: 1 });
  await expect(approveApplication(await readUserCenterApplyService({ id }))).rejects.toThrow('网络连接异常');
  const application = await readUserCenterApplyService({ id });
  await completeAccess(application);
  expect([newCompanyUsers, newVioUsers, appSettings].map((made) => made(backOffice.world).length)).toEqual([1, 1, 1]);
  expect(await missingAccess(application)).toEqual([]);
});

test('without the reply to the approval all is opened but the account that needs the number of the person', async () => {
  const wish = { name: '刘二', phone: '13911113333', branch_id: 911, roles: [2], app_types: ['VIO', 'FUND'] };
  const { id } = await createUserCenterApplyService({ ...wish, exists_flag: true, type: 'NORMAL', settings: [] });
  await handleUserCenterApplyService({ id }, 'commit');
  backOffice.faults.push({ path: 'user.apply.handle', drop: 'reply', times: 1 });
  const application = await readUserCenterApplyService({ id });
  await expect(approveApplication(application)).rejects.toThrow('请在零售后台新建该用户');
  expect([newVioUsers, appSettings].map((made) => made(backOffice.world).length)).toEqual([0, 1]);
  expect(await missingAccess(application)).toEqual([]);
});
