import { testLines } from '#test/lines/lineCases';

const centre = { branchNum: 2, branchRdc: true };

testLines({
  'transfer out': {
    slice: 'transferOut',
    order: { outBranchNum: 2, branchNum: 11, storehouseNum: 21, unitType: 'transfer' },
    user: { ...centre, privileges: ['配送价查看'] },
    editor: 'vio/transfer-out/detail',
    quantity: '调出数量',
    price: '单价',
    hasUnits: true,
    list: 'vio/transfer-out/order',
    scan: 'vio/transfer-out/scan-result',
  },
});
