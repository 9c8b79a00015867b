import { area } from '../area';

export const report = area({
  prefix: '/vireon-report/cloud/v2/report/',
  payload: 'content',
  calls: {
    'GET findAllDataBlocksV2': () => [
      {
        dataBlockKey: 'saleMoney',
        dataBlockName: '营业额',
        dataBlockGroup: 'sale',
        supportItems: false,
        privilegeResourceName: '营业额',
      },
      {
        dataBlockKey: 'saleOrderCount',
        dataBlockName: '客单数',
        dataBlockGroup: 'sale',
        supportItems: false,
        privilegeResourceName: '客单数',
      },
    ],
  },
});
