import { categoriesAtLevel, categoryTree } from '#/services/goods/categoryTree';
import type { GoodsGrade } from '#/services/goods/records';
import { settingSlice } from '#/services/session/setting';
import { userSlice } from '#/services/session/user';
import { bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { claimSlice } from '#/trade/wholesale/claim/claimDraft';
import { orderUnits } from '#/trade/wholesale/portal/dealerGoods';
import { getLevelCategories } from '#/trade/wholesale/portal/dealerService';
import { wholesaleOutSlice } from '#/trade/wholesale/sale/saleDraft';
import { byGrade } from '#/trade/wholesale/wholesaleGoodsService';
import {
  createSaleLine,
  createWholesaleLine,
  inGrade,
  orderedUnits,
  type WholesaleGoods,
  type WholesaleLine,
} from '#/trade/wholesale/wholesaleLines';
import { toSaleOrder, toWholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import {
  atWholesalePolicyPrice,
  formatItems,
  getSalePolicyStatus,
  withTypedPrice,
} from '#/trade/wholesale/wholesalePrices';
import { saveWholesaleBooking } from '#/trade/wholesale/wholesaleService';
import { answerWith, bindPlainSession } from '#test/wire';

const setting = settingSlice.initialState;
const user = userSlice.initialState;
const goods: WholesaleGoods = {
  itemNum: 1,
  itemCode: '1',
  itemName: '苹果',
  itemUnit: '个',
  itemWholesaleUnit: '箱',
  itemWholesaleRate: 12,
  itemWholesalePrice: 1.234,
};

test('a line holds its limits in the unit that it is counted in', () => {
  const limited = { ...goods, itemWholesaleRate: 3, itemWholesaleLowerLimit: 10 };
  expect(createWholesaleLine(limited, setting, user)).toMatchObject({
    itemWholesaleLowerLimit: 3.33333333,
    itemWholesaleUpperLimit: 0,
    itemUsePrice: 3.702,
  });
  const unlimited = { ...goods, posItemWholesaleRate: null, itemWholesaleLowerLimit: null as never };
  expect(createWholesaleLine(unlimited, setting, user)).toMatchObject({ itemUseRate: 12, itemWholesaleLowerLimit: 0 });
  expect(createWholesaleLine({ ...goods, posItemWholesaleRate: 6 }, setting, user)).toMatchObject({
    itemUseUnit: '箱',
    itemUseRate: 6,
  });
  expect(createSaleLine({ ...goods, posItemWholesaleRate: 6 }, setting, user).itemUseRate).toBe(12);
});

test('a scanned grade is ordered in its own unit, whatever the wholesale unit of its goods holds', () => {
  const grade = {
    itemGradeNum: 7,
    itemGradeName: '特级',
    itemGradeBarcode: '69',
    itemGradeUnit: '盒',
    itemGradeRate: 4,
  };
  const graded = { ...goods, itemType: 10, posItemWholesaleRate: 12, posItemGrades: [grade as GoodsGrade] };
  expect(createWholesaleLine(byGrade(graded, '69'), setting, user)).toMatchObject({
    itemUseUnit: '盒',
    itemUseRate: 4,
  });
});

test('a grade without a price of its own costs what its goods cost', () => {
  expect(inGrade(goods, { itemWholesalePrice: undefined } as GoodsGrade).itemWholesalePrice).toBe(1.234);
});

test('a unit that is chosen again holds as much as it did in the new line', () => {
  const own = { ...goods, posItemWholesaleRate: 6, itemInventoryUnit: '箱', itemInventoryRate: 10 };
  const units = [
    { label: '箱', value: 6 },
    { label: '个', value: 1 },
  ];
  expect(orderedUnits(own, setting, user)).toEqual(units);
  bindPlainSession();
  const order = createWholesaleLine(own, setting, user);
  expect(orderUnits(order, { ...own, inventoryUnitEnable: true, posItemBaseUnitEnable: true })).toEqual(units);
  expect(orderUnits(order, own)).toEqual(units.slice(0, 1));
});

const line = (more: Partial<WholesaleLine>): WholesaleLine => ({
  ...createWholesaleLine({ ...goods, itemWholesaleRate: 1, itemWholesalePrice: 10 }, setting, user),
  itemUseQty: 8,
  itemQty: 8,
  policyNo: 'P',
  ...more,
});

/** 8 pieces aren't a whole number of boxes. */
const third = { itemUseRate: 24, itemUseQty: 0.333 };

test.each<[string, Partial<WholesaleLine>, number, string | undefined]>([
  ['no policy', {}, 10, undefined],
  ['the part within the limit', { policyPrice: 8, itemWholesalePolicyLimit: 5, itemWholesaleBillLimit: 0 }, 8.75, 'P'],
  [
    'a stored line without a base quantity',
    { itemQty: 0, policyPrice: 8, itemWholesalePolicyLimit: 5, itemWholesaleBillLimit: 0 },
    8.75,
    'P',
  ],
  ['from a quantity on', { policyPrice: 8, itemWholesaleBillLimit: 8 }, 8, 'P'],
  ['from a quantity on, in part of a box', { ...third, policyPrice: 8, itemWholesaleBillLimit: 8 }, 8, 'P'],
  ['below it', { policyPrice: 8, itemWholesaleBillLimit: 10 }, 10, undefined],
])('an order line’s price: %s', (_, policy, price, policyFid) => {
  const priced = atWholesalePolicyPrice(line(policy));
  expect([priced.itemPrice, priced.policyFid]).toEqual([price, policyFid]);
});

test.each<[string, Partial<WholesaleLine>, number, string | undefined]>([
  ['below the quantity, with its policy', { itemWholesaleBillLimit: 10 }, 10, 'P'],
  [
    'bound to another lot',
    { itemWholesaleBillLimit: 0, itemPolicyPromotionLotNum: 'L1', itemLotNumber: 'L2' },
    10,
    undefined,
  ],
  ['bound to this lot', { itemWholesaleBillLimit: 0, itemPolicyPromotionLotNum: 'L1', itemLotNumber: 'L1' }, 8, 'P'],
])('a sale line’s price: %s', (_, policy, price, policyFid) => {
  const priced = getSalePolicyStatus(line({ itemWholesaleSpecialPrice: 8, ...policy }));
  expect([priced.itemPrice, priced.policyFid]).toEqual([price, policyFid]);
});

test.each([{ usePrice: 9 }, { money: 90 }])('the promotion goes with a typed price: %p', (typed) => {
  expect(withTypedPrice(line({ bookDetailPolicyPrice: 8 }), typed)).toMatchObject({
    hasOwnPrice: true,
    bookDetailPolicyPrice: undefined,
  });
});

test('goods show the stock that counts and the price that will be asked', () => {
  const rounding = {
    ...setting,
    wholesalePriceRounding: true,
    wholesalePriceRoundTo: '角',
    wholesalePriceRoundType: '舍入',
  } as const;
  const [shown] = formatItems(
    [{ ...goods, itemAssistUnit: '袋', itemAssistRate: 6, itemCenterInventoryQty: 4 }],
    {},
    { ...setting, enableAssistUnit: true },
    user,
  );
  expect(shown!.itemInventoryQty).toBe(24);
  expect(formatItems([goods], {}, rounding, user)[0]!.itemWholesalePrice).toBe(1.241666666666667);
  expect(formatItems([goods], {}, { ...rounding, wholesalePriceRoundFrom: 20 }, user)[0]!.itemWholesalePrice).toBe(
    1.234,
  );
});

const quantities = (lines: WholesaleLine[]) =>
  lines.map(({ itemUseQty, itemPresentUseQty }) => [itemUseQty, itemPresentUseQty]);

test('each draft has its own mind about lines without a quantity', () => {
  const first = line({ itemUseQty: 1 });
  const emptied = { ...first, itemUseQty: 0, itemPresentUseQty: 0, itemPresentQty: 0 };
  const given = { ...emptied, itemPresentUseQty: 3 };

  const out = wholesaleOutSlice;
  const sale = out.reducer(undefined, out.actions.setItem(first));
  expect(out.reducer(undefined, out.actions.setItem(emptied)).order.details).toEqual([]);
  expect(quantities(out.reducer(sale, out.actions.setItem(given)).order.details)).toEqual([[0, 3]]);
  expect(out.reducer(sale, out.actions.setItem(emptied)).order.details).toEqual([]);

  const inner = claimSlice;
  const complaint = inner.reducer(undefined, inner.actions.setItem(first));
  expect(inner.reducer(complaint, inner.actions.setItem(emptied)).order.whsInnerOrderDetails).toEqual([]);

  const cart = bookingSlice;
  let state = cart.reducer(undefined, cart.actions.setState({ scanedItem: first }));
  state = cart.reducer(state, cart.actions.setGoods([first, line({ itemNum: 2 })]));
  state = cart.reducer(state, cart.actions.setGoods({ ...first, itemUseQty: 5 }));
  expect(state.order.details.map(({ itemNum, itemUseQty }) => [itemNum, itemUseQty])).toEqual([
    [1, 5],
    [2, 8],
  ]);
  state = cart.reducer(state, cart.actions.removeItem(first.orderDetailNum!));
  expect([state.order.details.length, state.scanedItem]).toEqual([1, undefined]);
});

test('orders come in the app’s own names', () => {
  bindPlainSession();
  const order = toWholesaleOrder({
    wholesaleBookFid: 'B1',
    wholesaleBookPostFee: 3,
    posClientReturnDto: { fixedFreight: 6, feeType: '固定' },
    wholesaleBookDetails: [
      { bookDetailNum: 1, bookDetailUseQty: 2, posItem: { itemCategoryCode: 'A' } },
      { bookDetailNum: 2 },
    ],
  });
  expect(order).toMatchObject({ orderFid: 'B1' });
  expect(order.details).toMatchObject([
    { orderDetailNum: 1, itemUseQty: 2, itemCategoryCode: 'A' },
    { orderDetailNum: 2 },
  ]);
  expect(
    toSaleOrder({
      wholesaleOrderFid: 'S1',
      wholesaleOrderMemo: '放门口',
      wholesaleOrderAuditTime: '2026-05-08',
      details: [line({ itemUseRate: 4 })],
    }),
  ).toMatchObject({
    orderFid: 'S1',
    orderMemo: '放门口',
    orderAuditTime: '2026-05-08',
    details: [{ preItemUseRate: 4 }],
  });
});

test('a save prepares its lines, and a refusal is readable', async () => {
  bindPlainSession();
  const requests = answerWith(() => ({ body: { code: 1, msg: '库存不足<br/>苹果' } }));
  const order = {
    ...bookingSlice.initialState.order,
    details: [line({ itemMoney: 12.345, itemAssistUnit: '箱', itemUseUnit: '箱' })],
  };
  await expect(saveWholesaleBooking(order)).rejects.toThrow('库存不足\n苹果');
  const body = JSON.parse(String(requests[0]!.body));
  expect(body).not.toHaveProperty('order_auditor');
  expect(body.details[0]).toMatchObject({ item_money: 12.35, item_assist_qty: 8 });
  expect(body.details[0]).not.toHaveProperty('order_fid');
});

test.each([
  // Without a level the uppermost categories are shown.
  [0, 'A,B'],
  [2, 'B'],
])('new goods are a category of their own, also at level %d', async (appMaxCategoryLevelSet, others) => {
  bindPlainSession({ setting: { appMaxCategoryLevelSet } });
  const categories = [
    { categoryCode: '_new_', categoryName: '新品' },
    { categoryCode: 'A', categoryName: 'a' },
    { categoryCode: 'B', categoryName: 'b', categoryParentCode: 'A' },
  ];
  answerWith(() => ({ body: { code: 0, result: categories } }));
  expect((await getLevelCategories({})).map(({ key }) => key)).toEqual(['_new_', others]);
});

test('categories of a level hold the codes of everything below them', () => {
  const tree = categoryTree([
    { categoryCode: 'C', categoryName: 'c', parentCategoryCode: 'B' },
    { categoryCode: 'B', categoryName: 'b', parentCategoryCode: 'A' },
    { categoryCode: 'A', categoryName: 'a' },
    { categoryCode: 'D', categoryName: 'd' },
  ]);
  const keys = (level: number) =>
    categoriesAtLevel(tree, level).map(({ key, children }) => [key, children.map((child) => child.key)]);
  expect(keys(1)).toEqual([
    ['A,B,C', ['B,C']],
    ['D', []],
  ]);
  expect(keys(2)).toEqual([['B,C', ['C']]]);
  expect(keys(0)).toEqual([]);
});
