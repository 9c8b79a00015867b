import { screen, waitFor } from '@testing-library/react';
import type { RootState } from '#/app/rootReducer';
import { lineMoney } from '#/services/documents/lineMoney';
import type { CategoryTreeNode } from '#/services/goods/categoryTree';
import type { OrderLine } from '#/services/goods/records';
import { product, round } from '#/services/numbers/round';
import { noOrder } from '#/trade/stock/count/checkOrder';
import { emptyCount } from '#/trade/stock/count/stockTaking';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { testLines } from '#test/lines/lineCases';
import { renderApp } from '#test/renderApp';

const store = { branchNum: 11, branchName: '人民路店', branchRdc: false };

const noRemarks = {
  'a remark alone is typed in the list': 'left out',
  'a remark is typed for what comes free': 'left out',
} as const;

/** Goods are counted from the catalogue on the device, with its categories. */
let categories: CategoryTreeNode[];
beforeAll(async () => {
  const { store: state, unmount } = await renderApp('vio/stock-taking/list', { user: store });
  await waitFor(() => expect(state.getState().stockTaking).toMatchObject({ loading: false, count: 1 }));
  ({ categories } = state.getState().stockTaking);
  unmount();
});

const kit = {
  slice: 'assembleSplit',
  hold: (line: OrderLine) => ({
    orders: [
      {
        orderFid: '',
        assembleSplitType: '拆分',
        branchNum: 11,
        storehouseNum: 1101,
        orderState: 1,
        itemNum: 1,
        itemName: '礼盒',
        assembleSplitUseRate: 1,
        assembleSplitUseAmount: 1,
        assembleSplitAmount: 1,
        assembleSplitPrice: 72,
        details: [line],
      },
    ],
  }),
  held: ({ assembleSplit }: RootState) => assembleSplit.orders[0]?.details[0],
  user: { ...store, privileges: ['组合拆分编辑', '组合拆分审核'] },
} as const;

testLines({
  adjustment: {
    slice: 'inventoryAdjust',
    order: { branchNum: 11, storehouseNum: 1101 },
    user: { ...store, privileges: ['库存单价查看'] },
    editor: 'vio/inventory-adjust/detail',
    quantity: '调整数量',
    price: '单价',
    list: 'vio/inventory-adjust/order',
    goods: 'vio/inventory-adjust/goods',
    scan: 'vio/inventory-adjust/scan-result',
    params: { photos: [] },
    // Its lines are only changed in their editor.
    otherwise: {
      ...noRemarks,
      'one step more': 'left out',
      'one case more than five cartons, and one less': 'left out',
    },
  },
  'made goods': {
    slice: 'branchProcess',
    order: { branchNum: 11, storehouseNum: 1101, state: { stateCode: 1 }, orderDate: '2026-12-24' },
    user: { ...store, privileges: ['生产入库单编辑'] },
    editor: 'vio/branch-process/detail',
    quantity: '数量(箱)',
    base: '基本数量(盒)',
    list: 'vio/branch-process/order',
    params: { branchNum: 11 },
    // Milk has an assist unit, so ten cases stay ten, whatever their rate.
    otherwise: {
      ...noRemarks,
      'two cartons are typed': { itemUseQty: 10, itemUseRate: 0.2, itemQty: 2, itemMoney: 6 },
    },
  },
  count: {
    slice: 'stockTaking',
    hold: (line) => ({
      order: { ...emptyCount, branchNum: 11, storehouseNum: 1101, checkOrderUnit: '库存单位', details: [line] },
      categories,
    }),
    // Counts have no money.
    held: ({ stockTaking: { order } }) => {
      const [line] = order.details as OrderLine[];
      return line && { ...line, itemMoney: lineMoney(line) };
    },
    user: store,
    preferences: { enableScanMode: true, enableScanAddMode: true, stockTakingAdd: false },
    editor: 'vio/stock-taking/detail',
    quantity: '盘点数量(箱)',
    base: '基本数量(盒)',
    list: 'vio/stock-taking/order',
    goods: 'vio/stock-taking/goods',
    scan: 'vio/stock-taking/scan-result',
    otherwise: {
      ...noRemarks,
      'one step more': 'left out',
      'one case more than five cartons, and one less': 'left out',
      // Its fields don't accept a minus.
      'less than nothing is typed': 'left out',
      'two cartons are typed': { itemUseQty: 0.083333333333333, itemQty: 2, itemUseRate: 24 },
      'a remark alone is typed': { itemUseQty: 0.417, itemQty: 10, itemMemo: '易碎' },
    },
  },
  'part of a kit': {
    ...kit,
    editor: 'vio/assemble-split/edit',
    quantity: '数量',
    price: '单价',
    hasUnits: true,
    list: 'vio/assemble-split/create',
    params: { index: 0, isDetailGood: true },
    // Base quantities are for goods with an assist unit. Parts have no remarks.
    otherwise: {
      'two cartons are typed': 'left out',
      'an amount in base units is written in another unit': 'left out',
      'a remark alone is typed': 'left out',
      ...noRemarks,
    },
  },
});

