import { createDocument } from '#/documents/documentStore';
import { orderTerms } from '#/documents/OrderTerms';
import { withChanges } from '#/documents/readings';
import { orderStatistic } from '#/services/documents/statistics';
import { settingSlice } from '#/services/session/setting';
import { type Cart, cartSlice } from '#/trade/requisition/cart';
import { orderRules, saveRules } from '#/trade/requisition/checkRules';
import { kitLines } from '#/trade/requisition/kits';
import { atRequestPolicyPrice, type TransferPolicyTier } from '#/trade/requisition/policyPrices';
import { createParamsByOrder, getScannedRequestGoods } from '#/trade/requisition/requestGoodsService';
import { calculateItemQty, requestLimits } from '#/trade/requisition/requestLimits';
import {
  createRequestLine,
  REQUESTED_FIELDS,
  type RequestGoods,
  type RequestOrderLine,
  requestedQty,
  requestMoney,
  UNBOUNDED,
  withUseUnit,
} from '#/trade/requisition/requestLine';
import { readPolicies, requestLineKey } from '#/trade/requisition/requisition';
import { answerWith, bindPlainSession } from '#test/wire';

const setting = settingSlice.initialState;
const goods = (more: Partial<RequestGoods> = {}): RequestGoods => ({
  itemNum: 1,
  itemCode: '1',
  itemName: '苹果',
  itemUnit: '个',
  itemTransferUnit: '箱',
  itemTransferRate: 6,
  itemBranchTransferPrice: 10,
  ...more,
});
beforeEach(() => bindPlainSession());

test.each<[Partial<RequestGoods>, Partial<typeof setting>, [lower?: number, upper?: number, stock?: number]]>([
  [{}, {}, [0, UNBOUNDED, UNBOUNDED]],
  [{ itemRequestLowerLimit: 12, itemRequestUpperLimit: 180 }, { requestOrderAmountUpper: 50 }, [2, 30, UNBOUNDED]],
  [
    { itemRequestUpperLimit: 180 },
    { requestOrderAmountUpper: 50, inItemNoCheckCenterInventory: true },
    [0, 50, UNBOUNDED],
  ],
  [{ itemCenterInventoryQty: -3 }, { requestNotOverCenterStock: true }, [0, UNBOUNDED, 0]],
  [{ itemCenterInventoryQty: 4, noStockNoRequest: true }, {}, [0, UNBOUNDED, 4]],
  [
    { itemCenterInventoryQty: 4, noStockNoRequest: true, itemAssistUnit: '袋', itemAssistRate: 3 },
    { enableAssistUnit: true },
    [0, UNBOUNDED, 12],
  ],
  [
    { itemRequestLowerLimit: 12, itemRequestUpperLimit: 180, itemAssistUnit: '袋', itemAssistRate: 3 },
    { enableAssistUnit: true },
    [4, 60, UNBOUNDED],
  ],
])('limits of %j with %j', (own, changed, expected) => {
  const limited = requestLimits(goods(own), { ...setting, ...changed });
  expect([limited.requestLowerLimit, limited.requestUpperLimit, limited.centerInventoryQty]).toEqual(expected);
});

test('the least quantity reads as it can be typed: a piece of a box of 6 is 0.167', () => {
  const { requestLowerLimit: least } = requestLimits(goods({ itemRequestLowerLimit: 1 }), setting);
  expect(orderTerms({ least })).toBe('起订量0.167');
});

test.each<[number | undefined, (number | undefined)[]]>([
  [10, [10, 60, 120]],
  [0, [0, 0, 0]],
  [undefined, [undefined, undefined, undefined]],
])('goods with the delivery price %s cost as much per unit and line', (itemBranchTransferPrice, expected) => {
  const line = atRequestPolicyPrice({ ...createRequestLine(goods({ itemBranchTransferPrice })), count: 2 });
  expect([line.itemPrice, line.itemUsePrice, requestMoney(line)]).toEqual(expected);
});

test('part of a box costs as much as its pieces, in the line and in the total', () => {
  const line = { ...createRequestLine(goods({ itemBranchTransferPrice: 100 / 6 })), count: 0.333 };
  expect([requestedQty(line), requestMoney(line), orderStatistic([line], REQUESTED_FIELDS).money]).toEqual([
    2, 33.33, 33.33,
  ]);
});

