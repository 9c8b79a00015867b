import { features } from '#/services/session/features';
import { settingSlice } from '#/services/session/setting';
import { bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { clientMenu, wholeCatalogue } from '#/trade/wholesale/catalogueFilter';
import { cartMoney, freightFor, shownAmountText } from '#/trade/wholesale/portal/cartMoney';
import { lacksTemplate, shelfGoods } from '#/trade/wholesale/portal/dealerGoods';
import { cutOrderToStock } from '#/trade/wholesale/portal/orderChecks';
import { resultOf } from '#/trade/wholesale/portal/orderResult';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { toWholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { bindPlainSession } from '#test/wire';

jest.replaceProperty(features, 'wholesaleFreightRatio', ['7']);

beforeAll(() => void bindPlainSession());

const line = (more: Partial<WholesaleLine>) =>
  ({
    itemNum: 1,
    itemUseRate: 12,
    itemUsePrice: 24,
    itemPrice: 2,
    itemUseQty: 5,
    itemQty: 60,
    ...more,
  }) as WholesaleLine;

test('an order costs what its lines are booked with, and its freight may be a share of it', () => {
  expect(
    cartMoney([
      { itemUseQty: 1.5, itemUsePrice: 10.005 },
      { itemUseQty: 2, itemUsePrice: 3 },
    ]),
  ).toBe(21.01);
  const share = { fixedFreight: 0.05, feeType: '批发销售单金额比例' };
  expect([
    freightFor(200, share, '7'),
    freightFor(200, share, '8'),
    freightFor(200, { ...share, feeType: '' }, '7'),
  ]).toEqual([10, 0.05, 0.05]);
});

test.each<[string, Partial<WholesaleLine>, number | undefined, object, number | undefined]>([
  ['to whole boxes where the stock is so', {}, 24, {}, 2],
  ['to what there is', {}, 30, {}, 2.5],
  ['to whole boxes where nothing else is sold', {}, 30, { wholesaleBookIntegerOnly: true }, 2],
  ['to a multiple', { itemWholesaleMultiple: 2 }, 40, {}, 2],
  ['to nothing, without a line', {}, 0, {}, undefined],
  ['to nothing, where the centre has never had any', {}, undefined, {}, undefined],
  ['to nothing, where less than a multiple is left', { itemWholesaleMultiple: 4 }, 40, {}, undefined],
  ['in assist units', { itemAssistUnit: '筐' }, 3, { enableAssistUnit: true }, 3],
])('goods that exceed the stock are cut %s', (_, more, itemCenterQty, setting, itemUseQty) => {
  const found = [{ itemNum: 1, itemName: '', itemCenterQty }];
  const cut = cutOrderToStock([line(more), line({ itemNum: 2 })], found, { ...settingSlice.initialState, ...setting });
  expect(cut.map((each) => each.itemUseQty)).toEqual(itemUseQty === undefined ? [5] : [itemUseQty, 5]);
  if (itemUseQty) expect(cut[0]).toMatchObject({ itemQty: itemUseQty * 12, itemMoney: itemUseQty * 24 });
});

test('lines of the same goods share the stock, in whatever units, and none of them grows', () => {
  const kilos = line({ itemUseUnit: '公斤', itemUseRate: 1, itemUseQty: 3, itemQty: 3 });
  const found = [{ itemNum: 1, itemName: '', itemCenterQty: 50 }];
  const cut = (...lines: WholesaleLine[]) =>
    cutOrderToStock(lines, found, settingSlice.initialState).map(({ itemUseQty, itemQty }) => [itemUseQty, itemQty]);
  expect(cut(kilos, line({}))).toEqual([
    [3, 3],
    [3.91666667, 47],
  ]);
  expect(cut(line({ itemUseQty: 4, itemQty: 48 }), kilos)).toEqual([
    [4, 48],
    [2, 2],
  ]);
});

test('an opened order keeps the freight that it was charged, whatever its client pays today', () => {
  const freight = (charged: number | undefined, today: object) => {
    const { wholesaleBookPostFee, wholesaleBookFeeType } = toWholesaleOrder({
      wholesaleBookPostFee: charged,
      posClientReturnDto: today,
    });
    return freightFor(200, { fixedFreight: wholesaleBookPostFee!, feeType: wholesaleBookFeeType ?? '' }, '7');
  };
  const share = { fixedFreight: 0.05, feeType: '批发销售单金额比例' };
  bindPlainSession({ user: { bookCode: '7' } });
  expect([freight(0, { fixedFreight: 20 }), freight(undefined, { fixedFreight: 20 })]).toEqual([0, 0]);
  expect([freight(3, { fixedFreight: 20 }), freight(3, {}), freight(0, share)]).toEqual([3, 3, 0]);
  // A share changes with the money of the order.
  expect(freight(4, share)).toBe(10);
  bindPlainSession();
});

test('the shelf asks for the goods that the client wants to see', () => {
  bindPlainSession({});
  const order = { clientFid: 'C1', clientRequestTimeFoodId: '3' };
  const asked = (filter: object) => shelfGoods(order, { ...wholeCatalogue, ...filter });
  expect(asked({ price: [0, 50], goodsSort: 'itemPriceAsc' })).toMatchObject({
    clientFid: 'C1',
    itemWholesaleFlag: true,
    minPrice: undefined,
    maxPrice: 50,
    sortField: 'itemWholesalePrice',
    sortType: 'asc',
    clientRequestTimeFoodId: undefined,
  });
  expect(asked({ price: [10, 0] })).toMatchObject({ minPrice: 10, maxPrice: undefined });
  expect(asked({ goodsSort: 'itemCreateTime' })).toMatchObject({ sortField: 'itemCreateTime', sortType: 'desc' });
  expect(lacksTemplate({ clientRequestTimeFoodId: '' })).toBe(false);

  bindPlainSession({ setting: { enableWholesaleBookTemplate: true } });
  expect(asked({})).toMatchObject({ clientRequestTimeFoodId: 3 });
  expect(lacksTemplate({ clientRequestTimeFoodId: '' })).toBe(true);

  const labels = [
    { itemLabelNum: 1, paramName: '当季', appWholesaleBookType: true },
    { itemLabelNum: 2, paramName: '促销' },
  ];
  const menu = clientMenu(labels, [{ key: '01', label: '水果', children: [] }]);
  expect(menu.map(({ label }) => label)).toEqual(['当季', '最近订购', '推荐', '水果']);
});

test('an order without enough balance is paid by the client’s own branch, or at the branch that it belongs to', () => {
  bindPlainSession({ user: { branchNum: 2, privileges: ['订货价查询'] } });
  const { initialState } = bookingSlice;
  const sent = { number: 'WB1', how: { audit: false } };
  const document = { text: '批发订单WB1', state: '待审核', onPress: expect.any(Function) };
  const doc = { ...initialState, fixedFreight: 5, order: { ...initialState.order, branchNum: 2, details: [line({})] } };
  expect(resultOf({ ...sent, doc, reply: {} })).toEqual({
    type: 'success',
    title: '提交成功',
    document,
    message: '订单金额：¥120.00（运费:¥5.00）',
  });
  const short = { fundPaymentId: 'FK1' };
  const unpaid = { type: 'fail', title: '余额不足', document: { ...document, state: '待付款' } };
  expect(resultOf({ ...sent, doc, reply: short })).toEqual({ ...unpaid, ...short });
  const elsewhere = { ...doc, order: { ...doc.order, branchNum: 3 } };
  expect(resultOf({ ...sent, doc: elsewhere, reply: short })).toEqual({
    ...unpaid,
    message: '请联系门店进行付款',
  });

  bindPlainSession({ user: { privileges: [] } });
  expect(shownAmountText(doc)).toBeUndefined();
});
