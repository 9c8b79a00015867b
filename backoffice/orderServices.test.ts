import { intercept } from '#/services/http/accessToken';
import { request } from '#/services/http/httpClient';
import { errorCode } from '#/services/http/reply';
import { setTransport } from '#/services/http/wire';
import { onlineorderFindCountOmsV2, onlineorderFindOms } from '#/services/mall/omsOrderService';
import * as mall from '#/services/mall/zorvaneMallService';
import * as mallOrders from '#/services/mall/zorvaneOrderService';
import { getSession } from '#/services/session/session';
import type { User } from '#/services/session/user';
import * as inner from '#/trade/internalApply/innerOrderService';
import { type InnerOrder, createApplicationLine as innerLine } from '#/trade/internalApply/internalApply';
import { emptyAdjustment } from '#/trade/inventory/inventoryAdjust';
import * as adjustments from '#/trade/inventory/inventoryAdjustService';
import * as reserves from '#/trade/request/branchReserve';
import type { CartOrder } from '#/trade/request/cart';
import * as calendar from '#/trade/request/requestCalendarService';
import { createRequestLine as requestLine } from '#/trade/request/requestLine';
import * as requests from '#/trade/request/requestOrderService';
import type { CheckOrder } from '#/trade/stockTaking/checkOrder';
import type { StockTakingOrder } from '#/trade/stockTaking/stockTaking';
import * as counts from '#/trade/stockTaking/stockTakingService';
import { emptyTransferOut } from '#/trade/transferOut/transferOut';
import * as out from '#/trade/transferOut/transferOutService';
import { createTransferLine as outLine } from '#/trade/transferOut/transferPrices';
import type { WhsInnerOrder } from '#/trade/wholesale/wholesaleDrafts';
import { createWholesaleLine as bookLine, createSaleLine, type WholesaleGoods } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder, WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';
import * as whs from '#/trade/wholesale/wholesaleService';
import { bindPlainSession } from '#test/wire';
import { storeUser } from './areas/center';
import { type BackOffice, createBackOffice } from './backOffice';

let backOffice: BackOffice;
intercept(request);

/** Signs somebody in, without the road that leads there. */
function beUser(name: string, own: Partial<User> = {}) {
  const account = backOffice.world.accounts.find((each) => each.name === name)!;
  const user = { ...storeUser(account, backOffice.world), ...own } as unknown as User;
  bindPlainSession({ user, login: backOffice.world.tokens.issue(account) });
}

beforeEach(() => {
  backOffice = createBackOffice();
  setTransport(backOffice.handle);
  beUser('陈晨', { branchNum: 2 });
});

const milk = () => backOffice.world.goods.find(({ itemName }) => itemName === '纯牛奶200ml') as WholesaleGoods;
const rules = () => [getSession().setting, getSession().user] as const;

/** Three of the use unit. */
const counted = <Line extends { itemUseRate: number; itemUsePrice: number }>(line: Line) => ({
  ...line,
  itemUseQty: 3,
  itemQty: 3 * line.itemUseRate,
  itemMoney: 3 * line.itemUsePrice,
});

interface Walk {
  /** Answers the number of the saved document. */
  save(isAudit: boolean): Promise<string | undefined>;
  list(): Promise<{ orderFid: string }[]>;
  /** Goods and quantity of the first line. */
  read(id: string): Promise<[itemNum?: number, useQty?: number]>;
  remove?(id: string): Promise<unknown>;
  void?(id: string): Promise<unknown>;
}

const client = { branchNum: 2, storehouseNum: 21, clientFid: 'C001' };
const complaint = () => {
  const line = counted({ ...createSaleLine(milk(), ...rules()), innerOrderDetailProductingDate: '' });
  return {
    ...client,
    innerOrderFid: '',
    innerOrderReason: '少发',
    whsInnerOrderDetails: [line],
  } as unknown as WhsInnerOrder;
};
const application = () => {
  const line = { ...innerLine(milk()), innerOrderDetailUseQty: 3, innerOrderDetailQty: 3 };
  return {
    branchNum: 11,
    outBranchNum: 12,
    storehouseNum: 111,
    innerOrderType: '直调申请',
    innerOrderDetails: [line],
  } as unknown as InnerOrder;
};

