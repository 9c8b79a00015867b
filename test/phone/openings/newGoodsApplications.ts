import { plainProduct } from '#/trade/goods/company/openProduct';
import { PosItemStatus } from '#/trade/goods/companyApplication/application';
import type { Openings } from '#test/phone/openings/opening';

const item = {
  ...plainProduct(),
  item_num: undefined,
  apply_positem_state_code: PosItemStatus.FAILED,
  memo: '已有同类商品',
};

export const openings: Openings = {
  'setting-center/new-product-application/audit-details': { params: { item } },
  'setting-center/new-product-application/edit': { params: { item, settingParams: {}, requestTemplates: [] } },
  'setting-center/new-product-application/result': { params: { type: 'success', title: '审核成功' } },
};
