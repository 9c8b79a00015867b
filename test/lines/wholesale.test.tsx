import { testLines } from '#test/lines/lineCases';

const centre = { branchNum: 2, branchRdc: true };

testLines({
  'wholesale sale': {
    slice: 'wholesaleOut',
    order: { branchNum: 2, storehouseNum: 21, clientFid: 'C001', state: { stateCode: 1 } },
    user: { ...centre, privileges: ['销售价查询', '销售价编辑', '批发销售单制单'] },
    editor: 'whs/wholesale-out/detail',
    quantity: '销售数量',
    price: '单价',
    hasUnits: true,
    list: 'whs/wholesale-out/order',
    scan: 'whs/wholesale-out/scan-result',
  },
});
