import { getSession } from '#/services/session/session';
import {
  batchSaveInOrders,
  batchSaveOutOrders,
  getTransferInDetails,
  getTransferInOrders,
  saveTransferInOrder,
  type TransferInOrder,
  type TransferReceiveLine,
} from '#/trade/transfer/in/chainTransferService';
import { emptyTransferOut } from '#/trade/transfer/out/transferOut';
import { answerWith, bindPlainSession } from '#test/wire';

const line = (more: Partial<TransferReceiveLine> = {}) =>
  ({ itemNum: 1, itemUseQty: 2, itemUsePrice: 1.2345, itemPresentUnit: '箱', ...more }) as TransferReceiveLine;
const order = (orderFid: string, ...details: TransferReceiveLine[]) =>
  ({ ...emptyTransferOut, orderFid, details }) as unknown as TransferInOrder;

beforeEach(() =>
  bindPlainSession({ user: { userName: '陈晨', branchNum: 11, privileges: ['调入单制单', '调入单审核'] } }),
);
const bodyOf = (requests: { body?: unknown }[]) => JSON.parse(String(requests.at(-1)!.body));

test('lists come page by page, the newest first unless asked otherwise', async () => {
  const requests = answerWith(() => ({ body: { code: 0, content: [] } }));
  await getTransferInOrders(3, 20, { orderState: 1 });
  expect(bodyOf(requests)).toEqual({
    offset: 40,
    limit: 20,
    sortField: 'orderCreateTime',
    sortType: 'desc',
    orderState: 1,
  });
});

test('read lines remember their present unit, and an absent list of barcodes is empty', async () => {
  answerWith(() => ({ body: { code: 0, content: [line(), line({ itemBarcodes: 'a,b' })] } }));
  expect(await getTransferInDetails('MI1')).toMatchObject([
    { itemBarcodes: '', itemOldPresentUnit: '箱' },
    { itemBarcodes: 'a,b', itemOldPresentUnit: '箱' },
  ]);
});

test('only an audit names its auditor, and the total is as exact as the lines', async () => {
  const requests = answerWith(() => ({ body: { code: 0 } }));
  await saveTransferInOrder(order('MI1', line()));
  expect(bodyOf(requests)).toMatchObject({ isAudit: false, orderAuditor: '', orderTotalMoney: 2.469 });
  await saveTransferInOrder(order('MI1', line()), true);
  expect(bodyOf(requests)).toMatchObject({ isAudit: true, orderAuditor: '陈晨' });
  // The order was read with the money of all that was sent.
  await batchSaveInOrders([{ ...order('MI1', line()), orderTotalMoney: 99 }], {}, getSession().user);
  expect(bodyOf(requests).transferInOrderList).toMatchObject([{ orderTotalMoney: 2.469 }]);
});

test('the goods of several orders are received as one list, each line under its order', async () => {
  const requests = answerWith(() => ({ body: { code: 0 } }));
  const orders = [order('A', line({ itemUseQty: 1.23456 }), line()), order('B'), order('C', line())];
  await batchSaveOutOrders(orders, { storehouseNum: 5 }, getSession().user);
  const { details, storehouseNum } = bodyOf(requests);
  expect(storehouseNum).toBe(5);
  expect(details.map((each: TransferReceiveLine) => [each.orderFid, each.itemUseQty])).toEqual([
    ['A', 1.2346],
    ['A', 2],
    ['C', 2],
  ]);
});