const walks: Record<string, Walk> = {
  'transfer-out orders': {
    save: (isAudit) => {
      const details = [counted(outLine(milk(), getSession().setting, 'transfer'))];
      const head = { outBranchNum: 2, branchNum: 11, storehouseNum: 21 };
      return out.saveTransferOutOrder({ ...emptyTransferOut, ...head, details }, isAudit);
    },
    list: () => out.getTransferOutOrders(1, 5),
    read: async (id) => {
      const [line] = (await out.getTransferOutOrder(id)).details;
      return [line?.itemNum, line?.itemUseQty];
    },
    remove: out.deleteTransferOutOrder,
  },
  requisitions: {
    save: async (isAudit) => {
      const details = [{ ...requestLine(milk()), count: 3 }];
      const order = { branchNum: 11, outBranchNum: 2, details } as unknown as CartOrder;
      return (await requests.saveOrder(order, isAudit)).requestOrderFid;
    },
    list: async () => (await requests.getRequestOrders('11,12', { branchNum: 2, limit: 5 })).requestOrders,
    read: async (id) => {
      const [line] = await requests.getOrder(id);
      expect(line?.itemBarcode).toHaveLength(2);
      expect((await requests.getOrderWithDetails(id))?.requestDetails).toHaveLength(1);
      return [line?.itemNum, line?.itemUseQty];
    },
    remove: requests.deleteRequestOrder,
    void: async (orderFid) => {
      await backOffice.world
        .documents('request')
        .move(orderFid, 'audited', 'audited', { requestOrderTransferState: '待处理' });
      return requests.revokeRequestOrder({ orderFid, operator: '陈晨' });
    },
  },
  'internal applications': {
    save: async (isAudit) => (await inner.createOrder(application(), isAudit, getSession().user)).innerOrderFid,
    list: async () => (await inner.getOrders(1, 5)).map(({ innerOrderFid: orderFid }) => ({ orderFid })),
    read: async (orderFid) => {
      const [line] = (await inner.getOrder({ orderFid })).innerOrderDetails;
      expect(line).toMatchObject({ innerOrderDetailNum: 1, innerOrderDetailName: '纯牛奶200ml' });
      return [line?.itemNum, line?.innerOrderDetailUseQty];
    },
    remove: inner.deleteOrder,
    void: inner.cancelOrder,
  },
  'stock adjustments': {
    save: async (isAudit) => {
      const details = [counted(adjustments.createAdjustmentLine(milk(), false))];
      const head = { branchNum: 11, storehouseNum: 111, adjustmentOrderDirection: '出库' };
      const saved = await adjustments.saveAdjustOrder(
        { ...emptyAdjustment, ...head, details },
        getSession().user,
        isAudit,
      );
      return (saved as { orderFid: string }).orderFid;
    },
    list: () => adjustments.getAdjustOrders(1, 5, { branchNums: '11' }) as never,
    read: async (id) => {
      const [line] = await adjustments.getAdjustOrderDetails(id);
      return [line?.itemNum, line?.itemUseQty];
    },
    remove: (orderFid) => adjustments.deleteAdjustOrder({ orderFid }),
  },
  'wholesale orders': {
    save: async (isAudit) => {
      const details = [counted(bookLine(milk(), ...rules()))];
      const order = { ...client, orderFid: '', details } as unknown as WholesaleOrder;
      return (await whs.saveOrder(order, isAudit)).wholesaleBookFid;
    },
    list: () => whs.getWholesaleOrders({ limit: 5 }),
    read: async (id) => {
      const order = await whs.getWholesaleOrder(id);
      expect(order).toMatchObject({ clientName: '李记餐饮', state: { stateCode: 1 }, orderCreator: '陈晨' });
      const [line] = order.details;
      expect(line).toMatchObject({ itemName: '纯牛奶200ml', itemUnit: '盒', itemCategoryCode: '05' });
      return [line?.itemNum, line?.itemUseQty];
    },
  },
  'wholesale sales': {
    save: async (isAudit) => {
      const details = [counted(createSaleLine(milk(), ...rules()))];
      return (await whs.saveSaleOrder({ ...client, details } as unknown as WholesaleSaleOrder, isAudit)).orderFid;
    },
    list: () => whs.getSaleOrders({ limit: 5 }),
    read: async (id) => {
      const [line] = (await whs.getSaleOrder(id)).details;
      expect(line).toMatchObject({ itemStorePlace: milk().itemStorePlace, preItemUseRate: milk().itemWholesaleRate });
      return [line?.itemNum, line?.itemUseQty];
    },
  },
  'after-sales applications': {
    save: async (isAudit) => (await (isAudit ? whs.saveInnerOrder : whs.createInnerOrder)(complaint())).innerOrderFid,
    list: () => whs.getInnerOrders({ limit: 5 }) as never,
    read: async (id) => {
      const [line] = (await whs.getInnerOrder(id)).whsInnerOrderDetails;
      return [line?.itemNum, line?.itemUseQty];
    },
    remove: (innerOrderFid) => whs.deleteInnerOrder({ innerOrderFid }),
  },
};

