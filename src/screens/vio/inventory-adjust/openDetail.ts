import { openLine } from '#/documents/openLine';
import type { GoodsRecord } from '#/services/goods/records';
import { openItem } from '#/trade/inventory/adjustmentDraft';

/** Opens the editor on the line of a picked goods. */
export const openDetail = (item: GoodsRecord): Promise<void> =>
  openItem({ item, cb: (line, photos) => openLine('vio/inventory-adjust/detail', { item: line, photos }) });
