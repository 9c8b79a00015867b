import { createBackOffice } from '#backoffice/backOffice';
import type { Openings } from '#test/phone/openings/opening';

const { world } = createBackOffice();
const item = world.goods[5]!;
const line = { itemNum: item.itemNum, itemName: item.itemName, itemAmount: 1, item };
const shift = {
  shiftTableNum: 1,
  shiftTableBizday: '20261224',
  branchNum: 11,
  branchName: '人民路店',
  shiftTableUserName: '赵燕',
  shiftTableStatus: 0,
};

export const openings: Openings = {
  'payment-counter/order': { params: { order: shift }, user: { privileges: ['查看缴款单系统金额(零售)'] } },
  'retail/pos-bills-closed/detail': {
    params: { id: `${new Date().toLocaleDateString('sv').replaceAll('-', '')}110001` },
  },
  'retail/pos-goods-store-property/edit': {
    params: {
      order: {
        branch_num: 11,
        branch_name: '人民路店',
        pos_variant: { item_num: item.itemNum, item_name: item.itemName, item_type: 'STANDARD' },
      },
      category: item.itemCategoryCode,
    },
  },
  'retail/pos-price-tag/detail': { params: { item: line } },
  'retail/pos-price-tag/orders-detail': {
    params: { id: world.documents('priceTagRequest').find()[0]!.orderFid },
  },
  'retail/pos-price-tag/scan': { params: { onBarCodeRead: () => {} } },
};
