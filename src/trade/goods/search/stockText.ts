import type { GoodsRecord } from '#/services/goods/records';
import { round } from '#/services/numbers/round';

/** The stock of a product in its base unit; "--" where the back office doesn't know it. */
export const searchedStockText = ({
  itemInventoryQty,
  itemUnit,
}: Pick<GoodsRecord, 'itemInventoryQty' | 'itemUnit'>): string =>
  typeof itemInventoryQty === 'number' ? `${round(itemInventoryQty, 3, 'halfUp')}${itemUnit}` : '--';
