import { emptyReturn, type ReturnOrderLine } from '#/trade/purchase/return/purchaseReturn';
import type { Openings } from '#test/phone/openings/opening';

const milk: ReturnOrderLine = {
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
const order = { ...emptyReturn, branchNum: 11, storehouseNum: 111, supplierNum: 105, details: [milk] };

export const openings: Openings = {
  'vio/return-order/detail': { params: { item: milk } },
  'vio/return-order/edit': { params: { item: milk } },
  'vio/return-order/internal-apply-back': { params: { orderFid: 'NB1', orders: [order] } },
  'vio/return-order/internal-apply-back-detail': { params: { originItem: milk, itemUseQty: 2, onChange: () => {} } },
  'vio/return-order/order': { state: { purchaseBack: { order } } },
  'vio/return-order/select-order': { state: { purchaseBack: { order: { ...order, receiveOrderFid: 'PI1' } } } },
};
