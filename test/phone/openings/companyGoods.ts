import { openedValues } from '#/trade/companyGoods/editorValues';
import { plainProduct } from '#/trade/companyGoods/openProduct';
import { SETTINGS } from '#backoffice/areas/companyGoods';
import type { Openings } from '#test/phone/openings/opening';

const record = { ...plainProduct(), item_num: 1001, item_name: '红富士苹果', unit_name: '公斤' };
const item = openedValues(record);
const specs = item.item_spec_list;

export const openings: Openings = {
  'setting-center/new-goods-info/detail': { params: { item: record, settingParams: SETTINGS } },
  'setting-center/new-goods-info/edit': { params: { item: record, settingParams: SETTINGS } },
  'setting-center/new-goods-info/other-prices': { params: { item } },
  'setting-center/new-goods-info/other-units': { params: { item } },
  'setting-center/new-goods-info/product-spec-list': { params: { item, value: specs, editable: true } },
  'setting-center/new-goods-info/product-spec-edit': { params: { item, specItems: specs, value: specs[0], index: 0 } },
  'setting-center/new-goods-info/repeat-code-name': {
    params: { items: [{ item_num: 1001, item_name: '红富士苹果' }] },
  },
  'setting-center/new-goods-info/repeat-spec-code-name': { params: { items: specs } },
  'setting-center/new-goods-info/highest-lowest-price-valid-content': {
    params: { items: [{ branch_num: 11, name: '人民路店', store_matrix_max_price: 9 }] },
  },
  'setting-center/new-goods-info/result': { params: { type: 'success', title: '操作成功' } },
};
