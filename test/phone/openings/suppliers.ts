import { newSupplier } from '#/trade/purchase/supplier/supplier';
import type { Openings } from '#test/phone/openings/opening';

const type = { supplierCategoryCode: '01', supplierCategoryName: '生鲜', supplierCategoryEnabled: true };

export const openings: Openings = {
  'vio/supplier-manage/detail': { params: { supplier: newSupplier } },
  'vio/supplier-manage/result': { params: { type: 'success', title: '保存成功' } },
  'vio/supplier-manage/search': { params: { supplier: { supplierNum: 101, supplierName: '晨光乳业' } } },
  'vio/supplier-manage/supplier-type': { params: { isAdd: false, type } },
};