test.each([
  [6, 0],
  [30, 8],
  [66, 8],
  [54, 12],
])('%i base units suggested are %i transfer units ordered', (quantity, count) => {
  const limits = { requestLowerLimit: 2, requestUpperLimit: 10, dcmRequestMultiple: 4 };
  expect(calculateItemQty(goods(limits), quantity)).toBe(count);
});
test('a suggestion without a multiple keeps its half', () => expect(calculateItemQty(goods(), 45)).toBe(7.5));

test.each([
  [5, 2, 6],
  [1, 3, 3],
  [undefined, undefined, 1],
])(
  'goods added by themselves, at least %p in steps of %p, start with %i',
  (requestLowerLimit, dcmRequestMultiple, count) =>
    expect(createRequestLine(goods({ requestLowerLimit, dcmRequestMultiple }), true).count).toBe(count),
);

const tier = (minQty: number, itemPolicyPrice: number, more: Partial<TransferPolicyTier> = {}): TransferPolicyTier => ({
  minQty,
  itemPolicyPrice,
  policyNo: `P${minQty}`,
  limitQty: 0,
  ...more,
});
const line = (count: number, more: Partial<RequestOrderLine> = {}): RequestOrderLine => ({
  ...createRequestLine(goods({ itemTransferRate: 1 })),
  count,
  ...more,
});

test.each<[string, number, TransferPolicyTier[], number, string | undefined]>([
  ['the highest tier reached', 15, [tier(0, 9), tier(10, 8), tier(20, 7)], 8, 'P10'],
  ['no tier reached', 5, [tier(10, 8), tier(20, 7)], 10, undefined],
  ['a factor', 1, [tier(0, 0.9, { policyType: 1 })], 9, 'P0'],
  ['a dearer policy', 1, [tier(0, 12)], 10, undefined],
  ['a used-up policy', 5, [tier(0, 8, { limitQty: 100, saleQty: 100 })], 10, undefined],
  ['a part inside the limit', 80, [tier(0, 8, { limitQty: 100, saleQty: 40 })], 8.5, 'P0'],
  ['no limit', 80, [tier(0, 8, { saleQty: 4000 })], 8, 'P0'],
])('policy prices: %s', (_, count, tiers, price, policyNo) => {
  const before = line(count, { itemPrice: 1, policyNo: 'old' });
  expect(atRequestPolicyPrice(before, new Map([[1, tiers]]))).toMatchObject({ itemPrice: price, itemUsePrice: price });
  expect(atRequestPolicyPrice(before, new Map([[1, tiers]])).policyNo).toBe(policyNo);
});

test('an unchanged price keeps its policy; without policies only the rounding is done', () => {
  expect(atRequestPolicyPrice(line(5, { policyNo: 'old' }), new Map([[1, [tier(10, 8)]]])).policyNo).toBe('old');
  const rounded = atRequestPolicyPrice(line(1, { itemUsePrice: 3.7035, itemUseRate: 3 }), undefined, {
    ...setting,
    transferPriceRounding: true,
  });
  expect([rounded.itemUsePrice, rounded.itemPrice]).toEqual([3.7, 1.233333333333333]);
});

const { reducer, actions, initialState } = cartSlice;

test('the cart keeps the order of its goods, renews its name with its lines, and keeps what must be ordered', () => {
  let cart = reducer(initialState, actions.setItem(line(1)));
  cart = reducer(cart, actions.setItem(line(2, { itemNum: 2, boundGood: true })));
  const { orderUuid } = cart;
  expect(reducer(cart, actions.removeItem({ itemNum: 9 }))).toBe(cart);
  cart = reducer(cart, actions.setItem(line(0)));
  cart = reducer(cart, actions.setItem(line(2)));
  expect(cart.details.map(({ itemNum }) => itemNum)).toEqual([2, 1]);
  expect(cart.orderUuid).not.toBe(orderUuid);

  expect(reducer(cart, actions.filterItems([line(7), line(1, { itemNum: 9 })])).details).toMatchObject([
    { itemNum: 1, count: 7 },
  ]);
  expect(reducer(cart, actions.clear()).details).toMatchObject([{ itemNum: 2 }]);
});

