import { cutToCentre } from '#/trade/wholesale/booking/bookingChecks';
import { bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { getWholesaleGoods, goodsOfLines, searchWholesaleGoods } from '#/trade/wholesale/wholesaleGoodsService';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { getWholesaleOrder, getWholesaleOrders, saveCheck } from '#/trade/wholesale/wholesaleService';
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

test('an order can be cut to the stock of the centre where that never had the goods', async () => {
  const found = { item_num: 1, item_name: '水', use_unit: '箱', suggest_use_qty: 0, center_inventory_use_qty: null };
  backOffice.faults.push({ reply: { code: 0, result: { request_audit_result_details: [found] } } });
  const line = { itemNum: 1, itemUseUnit: '箱', itemUseRate: 2, itemUseQty: 3, itemQty: 6, itemPrice: 1 };
  const { requestAuditResultDetails } = await saveCheck(bookingSlice.initialState.order);
  expect(cutToCentre([line as WholesaleLine], requestAuditResultDetails)).toMatchObject([{ itemUseQty: 0 }]);
});
