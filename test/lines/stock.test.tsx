import type { RootState } from '#/app/rootReducer';
import type { OrderLine } from '#/services/goods/records';
import { testLines } from '#test/lines/lineCases';

const store = { branchNum: 11, branchName: '人民路店', branchRdc: false };

const noRemarks = {
  'a remark alone is typed in the list': 'left out',
  'a remark is typed for what comes free': 'left out',
} as const;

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
