import { getItemsByField } from '#/services/goods/goodsService';
import { findOutRequestItem, getRequestOrders } from '#/trade/requisition/requestOrderService';
import { openBackOffice } from '#test/tradeOffice';
import { createBackOffice } from './backOffice';
import type { Fields } from './documents';
import { noteReceived, noteSent, receivedOf, requestsOf, sentOf } from './requested';
import { soldMoney } from './wholesaleLine';

test('what a centre sends fills the requisitions that wait for it, and what arrives is received of them', () => {
  const { world } = createBackOffice();
  const requests = world.documents('request');
  const line = (itemNum: number, itemUseQty: number): Fields => ({ itemNum, itemUseQty, itemUseRate: 12 });
  const order = (...details: Fields[]): string => {
    const places = { branchNum: 11, outBranchNum: 2, requestOrderTransferState: '待处理' };
    return requests.save({ ...places, details }, { creator: '小林', auditor: '陈晨' }).orderFid;
  };
  const id = order(line(90001, 5), line(90002, 1));
  const send = (orderFid: string, itemNum: number, itemQty: number) =>
    noteSent(world, { orderFid, branchNum: 11, outBranchNum: 2, details: [{ itemNum, itemQty }] });
  const now = () => {
    const { details, ...head } = requests.read(id);
    const quantitiesBy = (of: typeof sentOf) => details.map((each: Fields, i: number) => of(head, each, i));
    return [head.requestOrderTransferState, quantitiesBy(sentOf), quantitiesBy(receivedOf), !!head.inDate];
  };

  expect(now()).toEqual(['待处理', [0, 0], [0, 0], false]);
  send('MO1', 90001, 36);
  expect(now()).toEqual(['部分发货', [3, 0], [0, 0], false]);
  noteReceived(world, 'MO1', [{ itemNum: 90001, itemQty: 24 }]);
  expect(now()).toEqual(['部分发货', [3, 0], [2, 0], true]);
  // Goods beyond the ordered quantity belong to no requisition.
  send('MO2', 90001, 60);
  send('MO3', 90002, 12);
  expect(now()).toEqual(['全部发货', [5, 1], [2, 0], true]);
  expect(requestsOf(world, 'MO2').map(({ orderFid }) => orderFid)).toEqual([id]);
});

test('an order has arrived when the shop has received its goods', async () => {
  const { world } = openBackOffice();
  const { requestOrders } = await getRequestOrders('11,12,21', { offset: 0, limit: 1000 });
  const receipts = world.documents('transferIn').all();
  const arrivals = requestOrders.map(({ inDate }) => inDate);
  expect(arrivals).toContain(undefined);
  expect(arrivals).toEqual(
    requestOrders.map(
      ({ transferOutFids = [] }) =>
        receipts.find(({ outOrderFid }) => transferOutFids.includes(outOrderFid))?.orderAuditTime,
    ),
  );
});

test('what is deleted, stopped or a service is proposed neither to shops nor to buyers', async () => {
  const { world } = openBackOffice();
  const service = world.goods.find(({ itemName }) => itemName === '送货上门')!;
  const ordinary = (world.goods as Fields[]).filter(({ itemType }) => itemType === 1);
  const [usual, deleted, stopped] = ordinary as [Fields, Fields, Fields];
  deleted.itemDelTag = true;
  stopped.itemStockCeaseFlag = true;
  const soldOut = [usual, deleted, stopped, service].map(({ itemNum }) => itemNum);
  for (const itemNum of soldOut) world.stock.set(`111/${itemNum}`, 0);
  const proposed = await findOutRequestItem({ branchNum: 11, day: 1 });
  expect(proposed.map(({ itemNum }) => itemNum).filter((each) => soldOut.includes(each))).toEqual([usual.itemNum]);
  expect(await getItemsByField(stopped.itemName, { branchNum: 11, filterType: '采购' })).toEqual([]);
});

test('what clients were sent of their orders was sold to them', () => {
  const { world } = openBackOffice();
  const sales = world.documents('sale').all();
  const orders = world.documents('wholesale').all();
  expect(orders.filter(soldMoney).length).toBeGreaterThan(50);
  for (const order of orders) {
    const own = sales.filter(({ wholesaleBookFid }) => wholesaleBookFid === order.orderFid);
    expect(own.map(({ clientFid, orderTotalMoney }) => [clientFid, orderTotalMoney])).toEqual(
      soldMoney(order) ? [[order.clientFid, soldMoney(order)]] : [],
    );
  }
});
