import { screen } from '@testing-library/react';
import { type AnySlice, toState } from '#/services/session/slice';
import { zorvaneProductPriceSlice } from '#/trade/mall/mallDrafts';
import { assembleSplitSlice } from '#/trade/production/assembly/assembleSplit';
import { purchaseBackSlice } from '#/trade/purchase/return/purchaseReturn';
import { posPriceAdjustmentSlice } from '#/trade/till/priceAdjustment/priceAdjustment';
import { posPriceTagSlice } from '#/trade/till/priceTag/priceTagDraft';
import { transferConfirmSlice } from '#/trade/transfer/in/transferConfirm';
import { transferOutSlice } from '#/trade/transfer/out/transferOut';
import { bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { answer, arriveAt, press } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

const goods = { itemNum: 1001, itemName: '旧草稿商品', itemUnit: '盒', itemCode: '1001' };
const line = {
  ...goods,
  orderDetailNum: 1,
  itemUseUnit: '盒',
  itemUseRate: 1,
  itemUseQty: 2,
  itemQty: 2,
  itemPrice: 3,
};
const place = { branchNum: 11, branchName: '人民路店', storehouseNum: 1101, storehouseName: '门店仓' };
const made = { orderFid: '', orderMemo: '', orderState: 1, orderStateName: '制单' };

const kits = {
  assembleSplitUseUnit: '盒',
  assembleSplitUseRate: 1,
  assembleSplitUseAmount: 1,
  assembleSplitAmount: 1,
  assembleSplitPrice: 6,
};

/** Drafts of an earlier version on the device, with the screens that show them. */
const DRAFTS: [route: string, slice: AnySlice, stored: object, shown?: string][] = [
  [
    'vio/transfer-confirm/order',
    transferConfirmSlice,
    {
      ...{ outBranchNum: 2, outBranchName: '配送中心', orderCreateTime: '2026-12-20 08:00:00' },
      items: [{ ...line, maxItemQty: 2, maxItemUseQty: 2 }],
      orders: [['PO1', { orderFid: 'PO1', details: [line] }]],
      itemOrderMap: [['1001,,,盒', [{ orderFid: 'PO1', maxItemQty: 2, itemUseRate: 1, itemUseUnit: '盒' }]]],
    },
  ],
  [
    'vio/assemble-split/create',
    assembleSplitSlice,
    {
      order: { ...made, ...place, ...goods, assembleSplitType: '组合', ...kits, details: [line] },
      orders: [],
    },
  ],
  [
    'vio/return-order/order',
    purchaseBackSlice,
    { order: { ...made, ...place, supplierNum: 101, supplierName: '晨光乳业', details: [line] } },
  ],
  [
    'retail/pos-price-adjustment/order',
    posPriceAdjustmentSlice,
    {
      details: [{ ...goods, regularPrice: 4, oriRegularPrice: 3 }],
      appliedBranches: [{ branch_num: 11, branch_name: '人民路店' }],
      ...{ effectiveDate: '2026-12-20 08:00:00', invalidTime: '', priceAdjustmentReturnType: 'BEFORE_ADJ' },
      noticeTimeTypes: [{ value: 'AUDIT', label: '审核通过' }],
      level: [{ value: 'LEVEL_1', label: '标准售价' }],
    },
  ],
  [
    'retail/pos-price-tag/order',
    posPriceTagSlice,
    { details: [{ itemNum: 1001, itemName: goods.itemName, itemAmount: 2, item: goods }] },
  ],
  [
    'zorvane/zorvane-product-price/create',
    zorvaneProductPriceSlice,
    {
      order: {
        ...{ type: 'ON_SALE', effective_type: 'IMMEDIATE', effective_time: '2026-12-21 00:00', memo: '' },
        branches: [{ value: 11, label: '人民路店' }],
        details: [{ variant_id: 5, product_id: 4, product_name: goods.itemName, std_price: 9, old_std_price: 8 }],
      },
      queryGoods: [],
    },
    '人民路店',
  ],
];

test.each(DRAFTS)('%s opens a draft of an earlier version', async (route, slice, stored, shown = goods.itemName) => {
  const state = { ...mallUser(), [slice.key]: toState(slice, stored) };
  await renderApp(route, { below: ['dealer/home'], user: { branchNum: 11 }, state });
  expect((await screen.findAllByText(new RegExp(shown))).length).toBeGreaterThan(0);
  expect(screen.queryByText(/加载失败/)).toBeNull();
});

describe('a draft that breaks its screen', () => {
  let complaints: jest.SpyInstance;
  beforeAll(() => {
    complaints = jest.spyOn(console, 'error').mockImplementation(() => {});
  });
  afterAll(() => complaints.mockRestore());

  const details = [line, null] as never;
  const giveUp = '放弃旧单，重新开始';

  test('can be given up once it has broken twice', async () => {
    const order = { ...transferOutSlice.initialState.order, details };
    const state = { transferOut: { order } };
    const { store } = await renderApp('vio/transfer-out/order', { below: ['homepage/index'], state });
    await screen.findByText('加载失败，点击重试');
    expect(screen.queryByText(giveUp)).toBeNull();
    await press('加载失败，点击重试');
    await press(giveUp);
    await answer(/会清除未完成单据.* 调出单（2种商品）/, '取消');
    expect(store.getState().transferOut.order).toBe(order);
    await press(giveUp);
    await answer(/会清除未完成单据/);
    await arriveAt('homepage/index');
    expect(store.getState().transferOut).toBe(transferOutSlice.initialState);
  });

  test('leaves a client the other tabs, and a new cart', async () => {
    const user = { userType: 'WHOLESALEUSER', clientFid: 'C001', branchNum: 2 };
    const order = { ...bookingSlice.initialState.order, clientFid: 'C001', details };
    const { store } = await renderApp('dealer/home', { user, state: { wholesale: { order } } });
    await press('购物车');
    await press('加载失败，点击重试');
    await press('我的');
    await screen.findByText('退出登录');
    await press('购物车');
    await press(giveUp);
    await answer(/会清除未完成单据/);
    await screen.findByText('购物车还是空的');
    expect(store.getState().wholesale.order).toMatchObject({ clientFid: 'C001', details: [] });
  });
});
