import * as reserves from '#/trade/requisition/branchReserve';
import { readBatches } from '#/trade/requisition/newRequisition';
import * as calendar from '#/trade/requisition/requestCalendarService';
import { getTransferPolicy, searchRequestGoods } from '#/trade/requisition/requestGoodsService';
import * as requests from '#/trade/requisition/requestOrderService';
import { openBackOffice, signInAs } from '#test/tradeOffice';

let backOffice: ReturnType<typeof openBackOffice>;
beforeEach(() => {
  backOffice = openBackOffice();
});

test('a requisition grows out of a cycle, a policy or a reservation', async () => {
  const [cycle] = await requests.getPurchasingTemplate(11);
  const proposal = await calendar.getCalendarOrder({ branchNum: 11, centerBranchNum: 2, requestBatchId: cycle!.id });
  const itemNums = proposal!.details.map(({ itemNum }) => itemNum);
  const goods = await searchRequestGoods('', 1, 100, { branchNum: 11, itemNumString: itemNums.join(',') });
  expect(goods.map(({ itemNum }) => itemNum)).toEqual(itemNums);
  const policies = await getTransferPolicy({ outBranchNum: 2, branchNum: 11 });
  expect([...policies.values()][0]).toHaveLength(2);
  const week = { branchNums: '11', start: '20260601', end: '20260607', itemNums: '1001', bizday: 'VISIBLE' };
  expect((await calendar.getGoodsItemSummary(week)).map(([, amount]) => amount > 0)).toEqual(Array(7).fill(true));

  const [row] = await reserves.getOrdersV2({ branchNum: 11, offset: 0, limit: 1 });
  const line = reserves.createReserveLine(row!);
  await expect(reserves.saveBranchReserve({ ...line, reserveAmount: 3 })).rejects.toThrow('不是预订基数的整数倍');
  await reserves.saveBatchOrder([{ ...line, reserveAmount: 4 }]);
  expect(await reserves.getBranchReserves({ branchNum: 11 })).toMatchObject([{ reserveAmount: 4, count: 1 }]);
  await reserves.saveBranchReserveDiff({
    orderUuid: 'a',
    branchNum: 11,
    orderCreator: '陈晨',
    orderMemo: '差异',
    reserveOrderFid: line.orderFid,
    dateFrom: line.dateFrom!,
    dateTo: line.dateTo!,
  });
  const { requestOrders } = await requests.getRequestOrders('11', { limit: 1 });
  expect(requestOrders[0]).toMatchObject({ orderMemo: '差异', orderState: 1 });
});

test('a policy that names no price leaves the price as it is, and one without a quantity holds for any', async () => {
  const policy = { itemNum: 1, policyNo: 'P1', policyType: 0, limitQty: 0, saleQty: 0 };
  const content = [
    { ...policy, minQty: 10, itemPolicyPrice: 7 },
    { ...policy, minQty: 20, itemPolicyPrice: null },
    { ...policy, minQty: null, itemPolicyPrice: 9 },
  ];
  backOffice.faults.push({ path: 'findPolicyPromotionQuantity', reply: { code: 0, content } });
  const policies = await getTransferPolicy({ outBranchNum: 2, branchNum: 11 });
  expect(policies.get(1)!.map(({ minQty, itemPolicyPrice }) => [minQty, itemPolicyPrice])).toEqual([
    [0, 9],
    [10, 7],
  ]);
});

test.each([
  [undefined, [1]],
  [['2'], [1, 2]],
  [[3], [1]],
])('a user with the roles %p orders in the batches %p', async (roleIds, expected) => {
  signInAs(backOffice, '小林', { roleIds });
  const batches = [
    { id: 1, requestBatchRoles: [] },
    { id: 2, requestBatchRoles: [{ roleId: 2 }] },
  ];
  backOffice.faults.push({ path: 'requestBatch/find', reply: { code: 0, content: batches } });
  expect((await readBatches(11)).map(({ id }) => id)).toEqual(expected);
});