test.each(Object.entries(walks))('%s are saved, listed, read, audited and gone', async (_, walk) => {
  const listed = async () => (await walk.list()).map(({ orderFid }) => orderFid);
  expect(await listed()).toHaveLength(5);

  const pending = (await walk.save(false))!;
  expect(await listed()).toContain(pending);
  expect(await walk.read(pending)).toEqual([milk().itemNum, 3]);
  await walk.remove?.(pending);
  if (walk.remove) expect(await listed()).not.toContain(pending);

  const audited = (await walk.save(true))!;
  expect(await listed()).toContain(audited);
  if (walk.remove) await expect(walk.remove(audited)).rejects.toThrow('单据已审核');
  await walk.void?.(audited);
  if (walk.void) await expect(walk.void(audited)).rejects.toThrow();
});

test('an application is answered once, and what is approved is kept with its lines', async () => {
  const { user } = getSession();
  const audited = () => inner.createOrder(application(), true, user);
  const stateOf = async ({ innerOrderFid: orderFid }: InnerOrder) =>
    (await inner.getOrder({ orderFid })).innerOrderStateCode;

  const first = await audited();
  const details = first.innerOrderDetails.map((line) => ({ ...line, innerOrderDetailAuditQty: 2 }));
  await inner.approveOrder({ ...first, innerOrderDetails: details, innerOrderApproveMemo: '少一件' });
  const approved = await inner.getOrder({ orderFid: first.innerOrderFid });
  expect(approved).toMatchObject({ innerOrderStateCode: 7, innerOrderApproveMemo: '少一件' });
  expect(approved.innerOrderDetails[0]?.innerOrderDetailAuditQty).toBe(2);
  await expect(inner.rejectOrder(first)).rejects.toThrow('单据状态已改变');
  await inner.processOrder(approved, 121);
  expect(await stateOf(first)).toBe(15);

  const second = await audited();
  await inner.backOrder({ orderFid: second.innerOrderFid, approveMemo: '请补图片' });
  expect(await stateOf(second)).toBe(1);
  const third = await audited();
  await inner.rejectOrder(third);
  expect(await stateOf(third)).toBe(19);
});

