import { waitFor } from '@testing-library/react';
import type { RootState } from '#/app/rootReducer';
import { lineMoney } from '#/services/documents/lineMoney';
import type { CategoryTreeNode } from '#/services/goods/categoryTree';
import type { OrderLine } from '#/services/goods/records';
import { emptyCount } from '#/trade/stock/count/stockTaking';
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
    otherwise: { ...noRemarks, 'one step more': 'left out' },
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
    // Milk has an assist unit: ten cases stay ten, whatever they hold.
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
      // Its fields take no minus.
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
      'a remark alone is typed': 'left out',
      ...noRemarks,
    },
  },
});
