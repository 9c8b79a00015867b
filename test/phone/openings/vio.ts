import type { OrderLine } from '#/services/goods/records';
import type { TransferOutLine } from '#/trade/transferOut/transferOut';
import type { Openings } from '#test/phone/openings/opening';

const apples = {
  itemNum: 1001,
  itemName: '红富士苹果',
  itemUnit: '公斤',
  itemUseUnit: '公斤',
  itemUseRate: 1,
  itemQty: 2,
  itemUseQty: 2,
  itemPrice: 6.5,
  itemUsePrice: 6.5,
};

export const openings: Openings = {
  'vio/inventory-adjust/detail': { params: { item: apples as OrderLine, photos: [] } },
  'vio/inventory-adjust/related-goods': { params: { onChange: () => {} } },
  'vio/inventory-adjust/related-search': { params: { onChange: () => {} } },
  'vio/transfer-out/detail': { params: { item: apples as TransferOutLine } },
  'vio/transfer-out-orders/detail': {
    params: { item: apples as TransferOutLine, order: { branchNum: 12, outBranchNum: 11, storehouseNum: 1 } },
  },
  'vio/transfer-out-orders/order': { params: { id: 'DC1' } },
};
