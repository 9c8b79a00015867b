import { savedNumber } from '#/documents/savedNumber';
import { timesSince } from '#/services/dates/daysAround';
import { getSession } from '#/services/session/session';
import { emptyPurchase } from '#/trade/purchase/order/purchaseOrder';
import * as purchases from '#/trade/purchase/order/purchaseService';
import { createPurchaseLine } from '#/trade/purchase/purchaseLines';
import type { Cart } from '#/trade/requisition/cart';
import { createRequestLine } from '#/trade/requisition/requestLine';
import * as requests from '#/trade/requisition/requestOrderService';
import { emptyAdjustment } from '#/trade/stock/adjustment/inventoryAdjust';
import * as adjustments from '#/trade/stock/adjustment/inventoryAdjustService';
import * as inner from '#/trade/transfer/application/innerOrderService';
import { createApplicationLine, type InnerOrder } from '#/trade/transfer/application/internalApply';
import { emptyTransferOut } from '#/trade/transfer/out/transferOut';
import * as out from '#/trade/transfer/out/transferOutService';
import { createTransferLine } from '#/trade/transfer/out/transferPrices';
import type { WhsInnerOrder } from '#/trade/wholesale/claim/claimDraft';
import * as claims from '#/trade/wholesale/claim/whsInnerOrderService';
import { getSaleOrder, getSaleOrders, saveSaleOrder } from '#/trade/wholesale/sale/saleService';
import { createSaleLine, createWholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder, WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';
import * as whs from '#/trade/wholesale/wholesaleService';
import type { BackOffice } from '#backoffice/backOffice';
import { milkOf, openBackOffice } from '#test/tradeOffice';

let backOffice: BackOffice;
beforeEach(() => {
  backOffice = openBackOffice();
});
const milk = () => milkOf(backOffice);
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
  const line = { ...createApplicationLine(milk()), innerOrderDetailUseQty: 3, innerOrderDetailQty: 3 };
  return {
    branchNum: 11,
    outBranchNum: 12,
    storehouseNum: 111,
    innerOrderType: '直调申请',
    innerOrderDetails: [line],
  } as unknown as InnerOrder;
};

const applied = async (isAudit: boolean) => {
  const saved = await inner.saveTransferApplication(application());
  return isAudit ? inner.auditTransferApplication(saved) : saved;
};

