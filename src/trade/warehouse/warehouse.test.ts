import { basketReturnState, createBasketReturn } from '#/trade/warehouse/basketReturn/basketReturnOrder';
import * as baskets from '#/trade/warehouse/basketReturn/basketReturnService';
import * as tasks from '#/trade/warehouse/directReceipt/receiveTaskService';
import { findCentreClient, logisticsBulletinBoard } from '#/trade/warehouse/logisticsService';
import { mapItemWithId } from '#/trade/warehouse/warehouse';
import { openBackOffice } from '#test/tradeOffice';

jest.mock('#/services/http/filePart', () => ({ filePart: async ({ name }: { name: string }) => new File([], name) }));

const warehouse = { systemBookCode: '10001', dcBranchNum: 2 };
beforeEach(() => void openBackOffice());

test('a store returns baskets to the centre that supplies it, and voids that once', async () => {
  const client = await findCentreClient(11);
  expect(client).toMatchObject({ branchNum: 2, wmsClientName: '人民路店' });
  const clientNums = [client.wmsClientNum!];
  const stock = await baskets.basketInventoryListInventory({ ...warehouse, clientNums });
  const [none, box, egg] = stock.slice(-3);
  const order = createBasketReturn(
    [mapItemWithId({ ...egg!, returnQty: 2 }), { ...box!, baskId: 0, lossQty: 1 }, { ...none!, returnQty: 0 }],
    client,
  );
  // The value of a line is that of the returned baskets, not of the whole stock.
  expect(order.basketReturnOrderDetails).toMatchObject([
    { containerName: '鸡蛋托', money: 5.2, lossQty: 0 },
    { containerName: '保温箱', money: 0, baskId: '' },
  ]);

  const { basketReturnOrderFid: fid } = await baskets.basketReturnOrderSaveAndAudit(order);
  const picture = { url: 'data:image/png;base64,AA==', deleted: false, local: { name: 'a.png', mime: 'image/png' } };
  const fields = { basketReturnOrderFid: fid, systemBookCode: '10001', userName: '陈晨' };
  await baskets.basketReturnOrderImage([picture, { id: 1, url: 'stored', deleted: false }], fields);
  const period = {
    dateFrom: '2000-01-01 00:00:00',
    dateTo: '2099-12-31 23:59:59',
    appUserName: '陈晨',
    stateCodes: [3],
  };
  const [listed] = await baskets.getBasketReturns({ ...warehouse, clientNums, ...period });
  expect(listed).toMatchObject({ basketReturnOrderFid: fid, wmsAttachementDTOS: [{}] });

  const refusal = { reason: '陈晨作废', handler: '陈晨', handleTime: '2026-01-01 08:00:00' };
  await baskets.cancelBasketReturnOrder({ ...listed!, ...refusal });
  expect(basketReturnState(await baskets.getBasketReturn({ ...warehouse, fid }))).toBe('已作废');
  await expect(baskets.cancelBasketReturnOrder({ ...listed!, ...refusal })).rejects.toThrow('单据状态已改变');
});

test('a store that its centre keeps no client for says so', async () => {
  await expect(findCentreClient(21)).rejects.toThrow('WMS配送客户未添加配送中心门店');
  await expect(findCentreClient(4711)).rejects.toThrow('门店未设置配送中心');
});

test('goods from a supplier are received line by line', async () => {
  const day = { ...warehouse, wmsBizday: await tasks.getBizday(warehouse) };
  const [task] = await tasks.getReceiveTasks({ ...day, queryStateName: '未收货' });
  const [line] = task!.wmsReceiveTaskDetailList;
  const { receiveTaskFid, receiveTaskDetailNum, purchaseTaskFid, purchaseTaskDetailNum } = line!;
  const goods = { receiveTaskFid, receiveTaskDetailNum, receiveTaskDetailUseQty: 8, attachementDtoList: [] };
  await tasks.receiveTaskdetailappend({ ...goods, userName: '陈晨' });
  expect(await tasks.receiveTaskRead({ receiveTaskFid })).toMatchObject([{ receiveTaskDetailUseQty: 8 }]);
  const confirmed = { receiveTaskFid, receiveTaskDetailNum, purchaseTaskFid, purchaseTaskDetailNum };
  await tasks.receiveTaskSingleConfirm({ systemBookCode: '10001', userNum: 1, userName: '陈晨', ...confirmed });
  const done = await tasks.getReceiveTasks({ ...day, queryStateName: '全部收货' });
  expect(done.map(({ receiveTaskItemCode }) => receiveTaskItemCode)).toContain(task!.receiveTaskItemCode);
  expect(await logisticsBulletinBoard({ ...warehouse, outOrderFid: 'MO1' })).toHaveLength(4);
});
