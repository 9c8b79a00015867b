import type { RecognisedRow } from '#/trade/purchase/receipt/photoLines';
import type { ReceiveOrder, ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import { type Openings, stored } from '#test/phone/openings/opening';

const milk: ReceiveOrderLine = {
  orderDetailNum: 1,
  itemNum: 1001,
  itemCode: '1001',
  itemName: '纯牛奶',
  itemUnit: '盒',
  itemUseUnit: '箱',
  itemUseRate: 12,
  itemQty: 24,
  itemUseQty: 2,
  itemPrice: 3,
  itemUsePrice: 36,
};
const row: RecognisedRow = {
  itemBarcode: '690',
  itemName: '纯牛奶',
  itemQty: 2,
  itemUnit: '箱',
  itemPrice: 36,
  itemMoney: 72,
  checked: true,
};
const order: ReceiveOrder = {
  orderFid: '',
  orderMemo: '',
  storehouseNum: 21,
  storehouseName: '主仓库',
  supplierNum: 101,
  supplierName: '晨光乳业',
  images: [],
  details: [milk],
};

export const openings: Openings = {
  'vio/purchase-receive/detail': { params: { item: milk } },
  'vio/purchase-receive/ocr-edit': { params: { goodsList: [row] } },
  'vio/purchase-receive/order': { state: { purchaseReceive: { order } } },
  'vio/purchase-receive/without-order': { state: { purchaseReceive: { order } } },
  'vio/receive-orders/detail': { params: { item: milk, order } },
  'vio/receive-orders/order': { params: { id: stored('receive').orderFid } },
};