test('a product that an order names twice keeps both lines, and a new line of it joins the first', () => {
  const counts = (cart: Cart) => cart.details.map(({ count }) => count);
  let cart = reducer(initialState, actions.setState({ ...initialState, details: [line(2), line(5)] }));
  const [cases, pieces] = cart.details;
  cart = reducer(cart, actions.setGoods({ items: { ...pieces!, count: 6 }, setting }));
  expect(counts(cart)).toEqual([2, 6]);
  cart = reducer(cart, actions.setGoods({ items: line(3), setting }));
  expect(counts(cart)).toEqual([3, 6]);
  cart = reducer(cart, actions.setGoods({ items: { ...cases!, count: 0 }, setting }));
  expect(counts(cart)).toEqual([6]);
});

test('a line that an order holds at 0 keeps its remark, and can be removed', () => {
  let cart = reducer(initialState, actions.setState({ ...initialState, details: [line(0), line(5, { itemNum: 2 })] }));
  cart = reducer(cart, actions.setGoods({ items: { ...cart.details[0]!, notes: '缺货' }, setting }));
  expect(cart.details).toMatchObject([{ count: 0, notes: '缺货' }, { count: 5 }]);
  expect(reducer(cart, actions.removeItem(cart.details[0]!)).details).toMatchObject([{ itemNum: 2 }]);
});

test('all parts of a kit may exceed the stock of the centre where the changed one may', () => {
  const parts = [goods(), goods({ itemNum: 2 })];
  const [changed] = parts.map((part) => createRequestLine(part));
  const inKit = (line: RequestOrderLine) =>
    kitLines({ kit: goods({ itemNum: 9 }), parts }, line, initialState).map(
      (part) => part.requestOverCenterInventoryQty,
    );
  expect(inKit(changed!)).toEqual([undefined, undefined]);
  expect(inKit({ ...changed!, requestOverCenterInventoryQty: true })).toEqual([true, true]);
});

test('lines of one product share what the centre can still send', async () => {
  const lines = [line(2, { itemUseRate: 24 }), line(30), line(5, { itemNum: 2 })];
  const allowed = (suggestUseQty?: number) =>
    saveRules().overLimit!.change!(lines, [{ itemNum: 1, suggestUseQty }], initialState);
  expect(await allowed(3)).toMatchObject([{ count: 2 }, { count: 24 }, { count: 5 }]);
  expect(await allowed(1)).toMatchObject([{ count: 1 }, { count: 5, itemNum: 2 }]);
  // Less than a box: 10 pieces, and none for the other line, also where the reply is rounded.
  for (const tenPieces of [10 / 24, 0.417])
    expect(await allowed(tenPieces)).toMatchObject([{ count: 0.417 }, { count: 5, itemNum: 2 }]);
  expect(await allowed()).toEqual(lines);
  const inSixes = { ...lines[0]!, count: 12, dcmRequestMultiple: 6 };
  expect(
    await saveRules().overLimit!.change!([inSixes], [{ itemNum: 1, suggestUseQty: 10 }], initialState),
  ).toMatchObject([{ count: 6 }]);
});

test('a quantity that a check has changed costs what the policies say for it', async () => {
  const cart: Cart = { ...initialState, policy: new Map([[1, [tier(10, 8)]]]) };
  const cheap = line(12, { itemPrice: 8, itemUsePrice: 8, policyNo: 'P10' });
  const [less] = await saveRules().overLimit!.change!([cheap], [{ itemNum: 1, suggestUseQty: 5 }], cart);
  expect(less).toMatchObject({ count: 5, itemPrice: 10, itemUsePrice: 10, policyNo: undefined });
  const { change } = orderRules().订购基数校验失败!;
  const [more] = await change!([line(7)], [{ itemNum: 1, itemLastQty: 5 }], cart);
  expect(more).toMatchObject({ count: 10, itemPrice: 8, itemUsePrice: 8, policyNo: 'P10' });
});

test('a stored price stands until the quantity changes', () => {
  const stored = line(5, { itemPrice: 9, itemUsePrice: 9 });
  let cart: Cart = { ...initialState, details: [stored], policy: new Map([[1, [tier(0, 8)]]]) };
  cart = reducer(cart, actions.setGoods({ items: { ...stored, notes: '加急' }, setting }));
  expect(cart.details).toMatchObject([{ itemUsePrice: 9, notes: '加急' }]);
  cart = reducer(cart, actions.setGoods({ items: { ...stored, count: 6 }, setting }));
  expect(cart.details).toMatchObject([{ itemUsePrice: 8, count: 6 }]);
});

