import { emptyPurchase, type PurchaseOrderLine } from '#/trade/purchase/order/purchaseOrder';
import type { Openings } from '#test/phone/openings/opening';

const apples: PurchaseOrderLine = {
  itemNum: 1001,
  itemCode: '1001',
  itemName: '红富士苹果',
  itemUnit: '公斤',
  itemUseUnit: '箱',
  itemUseRate: 10,
  itemUseQty: 2,
  itemQty: 20,
  itemPrice: 6.5,
  itemUsePrice: 65,
};
const order = { ...emptyPurchase, branchNum: 11, supplierNum: 101, details: [apples] };

export const openings: Openings = {
  'vio/purchase-order/detail': { params: { item: apples, order } },
  'vio/purchase-order/edit': { params: { item: apples } },
  'vio/purchase-order/order': { state: { purchaseOrder: { order } } },
};
