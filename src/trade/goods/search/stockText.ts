import { quantityIn } from '#/services/documents/quantityText';
import type { GoodsRecord } from '#/services/goods/records';

/** The stock of a product in its base unit; "--" where the back office doesn't know it. */
export const searchedStockText = ({
  itemInventoryQty,
  itemUnit,
}: Pick<GoodsRecord, 'itemInventoryQty' | 'itemUnit'>): string => quantityIn(itemInventoryQty, itemUnit);