const walks: Record<string, Walk> = {
  'transfer-out orders': {
    save: (isAudit) => {
      const details = [counted(createTransferLine(milk(), getSession().setting, 'transfer'))];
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
      const details = [{ ...createRequestLine(milk()), count: 3 }];
      const order = { branchNum: 11, outBranchNum: 2, details } as unknown as Cart;
      return (await requests.saveRequisition(order, isAudit)).requestOrderFid;
    },
    list: async () => (await requests.getRequestOrders('11,12', { branchNum: 2, limit: 5 })).requestOrders,
    read: async (id) => {
      const [line] = await requests.getRequisitionLines(id);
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
  'purchase orders': {
    save: async (isAudit) => {
      const details = [counted(createPurchaseLine(milk(), false))];
      const order = { ...emptyPurchase, branchNum: 2, storehouseNum: 21, supplierNum: 105, details };
      return savedNumber(await purchases.savePurchaseOrder(order, isAudit))!;
    },
    list: async () => {
      const rows = await purchases.getPurchaseOrders(1, 5, { branchNums: 2 });
      expect(rows[0]).toMatchObject({ supplierName: expect.any(String), purchaseOrderTotalMoney: expect.any(Number) });
      return rows;
    },
    read: async (id) => {
      const [line] = (await purchases.getPurchaseOrder(id, { queryPosItem: true, queryBarcode: true })).details;
      return [line?.itemNum, line?.itemUseQty];
    },
    remove: purchases.deletePurchaseOrder,
    void: purchases.cancelPurchaseOrder,
  },
  'internal applications': {
    save: async (isAudit) => (await applied(isAudit)).innerOrderFid,
    list: async () => (await inner.getTransferApplications(1, 5)).map(({ innerOrderFid: orderFid }) => ({ orderFid })),
    read: async (orderFid) => {
      const [line] = (await inner.getTransferApplication({ orderFid })).innerOrderDetails;
      expect(line).toMatchObject({ innerOrderDetailNum: 1, innerOrderDetailName: '纯牛奶200ml' });
      return [line?.itemNum, line?.innerOrderDetailUseQty];
    },
    remove: inner.deleteTransferApplication,
    void: inner.cancelTransferApplication,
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
    list: () => adjustments.getAdjustOrders(1, 5, { ...timesSince(), branchNums: '11' }) as never,
    read: async (id) => {
      const [line] = await adjustments.getAdjustOrderDetails(id);
      return [line?.itemNum, line?.itemUseQty];
    },
    remove: (orderFid) => adjustments.deleteAdjustOrder({ orderFid }),
  },
  'wholesale orders': {
    save: async (isAudit) => {
      const details = [counted(createWholesaleLine(milk(), ...rules()))];
      const order = { ...client, orderFid: '', details } as unknown as WholesaleOrder;
      return whs.bookingNumberIn(await whs.saveWholesaleBooking(order, isAudit));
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
      return (await saveSaleOrder({ ...client, details } as unknown as WholesaleSaleOrder, isAudit)).orderFid;
    },
    list: () => getSaleOrders({ limit: 5 }),
    read: async (id) => {
      const [line] = (await getSaleOrder(id)).details;
      expect(line).toMatchObject({ itemStorePlace: milk().itemStorePlace, preItemUseRate: milk().itemWholesaleRate });
      return [line?.itemNum, line?.itemUseQty];
    },
  },
  'after-sales applications': {
    save: async (isAudit) => (await claims.createInnerOrder(complaint(), isAudit)).innerOrderFid,
    list: () => claims.getInnerOrders({ limit: 5 }) as never,
    read: async (id) => {
      const [line] = (await claims.getInnerOrder(id)).whsInnerOrderDetails;
      return [line?.itemNum, line?.itemUseQty];
    },
    remove: (innerOrderFid) => claims.deleteInnerOrder({ innerOrderFid }),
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
  const audited = () => applied(true);
  const stateOf = async ({ innerOrderFid: orderFid }: inner.StoredApplication) =>
    (await inner.getTransferApplication({ orderFid })).innerOrderStateCode;

  const first = await audited();
  const details = first.innerOrderDetails.map((line) => ({ ...line, innerOrderDetailAuditQty: 2 }));
  await inner.approveTransferApplication({ ...first, innerOrderDetails: details, innerOrderApproveMemo: '少一件' });
  const approved = await inner.getTransferApplication({ orderFid: first.innerOrderFid });
  expect(approved).toMatchObject({ innerOrderStateCode: 7, innerOrderApproveMemo: '少一件' });
  expect(approved.innerOrderDetails[0]?.innerOrderDetailAuditQty).toBe(2);
  await expect(inner.rejectTransferApplication(first)).rejects.toThrow('单据状态已改变');
  await inner.processTransferApplication(approved, 121);
  expect(await stateOf(first)).toBe(15);

  const second = await audited();
  await inner.backOrder({ orderFid: second.innerOrderFid, approveMemo: '请补图片' });
  expect(await stateOf(second)).toBe(1);
  const third = await audited();
  await inner.rejectTransferApplication(third);
  expect(await stateOf(third)).toBe(19);
});

test('checks before a save name what is short, or out of step', async () => {
  const { itemNum, itemName, itemTransferRate = 1 } = milk();
  // A transfer leaves from one storehouse, a client's order from any of them.
  for (const [place, quantity] of [
    [21, 5],
    [22, 0],
    [23, 0],
  ])
    backOffice.world.stock.set(`${place}/${itemNum}`, quantity!);
  const requestOrderCheckItems = [{ itemNum, itemRate: 1, itemQty: 6 }];
  const short = { checkType: '可用库存校验失败', itemNums: [{ itemNum, itemName, itemCenterQty: 5 }] };
  expect(await out.checkTransferStock({ branchNum: 2, storehouseNum: 21, requestOrderCheckItems })).toEqual(short);
  expect(await whs.checkWholesaleBooking({ ...client, requestOrderCheckItems })).toEqual(short);
  expect(await out.checkTransferStock({ branchNum: 2, storehouseNum: 21, requestOrderCheckItems: [] })).toEqual({});

  Object.assign(milk(), { dcmRequestMultiple: 2 });
  const lines = [{ itemNum, itemRate: itemTransferRate, itemQty: itemTransferRate * 3 }];
  const asked = { branchNum: 11, centerBranchNum: 2, requestOrderCheckItems: lines };
  expect(await requests.checkRequisition(asked)).toMatchObject({
    checkType: '订购基数校验失败',
    itemNums: [{ itemNum }],
  });
});

test.each<[string, () => Promise<{ checkType?: string; itemNums?: unknown[] }>]>([
  ['a transfer', () => out.checkTransferStock({ branchNum: 2, storehouseNum: 21, requestOrderCheckItems: [] })],
  ['a requisition', () => requests.checkMustRepeat({} as never)],
  [
    'a client’s order',
    () => whs.checkWholesaleBooking({ branchNum: 2, storehouseNum: 21, requestOrderCheckItems: [] }),
  ],
])('an empty reply to the check of %s finds nothing wanting', async (_, check) => {
  backOffice.faults.push({ reply: { code: 0, content: null, result: null } });
  const { checkType = '校验成功', itemNums = [] } = await check();
  expect([checkType, itemNums]).toEqual(['校验成功', []]);
});
