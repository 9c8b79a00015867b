import { createTillPriceLine } from '#/trade/till/priceAdjustment/priceLines';
import { createBackOffice } from '#backoffice/backOffice';
import type { Openings } from '#test/phone/openings/opening';

const { world } = createBackOffice();
const item = createTillPriceLine({ goods: world.goods[5]! });

export const openings: Openings = {
  'retail/pos-price-adjustment/branch-prices': {
    params: { item, branches: [{ branchNum: 11, branchName: '人民路店' }] },
  },
  'retail/pos-price-adjustment/detail': {
    params: { item },
    state: { posPriceAdjustment: { level: ['LEVEL_1', 'LEVEL_2', 'MIN', 'MAX'] } },
  },
  'retail/pos-price-adjustment/process-order': {
    params: { id: world.documents('tillPriceAdjustment').find()[0]!.orderFid },
  },
};
