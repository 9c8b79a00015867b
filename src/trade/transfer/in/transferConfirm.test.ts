import type { ReceivedLine, ReceivedOrder } from '#/trade/transfer/in/receivedLine';
import { dividedAmong, receivedTogether } from '#/trade/transfer/in/severalOrders';
import { branchReviewSlice, transferConfirmSlice } from '#/trade/transfer/in/transferConfirm';
import { emptyTransferOut } from '#/trade/transfer/out/transferOut';

const order = (orderFid: string, ...details: ReceivedLine[]): ReceivedOrder => ({
  ...emptyTransferOut,
  orderFid,
  outBranchName: orderFid,
  details,
});
const received = (itemQty: number, more: Partial<ReceivedLine> = {}): ReceivedLine => ({
  itemNum: 1,
  itemCode: '1',
  itemName: '苹果',
  itemUnit: '个',
  itemUseUnit: '箱',
  itemUseRate: 6,
  itemPrice: 1,
  itemUsePrice: 6,
  itemQty,
  maxItemQty: itemQty,
  itemUseQty: itemQty / 6,
  ...more,
});

test('orders received together are one list, and get back what was received in their order', () => {
  const presents = { itemPresentUnit: '箱', itemPresentUseQty: 1, itemPresentQty: 6 };
  const state = transferConfirmSlice.reducer(
    undefined,
    transferConfirmSlice.actions.setState([
      order('A', received(18, presents), received(5, { itemUseUnit: '个' })),
      order('B', received(12, presents)),
    ]),
  );
  expect([state.outBranchName, state.items.length]).toEqual(['B', 2]);
  expect(state.items[0]).toMatchObject({ itemQty: 30, itemUseQty: 5, maxItemQty: 30, itemPresentQty: 12 });
  const counted = { ...state.items[0]!, itemQty: 24, itemPresentQty: 9, itemPresentUseQty: 1.5 };
  const shares = dividedAmong(state.orders.values(), [counted]);
  expect(
    Array.from(shares, ([orderFid, [line]]) => [orderFid, line!.itemQty, line!.itemUseQty, line!.itemPresentQty]),
  ).toEqual([
    ['A', 18, 3, 6],
    ['B', 6, 1, 3],
  ]);
  expect(transferConfirmSlice.reducer(state, transferConfirmSlice.actions.setItem(received(1, { itemNum: 9 })))).toBe(
    state,
  );
  expect([...receivedTogether([])]).toEqual([]);
  // Neither line was received yet.
  const untouched = received(6, { outOrderDetailInQty: null as never });
  expect([...receivedTogether([order('A', untouched), order('B', untouched)]).values()]).toMatchObject([
    { itemQty: 12, outOrderDetailInQty: 0 },
  ]);
});

test('goods that were counted and ticked for a later order stay ticked beside an order without a count', () => {
  const [none, counted] = [received(0, { confirmed: false }), received(12, { confirmed: true, isCounted: true })];
  expect([...receivedTogether([order('A', none), order('B', counted)]).values()]).toMatchObject([
    { itemQty: 12, confirmed: true },
  ]);
});

test.each([
  [[6, 4], 8, [6, 2]],
  [[-6, -4], -8, [-6, -2]],
  [[-6, -4], -3, [-3]],
  [[2, -6], -4, [2, -6]],
  // A red order takes goods back, independent of the other orders.
  [[10, -4], 6, [10, -4]],
  [[10, -4], 3, [7, -4]],
  [[10, -10], 0, [10, -10]],
  [[10, -4], 0, []],
])('orders of %j that receive %i get %j', (wanted, itemQty, shares) => {
  const orders = wanted.map((quantity, i) => order(`${i}`, received(quantity)));
  const [line] = receivedTogether(orders).values();
  const given = dividedAmong(orders, [{ ...line!, itemQty }]);
  expect([...given.values()].flat().map((share) => share.itemQty)).toEqual(shares);
});

test('a review counts in use units, joins dates, and changes the line that is meant', () => {
  const { reducer, actions } = branchReviewSlice;
  const dated = (itemProducingDate?: string) => received(6, { itemProducingDate, checkUseQty: 1 });
  let state = reducer(
    undefined,
    actions.setState({
      orders: [order('A', dated('D'), dated(), dated('D'), dated('E')), order('B', received(2, { itemUseUnit: '个' }))],
      multiReviewOrderFid: 'M',
    }),
  );
  expect(state.items[0]).toMatchObject({ itemUseQty: 4, maxItemUseQty: 4, checkUseQty: 4, itemProducingDate: 'D,E' });
  state = reducer(state, actions.setItem({ ...state.items[1]!, checkUseQty: 7 }));
  expect([state.items.map(({ checkUseQty }) => checkUseQty), state.storage]).toEqual([[4, 7], true]);
  expect(reducer(state, actions.setState({ orders: [] })).multiReviewOrderFid).toBeUndefined();
});

test('a changed lot leaves the lines of other lots alone', () => {
  const { reducer, actions } = branchReviewSlice;
  const lots = ['L1', 'L2'].map((itemLotNumber, i) => received(6, { itemLotNumber, orderDetailNum: i + 1 }));
  const state = reducer(undefined, actions.setState({ orders: [order('A', ...lots)] }));
  const changed = reducer(state, actions.setItem({ ...lots[1]!, itemLotNumber: 'L3' }));
  expect(changed.items.map(({ itemLotNumber }) => itemLotNumber)).toEqual(['L1', 'L3']);
});