describe('stock-taking', () => {
  const order = (lines: number): StockTakingOrder =>
    ({
      orderUuid: `count-of-${lines}`,
      orderFid: '',
      branchNum: 11,
      storehouseNum: 111,
      checkOrderScope: '自定义盘点',
      checkOrderUnit: '库存单位',
      pc: 1,
      details: Array.from({ length: lines }, (_, i) => ({
        itemNum: 1001 + (i % 200),
        itemLotNumber: `L${i}`,
        itemQty: 7,
        itemUseQty: 7,
      })),
    }) as unknown as StockTakingOrder;
  const newest = async () => (await counts.getStockTakingOrders(1, 1, { branchNums: '11' }))[0]!;

  test('an order arrives whole in three pages, also when an answer gets lost', async () => {
    const there = backOffice.world.documents('stockTaking').count;
    backOffice.faults.push({ path: 'saveList', times: 3, delay: 0 }, { path: 'saveList', drop: 'reply', times: 1 });
    await counts.saveOrder(order(401));
    await expect(counts.saveOrder(order(401))).rejects.toThrow('网络连接异常');
    await counts.saveOrder(order(401));
    expect(backOffice.world.documents('stockTaking').count).toBe(there + 1);
    const { orderFid, storehouseNum } = await newest();
    expect(await counts.getOrderDetails(orderFid, storehouseNum)).toHaveLength(401);
  });

  test('what was counted is the stock from the audit on', async () => {
    await counts.saveOrder(order(3), true);
    expect(backOffice.world.stock.get('111/1002')).toBe(7);
    await expect(counts.deleteStockTakingOrder((await newest()).orderFid)).rejects.toThrow('单据已审核');
  });

  test('a task is counted shelf by shelf', async () => {
    const task = { branchNum: 11, storehouseNum: 111, checkOrderScope: '类别盘点', checkOrderUnit: '库存单位' };
    await counts.addInventoryTask({ ...task, itemCategorys: ['05'] });
    const [mission] = await counts.getMissions({ branchNum: 11, limit: 1 });
    const orderFid = mission!.checkOrderMissionFid;
    expect((await counts.getMission({ orderFid })).itemNums).toContain(milk().itemNum);

    const line = { checkOrderDetailNum: 1, itemNum: milk().itemNum, firstUseQty: 4 };
    for (const checkOrderShelveNum of ['A1', 'A2'])
      await counts.saveCheckOrder({
        ...task,
        checkOrderMissionFid: orderFid,
        checkOrderType: '预盘单',
        checkOrderShelveNum,
        finish: true,
        preCheckOrderDetails: [line],
      } as Partial<CheckOrder>);
    const shelves = await counts.getCheckOrders({ orderFid, orderType: '预盘单', keywords: 'A2', limit: 10 });
    expect(shelves).toMatchObject([{ checkOrderStatus: '预盘完成', preCheckOrderDetails: [line] }]);
    expect(await counts.getCheckOrderPreQty({ orderFid, itemNums: milk().itemNum })).toMatchObject([
      { firstUseQty: 8 },
    ]);
    await counts.returnCheckOrder(shelves[0]!.preCheckOrderFid!);
    const [returned] = await counts.getCheckOrders({ orderFid, keywords: 'A2', limit: 10 });
    expect(returned).toMatchObject({ checkOrderStatus: '预盘中', finish: false });
  });

  test('the catalogue tells what has changed since, deleted goods included', async () => {
    const all = await counts.getItemsCount({ queryCount: true });
    const [first, second] = backOffice.world.goods;
    Object.assign(first!, { itemLastEditTime: '2026-06-02 10:00:00' });
    Object.assign(second!, { itemLastEditTime: '2026-06-02 10:00:00', itemDelTag: true });
    expect(await counts.getItemsCount({ queryCount: true })).toBe(all - 1);
    const changed = await counts.getItems(0, 200, '2026-06-01 00:00:00', { queryAll: true });
    expect(changed.map(({ itemNum, itemDelTag }) => [itemNum, itemDelTag])).toEqual([
      [first!.itemNum, false],
      [second!.itemNum, true],
    ]);
    expect(await counts.getItems(200, 200, '')).toHaveLength(all - 1 - 200);
  });
});

test('checks before a save name what is short, or out of step', async () => {
  const { itemNum, itemName, itemTransferRate = 1 } = milk();
  backOffice.world.stock.set(`21/${itemNum}`, 5);
  const requestOrderCheckItems = [{ itemNum, itemRate: 1, itemQty: 6 }];
  const short = { checkType: '可用库存校验失败', itemNums: [{ itemNum, itemName, itemCenterQty: 5 }] };
  expect(await out.checkOrder({ branchNum: 2, storehouseNum: 21, requestOrderCheckItems })).toEqual(short);
  expect(await whs.checkOrder({ ...client, requestOrderCheckItems })).toEqual(short);
  expect(await out.checkOrder({ branchNum: 2, storehouseNum: 21, requestOrderCheckItems: [] })).toEqual({});

  Object.assign(milk(), { dcmRequestMultiple: 2 });
  const lines = [{ itemNum, itemRate: itemTransferRate, itemQty: itemTransferRate * 3 }];
  const asked = { branchNum: 11, centerBranchNum: 2, requestOrderCheckItems: lines };
  expect(await requests.checkOrder(asked)).toMatchObject({ checkType: '订购基数校验失败', itemNums: [{ itemNum }] });
});

