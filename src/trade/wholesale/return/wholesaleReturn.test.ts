import { LICENSE_SUPERMARKET, WHOLESALE_USER } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import {
  getListedWholesaleReturns,
  getScannedReturnGoods,
  getWholesaleReturn,
  getWholesaleReturns,
  saveWholesaleReturn,
  searchWholesaleReturnGoods,
} from '#/trade/wholesale/return/wholesaleBackService';
import { createWholesaleReturnLine, wholesaleBackSlice } from '#/trade/wholesale/return/wholesaleReturn';
import { getLotWholesalePrice } from '#/trade/wholesale/wholesaleGoodsService';
import type { WholesaleGoods } from '#/trade/wholesale/wholesaleLines';
import { milkOf, openBackOffice } from '#test/tradeOffice';
import { answerWith, bindPlainSession } from '#test/wire';

const goods: WholesaleGoods = {
  itemNum: 1,
  itemCode: '1',
  itemName: '苹果',
  itemUnit: '公斤',
  itemWholesaleUnit: '箱',
  itemWholesaleRate: 6,
  itemWholesalePrice: 2.345,
};
const found = (record: object) => answerWith(() => ({ body: { code: 0, content: [record], result: [record] } }));

test('goods are looked up at the price that the account set rounds to', async () => {
  const rounding = {
    wholesalePriceRounding: true,
    wholesalePriceRoundFrom: 10,
    wholesalePriceRoundTo: '角',
    wholesalePriceRoundType: '四舍五入',
  } as const;
  const priceAt = async (itemWholesaleRate: number, setting = {}) => {
    bindPlainSession({ setting });
    found({ ...goods, itemWholesaleRate });
    const [item] = await searchWholesaleReturnGoods('苹果', 1, 20);
    return item!.itemWholesalePrice;
  };
  expect(await priceAt(6)).toBe(2.345);
  expect(await priceAt(6, rounding)).toBe(2.35);
  // 9.38 for a box is below the threshold.
  expect(await priceAt(4, rounding)).toBe(2.345);
});

test('a supermarket scans a grade as the grade, and the product itself as the product', async () => {
  const grade = {
    itemNum: 1,
    itemGradeNum: 7,
    itemGradeName: '苹果一级',
    itemGradeCode: '1-7',
    itemGradeBarcode: '777',
    itemGradeUnit: '盒',
    itemGradeRate: 2,
  };
  const graded = { ...goods, itemType: 10, itemBarcode: '111', posItemGrades: [grade] };
  const scan = async (code: string, branchProduct = '') => {
    bindPlainSession({ user: { branchProduct } });
    found(graded);
    const [item] = await getScannedReturnGoods(code);
    const { setting, user } = getSession();
    return createWholesaleReturnLine(item!, setting, user);
  };
  expect(await scan('777', LICENSE_SUPERMARKET)).toMatchObject({
    itemGradeNum: 7,
    itemName: '苹果一级',
    itemBarcodes: '777',
    itemUseUnit: '盒',
    itemUseRate: 2,
    itemPresentUnit: '盒',
  });
  const whole = { itemGradeNum: undefined, itemName: '苹果', itemUseUnit: '箱' };
  expect(await scan('111', LICENSE_SUPERMARKET)).toMatchObject(whole);
  expect(await scan('777')).toMatchObject(whole);
});

