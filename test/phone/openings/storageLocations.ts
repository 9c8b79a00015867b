import type { Openings } from '#test/phone/openings/opening';

export const openings: Openings = {
  'setting-center/warehouse-location-info/edit': { params: { value: {}, newItem: true } },
  'setting-center/warehouse-location-info/result': { params: { type: 'success', title: '库位设置新增成功' } },
};