test('a line that is back in its unit costs what it did, also where each price is rounded', () => {
  const rounding = { ...setting, transferPriceRounding: true, transferPriceRoundTo: '角' } as const;
  bindPlainSession({ setting: rounding });
  const put = (cart: Cart, items: RequestOrderLine) => reducer(cart, actions.setGoods({ items, setting: rounding }));
  const chips = goods({ itemTransferRate: 40, itemBranchTransferPrice: 0.8641 });
  const inBoxes = put(initialState, { ...createRequestLine(chips), count: 2 });
  const inPieces = put(inBoxes, withUseUnit(inBoxes.details[0]!, { label: '个', value: 1 }));
  const inBoxesAgain = put(inPieces, withUseUnit(inPieces.details[0]!, { label: '箱', value: 40 }));
  expect([inBoxes, inPieces, inBoxesAgain].map(({ details }) => details[0]!.itemUsePrice)).toEqual([34.6, 0.9, 34.6]);
});

test('a cart comes back from the device with its lines and without its policies', () => {
  const policy = new Map([[1, [tier(0, 8)]]]);
  let cart = reducer(initialState, actions.setPolicy(policy));
  cart = reducer(cart, actions.setGoods({ items: line(5), setting }));
  expect(cart.details[0]).toMatchObject({ itemPrice: 8, confirmed: false });
  const { write, read } = cartSlice.conversion!;
  const restored = read(JSON.parse(JSON.stringify(write(cart as never))));
  expect(restored.details).toEqual(cart.details);
  expect(restored).not.toHaveProperty('policy');
});

test('a cart that an earlier version has left on the device opens whole', () => {
  const stored = {
    branchNum: 11,
    orderMemo: '加急',
    details: [1, 2].map((itemNum) => [itemNum, line(5, { itemNum })]),
  };
  const cart = cartSlice.conversion!.read(JSON.parse(JSON.stringify(stored))) as Cart;
  expect(cart).toMatchObject({ branchNum: 11, orderMemo: '加急' });
  expect(cart.details).toEqual([1, 2].map((itemNum) => ({ ...line(5, { itemNum }), orderDetailNum: itemNum })));
});

test('goods that two people have added to an order at once are told apart', () => {
  const opened = { ...initialState, details: [line(5)] };
  const [held, now] = [2, 3].map((itemNum) =>
    cartSlice.reducer(opened, actions.setItem(line(1, { itemNum, orderDetailNum: undefined }))),
  );
  const { details } = withChanges({ opened, held, now }, undefined) as Cart;
  expect(new Set(details.map(requestLineKey)).size).toBe(3);
});

test('a cart from yesterday is priced by the policies of today', async () => {
  const yesterday = { itemPrice: 8, itemUsePrice: 8, policyNo: 'P0' };
  const lines = [line(5, yesterday), line(5, { itemNum: 2 })];
  const cart = createDocument(cartSlice, 'cart', {
    ...initialState,
    branchNum: 11,
    outBranchNum: 2,
    details: lines,
  });
  answerWith(() => ({ body: { code: 0, content: [{ ...tier(0, 7), itemNum: 2 }] } }));
  await readPolicies(cart);
  expect(cart.get().details).toMatchObject([{ itemUsePrice: 10 }, { itemUsePrice: 7, policyNo: 'P0' }]);
  expect(cart.get().details[0]?.policyNo).toBeUndefined();
});

test('an add-on order takes filters away that its callers have', () => {
  const asked = { branchNum: 1, outBranchNum: 99, requestOrderType: 1 };
  expect(createParamsByOrder({ ...asked, orderFid: '' })).toHaveProperty('queryBoundGood', undefined);
  expect(createParamsByOrder({ ...asked, orderFid: '' }).queryRequestAdd).toBe(true);
  expect(createParamsByOrder({ ...asked, orderFid: 'R1' }).queryRequestAdd).toBeUndefined();
  expect(createParamsByOrder({ ...asked, orderFid: '', requestOrderType: 5 }).filterDirectItemType).toBe(2);
});

test('a code that stands for nothing finds nothing, whatever the back office calls that', async () => {
  answerWith(() => ({ body: { code: 0, content: null } }));
  await expect(getScannedRequestGoods('690')).resolves.toEqual([]);
});