/** Documents that are opened by number, or whose lines have fields of their own for counts. */
describe('by the screens of their documents', () => {
  const enter = async (label: string | RegExp, value: string) => {
    const field = (await screen.findAllByLabelText<HTMLInputElement>(label)).at(-1)!;
    await user.clear(field);
    await user.type(field, value);
  };

  test('a saved count keeps what is worth: typed in each unit, and not for a remark', async () => {
    const backOffice = createBackOffice();
    const counts = backOffice.world.documents('stockTaking');
    const { orderFid } = counts.find({ orderState: 1, branchNum: 11 })[0]!;
    const [line, other] = counts.read(orderFid).details;
    counts.save({ details: [line, { ...other, itemMoney: 29.99 }] }, { id: orderFid });
    await renderApp('vio/stock-taking-orders/orders', { below: ['dealer/home'], backOffice, user: store });
    await press(orderFid);
    const edit = async (name: string, label: string, value: string) => {
      await arriveAt('vio/stock-taking-orders/order');
      await press(name);
      await arriveAt('vio/stock-taking-orders/detail');
      await enter(label, value);
      await pressButton('确定');
    };
    await edit(line.itemName, `盘点数量(${line.itemUseUnit})`, '10');
    await edit(other.itemName, '备注', '易碎');
    await arriveAt('vio/stock-taking-orders/order');
    await pressButton('保存');
    await answer('请确认是否保存盘点单?');
    await arriveAt('common/result');
    const itemQty = product(10, line.itemUseRate);
    const itemMoney = round(product(itemQty, line.itemPrice), 2);
    expect(counts.read(orderFid).details).toMatchObject([
      { itemUseQty: 10, itemQty, itemMoney },
      { itemUseQty: other.itemUseQty, itemMoney: 29.99, itemMemo: '易碎' },
    ]);
  });

  test('a shelf’s count takes nothing below zero, and keeps what was typed before', async () => {
    const line = { checkOrderDetailNum: 1, itemNum: 1001, itemName: '苹果', itemInventoryUnit: '箱', firstUseQty: 3 };
    const { store: state } = await renderApp('vio/check-mission/edit', {
      below: ['vio/check-mission/check-order'],
      user: store,
      params: { itemNum: 1001, checkOrderDetailNum: 1 },
      state: {
        checkOrder: { order: { ...noOrder, branchNum: 11, preCheckOrderDetails: [line] } as never, storage: true },
      },
    });
    await enter(/^初盘数量/, '-2');
    await press('提交');
    // The message was already shown while typing.
    await screen.findAllByText('不允许录入负数');
    await enter(/^初盘数量/, '2.5');
    await pressButton('返回');
    await answer('有未保存数据，是否退出？', '取消');
    await press('提交');
    await arriveAt('vio/check-mission/check-order');
    expect(state.getState().checkOrder.order.preCheckOrderDetails).toMatchObject([{ firstUseQty: 2.5 }]);
  });

  test('one step more of what production has finished', async () => {
    const backOffice = createBackOffice();
    const receipts = backOffice.world.documents('productionReceipt');
    const { orderFid } = receipts.find({ limit: 50, branchNums: '11', state: '待审核' })[0]!;
    const line = { ...receipts.read(orderFid).details[0], itemUsePrice: 1.333 };
    receipts.save({ details: [line] }, { id: orderFid });
    await renderApp('wms/production-receipt/order', {
      below: ['dealer/home'],
      backOffice,
      user: { ...store, privileges: ['生产入库单编辑', '生产入库单审核'] },
      params: { id: orderFid },
    });
    await user.click((await screen.findAllByRole('button', { name: '增加' }))[0]!);
    await press('入库时间');
    await press('确定');
    await press('审核');
    await answer('请确认是否审核单据');
    await arriveAt('common/result');
    const { body } = backOffice.requests.find(({ path }) => path.endsWith('processingInOrder/audit'))!;
    const itemUseQty = line.itemUseQty + 1;
    const itemMoney = product(itemUseQty, line.itemUsePrice);
    const itemQty = product(itemUseQty, line.itemUseRate);
    expect(body).toMatchObject({
      details: expect.arrayContaining([expect.objectContaining({ itemUseQty, itemQty, itemMoney })]),
    });
  });
});
