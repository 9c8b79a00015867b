import type { Openings } from '#test/phone/openings/opening';

const ignore = () => {};

export const openings: Openings = {
  'common/date-picker': { params: { onClose: ignore } },
  'common/hour-picker': { params: { onClose: ignore } },
  'common/month-picker': { params: { onClose: ignore } },
  'common/multi-select': {
    params: { title: '级别', fetch: async () => [{ value: 1, label: '一级' }], onChange: ignore },
  },
  'common/order-memo': { params: { id: 'DB1', branchNum: 11 } },
  'common/recharge-group': { params: { data: [], onChange: ignore } },
  'common/result': { params: { type: 'success', title: '保存成功' } },
  'common/select-lot': { params: { itemNum: 1001, onChange: ignore } },
  'common/upload-images': { params: { images: [{ id: 1, url: 'https://pictures/1.png', deleted: false }] } },
  'external-apps/index': { params: { name: '企业应用', url: 'https://apps.example/start' } },
};
