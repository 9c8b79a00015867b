import type { UnionUser } from '#/services/session/unionUser';
import { type Openings, world } from '#test/phone/openings/opening';

const ignore = () => {};
const [kept] = world.lots;
const lot = { ...kept!, ...world.storehouses.find(({ storehouseNum }) => storehouseNum === kept!.storehouseNum)! };

export const openings: Openings = {
  'common/date-picker': { params: { onClose: ignore } },
  'common/hour-picker': { params: { onClose: ignore } },
  'common/month-picker': { params: { onClose: ignore } },
  'common/multi-select': {
    params: { title: '级别', fetch: async () => [{ value: 1, label: '一级' }], onChange: ignore },
  },
  'common/order-memo': { params: { id: 'DB1', branchNum: 11 } },
  'common/recharge-group': { params: { data: [{ id: 301, name: '鲜果汇资金组织' }], onChange: ignore } },
  'common/result': { params: { type: 'success', title: '保存成功' } },
  'common/select-lot': { params: { itemNum: lot.itemNum, branchNum: lot.branchNum, onChange: ignore } },
  'common/select-wholesale-client': { user: { storedClientFid: 'C001' } },
  'common/select-driver': { user: { branchNum: 11 } },
  'common/settlement-unit': { params: { unionUser: { group: { group_id: 301 } } as UnionUser } },
  'common/upload-images': { params: { images: [{ id: 1, url: 'https://pictures/1.png', deleted: false }] } },
  'external-apps/index': { params: { name: '企业应用', url: 'https://apps.example/start' } },
};
