import dayjs from 'dayjs';
import type { MaterialBillItem } from '#/trade/production/materialBill/materialBill';
import type { Openings } from '#test/phone/openings/opening';

const flour = { itemNum: 1001, itemCode: '1001', itemName: '高筋面粉', itemUnit: '袋' };
const entry: MaterialBillItem = {
  itemWorkNum: 1001,
  itemWorkCode: '1001',
  itemWorkName: '高筋面粉',
  itemWorkUnit: '袋',
  details: [],
};

/** The newest seeded receipt. */
const newest = `SR${dayjs().subtract(1, 'day').format('YYMMDD')}0090`;

export const openings: Openings = {
  'wms/production-receipt/order': { params: { id: newest } },
  'wms/material-bill/detail': { params: { item: flour } },
  'wms/material-bill/deep-goods': { params: { entry, onChange: () => {} } },
  'wms/material-bill/deep-search': { params: { entry, onChange: () => {} } },
  'wms/production-process/order': {
    params: { goods: { item_num: 1203, item_name: '卤牛肉小份' }, storehouseNum: 1101, onChange: () => {} },
  },
};
