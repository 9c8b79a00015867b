import { getWholesaleGoods, goodsOfLines, searchWholesaleGoods } from '#/trade/wholesale/wholesaleGoodsService';
import { getWholesaleOrder, getWholesaleOrders } from '#/trade/wholesale/wholesaleService';
import type { BackOffice } from '#backoffice/backOffice';
import { openBackOffice, signInAs } from '#test/tradeOffice';

let backOffice: BackOffice;
beforeEach(() => {
  backOffice = openBackOffice();
});

test('wholesale goods come from the wholesale service, for staff as for clients', async () => {
  backOffice.requests.length = 0;
  const asked = { branchNum: 2, clientFid: 'C001' };
  const rows = [
    ...(await searchWholesaleGoods('纯牛奶', 1, 1, asked)),
    ...(await getWholesaleGoods('05', 1, 1, asked)),
  ];
  expect(rows).toMatchObject(Array(2).fill({ itemCategoryCode: '05', itemWholesalePrice: expect.any(Number) }));
  expect(backOffice.requests.filter(({ path }) => !path.startsWith('/vireon-whs/'))).toEqual([]);
});

test('services, which lists leave out, are found as the goods of a line', async () => {
  const service = backOffice.world.goods.find(({ itemName }) => itemName === '送货上门')!;
  const asked = { branchNum: 2, clientFid: 'C001' };
  expect(await searchWholesaleGoods(service.itemName, 1, 1, asked)).toEqual([]);
  expect(await goodsOfLines([service, service], asked)).toMatchObject([{ itemNum: service.itemNum }]);
});

test('clients see their own documents and those of their outlets', async () => {
  signInAs(backOffice, '李老板', { userType: 'WHOLESALEUSER' });
  const orders = await getWholesaleOrders({ limit: 1000 });
  expect(new Set(orders.map(({ clientFid }) => clientFid))).toEqual(new Set(['C001', 'C002']));
  const foreign = backOffice.world.documents('wholesale').find({ clientFid: 'C003', limit: 1 })[0]!;
  await expect(getWholesaleOrder(foreign.orderFid)).rejects.toThrow('您没有该');
});
