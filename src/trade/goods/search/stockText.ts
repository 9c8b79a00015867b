import { quantityIn } from '#/services/documents/quantityText';
import type { GoodsRecord } from '#/services/goods/records';

/** Returns the stock of a product in its base unit, or "--" if it is unknown. */
export const searchedStockText = ({
  itemInventoryQty,
  itemUnit,
}: Pick<GoodsRecord, 'itemInventoryQty' | 'itemUnit'>): string => quantityIn(itemInventoryQty, itemUnit);
