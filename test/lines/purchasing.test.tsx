import { testLines } from '#test/lines/lineCases';

const store = { branchNum: 11, branchName: '人民路店', branchRdc: false };
const centre = { branchNum: 2, branchRdc: true };

testLines({
  'supplier delivery': {
    slice: 'supplierDelivery',
    order: { branchNum: 2, receiveBranchNum: 11, bookStorehouseNum: 21, storehouseNum: 111, supplierNum: 105 },
    user: { ...centre, privileges: ['供应商直送单编辑', '供应商直送单审核', '直送单收货单价查询'] },
    editor: 'vio/supplier-delivery/edit',
    quantity: '数量',
    hasUnits: true,
    list: 'vio/supplier-delivery/order',
    scan: 'vio/supplier-delivery/scan-result',
    scale: ['vio/supplier-delivery/edit-received', '收货基本数量(公斤)'],
  },
  'purchase return': {
    slice: 'purchaseBack',
    order: { branchNum: 11, storehouseNum: 111, supplierNum: 105 },
    user: { ...store, privileges: ['退货单价查看', '退货单价修改'] },
    editor: 'vio/return-order/edit',
    quantity: '退货数量',
    price: '单价',
    list: 'vio/return-order/order',
    scan: 'vio/return-order/scan-result',
  },
});
