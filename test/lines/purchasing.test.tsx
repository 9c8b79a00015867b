import { testLines } from '#test/lines/lineCases';

const store = { branchNum: 11, branchName: '人民路店', branchRdc: false };
const centre = { branchNum: 2, branchRdc: true };
const delivery = {
  slice: 'supplierDelivery',
  order: { branchNum: 2, receiveBranchNum: 11, bookStorehouseNum: 21, storehouseNum: 111, supplierNum: 105 },
  user: { ...centre, privileges: ['供应商直送单编辑', '供应商直送单审核', '直送单收货单价查询'] },
  list: 'vio/supplier-delivery/order',
} as const;

testLines({
  'purchase order': {
    slice: 'purchaseOrder',
    order: { branchNum: 2, storehouseNum: 21, supplierNum: 105 },
    user: { ...centre, privileges: ['采购订单制单', '采购单价查看'] },
    editor: 'vio/purchase-order/edit',
    asksForGifts: true,
    quantity: '订货数量',
    price: '单价',
    hasUnits: true,
    list: 'vio/purchase-order/order',
    goods: 'vio/purchase-order/goods',
    // Its cards have no remarks.
    otherwise: { 'a remark alone is typed in the list': 'left out' },
  },
  receipt: {
    slice: 'purchaseReceive',
    order: { branchNum: 2, storehouseNum: 21, supplierNum: 105 },
    user: { ...centre, privileges: ['收货单制单', '收货单价查看'] },
    preferences: { enableScanMode: true, enableScanAddMode: true },
    editor: 'vio/purchase-receive/detail',
    asksForGifts: true,
    quantity: '收货数量',
    price: '单价',
    hasUnits: true,
    hasPresents: true,
    list: 'vio/purchase-receive/without-order',
    goods: 'vio/purchase-receive/goods',
    scan: 'vio/purchase-receive/scan-result',
    scale: ['vio/purchase-receive/detail', '基本数量'],
  },
  'supplier delivery': {
    ...delivery,
    editor: 'vio/supplier-delivery/edit',
    asksForGifts: true,
    quantity: '数量',
    hasUnits: true,
    hasPresents: true,
    goods: 'vio/supplier-delivery/goods',
    scan: 'vio/supplier-delivery/scan-result',
    scale: ['vio/supplier-delivery/edit-received', '收货基本数量(公斤)'],
  },
  'supplier delivery that has come': {
    ...delivery,
    editor: 'vio/supplier-delivery/edit-received',
    quantity: '收货数量(箱)',
    base: '收货基本数量(盒)',
    otherwise: { 'a remark alone is typed': 'left out' },
  },
  'purchase return': {
    slice: 'purchaseBack',
    order: { branchNum: 11, storehouseNum: 111, supplierNum: 105 },
    user: { ...store, privileges: ['退货单价查看', '退货单价修改'] },
    editor: 'vio/return-order/edit',
    quantity: '退货数量',
    price: '退货单价(元)',
    hasPresents: true,
    list: 'vio/return-order/order',
    goods: 'vio/return-order/goods',
    scan: 'vio/return-order/scan-result',
  },
});