test('a requisition grows out of a cycle, a policy or a reservation', async () => {
  const [cycle] = await requests.getPurchasingTemplate(11);
  const proposal = await calendar.getCalendarOrder({ branchNum: 11, centerBranchNum: 2, requestBatchId: cycle!.id });
  const itemNums = proposal!.details.map(({ itemNum }) => itemNum);
  const goods = await requests.searchItems('', 1, 100, { branchNum: 11, itemNumString: itemNums.join(',') });
  expect(goods.map(({ itemNum }) => itemNum)).toEqual(itemNums);
  const policies = await requests.getTransferPolicy({ outBranchNum: 2, branchNum: 11 });
  expect([...policies.values()][0]).toHaveLength(2);
  const week = { branchNums: '11', start: '20260601', end: '20260607', itemNums: '1001', bizday: 'VISIBLE' };
  expect((await calendar.getGoodsItemSummary(week)).map(([, amount]) => amount > 0)).toEqual(Array(7).fill(true));

  const [row] = await reserves.getOrdersV2({ branchNum: 11, offset: 0, limit: 1 });
  const line = reserves.createReserveLine(row!);
  await expect(reserves.saveOrder({ ...line, reserveAmount: 3 })).rejects.toThrow('不是预订基数的整数倍');
  await reserves.saveBatchOrder([{ ...line, reserveAmount: 4 }]);
  expect(await reserves.getOrders({ branchNum: 11 })).toMatchObject([{ reserveAmount: 4, count: 1 }]);
  await reserves.saveBranchReserveDiff({ branchNum: 11, orderMemo: '差异' });
  const { requestOrders } = await requests.getRequestOrders('11', { limit: 1 });
  expect(requestOrders[0]).toMatchObject({ orderMemo: '差异', orderState: 1 });
});

test('wholesale goods come from the wholesale service, for staff as for clients', async () => {
  backOffice.requests.length = 0;
  const asked = { branchNum: 2, clientFid: 'C001' };
  const rows = [...(await whs.searchItems('纯牛奶', 1, 1, asked)), ...(await whs.getItems('05', 1, 1, asked))];
  expect(rows).toMatchObject(Array(2).fill({ itemCategoryCode: '05', itemWholesalePrice: expect.any(Number) }));
  expect(backOffice.requests.filter(({ path }) => !path.startsWith('/vireon-whs/'))).toEqual([]);
});

test('clients see their own documents and those of their outlets', async () => {
  beUser('李老板', { userType: 'WHOLESALEUSER' });
  const orders = await whs.getWholesaleOrders({ limit: 1000 });
  expect(new Set(orders.map(({ clientFid }) => clientFid))).toEqual(new Set(['C001', 'C002']));
  const foreign = backOffice.world.documents('wholesale').find({ clientFid: 'C003', limit: 1 })[0]!;
  await expect(whs.getWholesaleOrder(foreign.orderFid)).rejects.toThrow('您没有该');
});

test('orders from the mall and from outside go their way', async () => {
  const page = async (state: string, pick_type: string) => {
    const { content = [] } = await mallOrders.querySaleOrderPage({ display_states: [state], pick_types: [pick_type] });
    return content as (mallOrders.MallSaleOrder & { id: string })[];
  };
  const [{ id } = { id: '' }] = await page('WAIT_DISTRIBUTION', 'EXPRESS');
  await mallOrders.completeDistributionService({ id });
  const parcel = { order_id: id, detail_nums: [1], company_name: '顺达快运', express_no: 'SD1;SD2' };
  await mallOrders.expressPackageAdd(parcel);
  await expect(mallOrders.expressPackageAdd(parcel)).rejects.toThrow('订单状态已改变');
  const { result } = await mallOrders.readSaleOrderDetail(id, true);
  expect(result.sale_order_detail_dtos?.[0]?.param?.express_no).toBe('SD1;SD2');

  await mallOrders.saleOrderPrint(id);
  expect(await mallOrders.saleOrderPrint(id).catch(errorCode)).toBe(mallOrders.ALREADY_PRINTED);
  await mallOrders.saleOrderPrint(id, true);
  const refunds = await mallOrders.getMallOrders({ refund_states: ['REFUNDING'] });
  expect(refunds.result.content?.length).toBeGreaterThan(0);

  const running = (await mall.getOrders({ effective_states: ['IN_TIME'] })).result.content![0] as unknown as {
    id: number;
  };
  await expect(mall.deleteOrder({ id: running.id })).rejects.toThrow('活动已开始');
  expect((await mall.getOrder({ id: running.id })).point_max_ratio).toBe(30);
  expect((await mall.getExpressTemplate()).map(({ label }) => label)).toEqual(['默认(按重量)', '包邮(统一运费)']);

  const { data } = await onlineorderFindOms({ state: 8 });
  const counted = await onlineorderFindCountOmsV2({});
  expect(counted.data[0]).toBeDefined();
  expect(counted.data.find(({ status_name }) => status_name === '新单')?.count).toBe(data.length);
});
