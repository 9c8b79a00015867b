import { goods } from '#backoffice/seed/goods';
import type { Openings } from '#test/phone/openings/opening';

const { itemNum: _, ...wanted } = goods[0]!;

export const openings: Openings = {
  'vio/apply-goods/edit': {
    params: {
      order: {
        applyPositemFid: 'AP1001',
        applyPositemCreator: '小林',
        applyPositemCreateTime: '2026-01-01 09:30:00',
        branchNum: 11,
        branchName: '人民路店',
        state: { stateCode: 1, stateName: '制单' },
        posItemV2DTO: wanted,
      },
    },
  },
};
