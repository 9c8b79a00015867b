import { supplierPriceAdjustSlice } from '#/trade/purchase/priceAdjustment/priceAdjust';
import { createSupplierAdjustmentLine } from '#/trade/purchase/priceAdjustment/priceLines';
import type { DeliveryLine } from '#/trade/purchase/supplierDelivery/supplierDelivery';
import type { Openings } from '#test/phone/openings/opening';

const goods = { itemNum: 1001, itemCode: '1001', itemName: '红富士苹果', itemUnit: '公斤' };
const line: DeliveryLine = {
  ...goods,
  itemUseUnit: '公斤',
  itemUseRate: 1,
  itemQty: 2,
  itemUseQty: 2,
  itemPrice: 6.5,
  itemUsePrice: 6.5,
};
const delivered = { params: { item: line } };

export const openings: Openings = {
  'vio/supplier-delivery/edit': delivered,
  'vio/supplier-delivery/edit-received': delivered,
  'vio/supplier-price-adjust/edit': {
    params: { item: createSupplierAdjustmentLine(goods), goods },
    user: { privileges: ['供应商商品调价编辑'] },
    state: { supplierPriceAdjust: { order: { ...supplierPriceAdjustSlice.initialState.order, orderState: 1 } } },
  },
  'vio/supplier-price-adjust/result': { params: { type: 'success', title: '操作成功' } },
};