test('lots and grades of one product are lines of their own, and gifts alone are a line', () => {
  const { reducer, actions } = wholesaleBackSlice;
  const { setting, user } = getSession();
  const line = (more: object) => ({
    ...createWholesaleReturnLine(goods, setting, user),
    itemUseQty: 1,
    itemQty: 6,
    ...more,
  });
  const [first, second, graded] = [
    line({ itemLotNumber: 'A' }),
    line({ itemLotNumber: 'B' }),
    line({ itemGradeNum: 7 }),
  ];
  const shown = (state: typeof wholesaleBackSlice.initialState) =>
    state.order.details.map(({ itemLotNumber, itemGradeNum, itemUseQty }) => [
      itemLotNumber ?? itemGradeNum,
      itemUseQty,
    ]);
  let state = [first, second, graded]
    .map((each) => actions.setItem(each!))
    .reduce(reducer, reducer(undefined, { type: '' }));
  state = reducer(state, actions.setItem({ ...second!, itemUseQty: 5 }));
  expect(shown(state)).toEqual([
    ['A', 1],
    ['B', 5],
    [7, 1],
  ]);
  state = reducer(state, actions.setItem({ ...first!, itemUseQty: 0, itemPresentUseQty: 2 }));
  state = reducer(state, actions.setItem({ ...second!, itemUseQty: 0 }));
  expect(shown(state)).toEqual([
    ['A', 0],
    [7, 1],
  ]);
  expect(shown(reducer(state, actions.removeItem(first!.orderDetailNum!)))).toEqual([[7, 1]]);
});

test('what is saved comes back as it was, and can be saved again', async () => {
  const office = openBackOffice();
  const { setting, user } = getSession();
  const line = {
    ...createWholesaleReturnLine({ ...milkOf(office), itemAssistUnit: '箱' }, setting, user),
    itemUseUnit: '箱',
    itemUseQty: 3,
    itemUsePrice: 1.005,
    itemLotNumber: 'A',
  };
  const order = {
    ...wholesaleBackSlice.initialState.order,
    branchNum: 2,
    storehouseNum: 21,
    clientFid: 'C001',
    orderMemo: '压坏了',
    details: [
      line,
      // The money is worked out in base units, as shown to the user.
      { ...line, orderDetailNum: line.orderDetailNum! + 1, itemLotNumber: 'B', itemUseQty: 1, itemMoney: 1.02 },
    ],
  };
  const { orderFid, clientName } = await saveWholesaleReturn(order);
  expect(clientName).toBe('李记餐饮');
  const read = await getWholesaleReturn(orderFid);
  expect(read).toMatchObject({ wholesaleReturnFid: orderFid, orderMemo: '压坏了', state: { stateCode: 1 } });
  expect(read.details).toMatchObject([
    { itemLotNumber: 'A', itemMoney: 3.02, itemAssistQty: 3, preItemUseRate: line.itemUseRate },
    { itemLotNumber: 'B', itemMoney: 1.02, itemAssistQty: 1 },
  ]);
  await saveWholesaleReturn(read);
  expect(await getWholesaleReturn(orderFid)).toEqual(read);
});

test('staff see the returns of their branch, clients their own at every branch', async () => {
  const office = openBackOffice();
  const [order] = await getListedWholesaleReturns({ limit: 1 });
  expect(order!.orderFid).toBe(order!.wholesaleReturnFid);
  expect(order!.orderTotalMoney).toBeGreaterThan(0);
  await getWholesaleReturns(11, { orderState: '制单' });
  const asked = () => office.requests.at(-1)!;
  expect(asked()).toMatchObject({ body: { branchNum: 11, orderState: '制单' }, headers: { 'x-branch-nums': '11' } });

  bindPlainSession({ user: { userType: WHOLESALE_USER, branchNum: 2 } });
  const requests = answerWith(() => ({ body: { code: 0, result: [] } }));
  await getListedWholesaleReturns({});
  expect(JSON.parse(String(requests[0]!.body))).not.toHaveProperty('branch_num');
  expect(requests[0]!.headers).toMatchObject({ 'x-branch-nums': '2' });
});

test('a lot costs what the client pays for it, or what it did where nobody knows', async () => {
  bindPlainSession();
  const lot = { itemNum: 1, lotNumber: 'A', lotAmount: 3, lotUseUnit: '箱', lotRate: 6, lotCostPrice: 2 };
  const place = { clientFid: 'C001', storehouseNum: 21, branchNum: 2 };
  found({ itemWholesalePrice: 2.5 });
  expect(await getLotWholesalePrice(lot, place)).toMatchObject({ lotCostPrice: 2.5 });
  answerWith(() => ({ body: { code: 0, content: null } }));
  expect(await getLotWholesalePrice(lot, place)).toEqual(lot);
});
