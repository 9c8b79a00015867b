import { roundUsePrice } from '#/services/goods/priceRounding';
import type { GoodsRecord } from '#/services/goods/records';
import { settingSlice } from '#/services/session/setting';
import { emptyTransferOut, type TransferOutLine, transferOutSlice } from '#/trade/transfer/out/transferOut';
import { saveTransferOutOrder } from '#/trade/transfer/out/transferOutService';
import { createTransferLine, getTransferUse } from '#/trade/transfer/out/transferPrices';
import { answerWith, bindPlainSession } from '#test/wire';

const setting = settingSlice.initialState;
type Rounding = Partial<typeof setting>;

test.each<[number, Rounding, number]>([
  [1.23456, { transferPriceRounding: false }, 1.23456],
  [1.2349, {}, 1.24],
  [12.3004, { transferPriceRoundTo: '角', transferPriceRoundType: '舍入' }, 12.3],
  [12.301, { transferPriceRoundTo: '角', transferPriceRoundType: '舍入' }, 12.4],
  [12.999, { transferPriceRoundTo: '元', transferPriceRoundType: '舍零' }, 12],
  [3.456, { transferPriceRoundFrom: 5, transferPriceRoundTo: '元' }, 3.46],
])('a transfer price of %p with %j is %p', (price, rounding, expected) =>
  expect(roundUsePrice(price, { ...setting, transferPriceRounding: true, ...rounding })).toBe(expected),
);

const apple: GoodsRecord = {
  itemNum: 1,
  itemCode: '1',
  itemName: '苹果',
  itemUnit: '个',
  itemTransferUnit: '箱',
  itemTransferRate: 3,
  itemBranchTransferPrice: 1.2345,
};

test('the use unit and its price follow the order and the account set', () => {
  const rounding = { ...setting, transferPriceRounding: true };
  expect(getTransferUse(apple, rounding, 'transfer')).toEqual({
    itemUseUnit: '箱',
    itemUseRate: 3,
    itemUsePrice: 3.7,
    itemPrice: 1.233333333333333,
  });
  expect(getTransferUse(apple, setting, 'itemUnit')).toMatchObject({ itemUseUnit: '个', itemUsePrice: 1.2345 });
  const assisted = { ...apple, itemAssistUnit: '袋', itemAssistRate: 2 };
  expect(getTransferUse(assisted, { ...setting, enableAssistUnit: true }, 'itemUnit').itemUseUnit).toBe('袋');
  const unpacked = { ...apple, itemTransferUnit: null as never, itemTransferRate: null as never };
  expect(getTransferUse(unpacked, setting, 'transfer')).toMatchObject({ itemUseUnit: '个', itemUseRate: 1 });
});

const line = (more: Partial<TransferOutLine> = {}): TransferOutLine => ({
  ...createTransferLine(apple, setting, 'transfer'),
  ...more,
});

test('a changed line keeps what the change does not name, and removing a line that is not there changes nothing', () => {
  const { reducer, actions, initialState } = transferOutSlice;
  const first = line({ itemUseQty: 1 });
  let state = reducer(initialState, actions.setItem(first));
  state = reducer(state, actions.setItem({ orderDetailNum: first.orderDetailNum, itemUseQty: 2 } as TransferOutLine));
  expect(state.order.details).toMatchObject([{ itemName: '苹果', itemUseQty: 2 }]);
  expect(reducer(state, actions.removeItem({ orderDetailNum: -1 }))).toBe(state);
  expect(reducer(state, actions.removeItem(first)).order.details).toEqual([]);
});

test('a save sends what a line really has', async () => {
  bindPlainSession({ user: { userName: '陈晨', privileges: ['调出单审核'] } });
  const requests = answerWith(() => ({ body: { code: 0, content: 'T1' } }));
  const assisted = { itemAssistUnit: '箱', itemUseUnit: '箱' };
  const details = [
    line({ ...assisted, itemQty: 12, itemUseQty: 2, itemUseRate: 5 }),
    line({ ...assisted, itemQty: 0, itemUseQty: 0, itemUseRate: 5 }),
    line({ itemPrice: 0.335, itemQty: 3, itemTare: 1 }),
    // A typed amount, whose price was rounded when the line was stored.
    line({ itemPrice: 0.1429, itemQty: 7000, itemMoney: 1000 }),
  ];
  await expect(saveTransferOutOrder({ ...emptyTransferOut, details }, true)).resolves.toBe('T1');
  const body = JSON.parse(String(requests[0]!.body));
  expect(body).toMatchObject({ isAudit: true, orderAuditor: '陈晨', orderCreator: '陈晨', splitGoods: true });
  expect(body.details).toMatchObject([
    { itemAssistQty: 2, itemUseRate: 6 },
    { itemAssistQty: 0, itemUseRate: 5 },
    { itemMoney: 1.01, itemStdTare: 1 },
    { itemMoney: 1000 },
  ]);
  const numbers = body.details.map(({ orderDetailNum }: TransferOutLine) => orderDetailNum);
  expect([new Set(numbers).size, Math.max(...numbers) < 2 ** 31]).toEqual([4, true]);
});
