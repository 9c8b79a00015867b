import type { GoodsRecord } from '#/services/goods/records';
import { navigate } from '#/services/rootNavigation';
import { openItem } from '#/store/inventory/adjustmentDraft';

/** Opens the editor on the line of a picked goods. */
export const openDetail = (item: GoodsRecord): Promise<void> =>
  openItem({ item, cb: (line, photos) => navigate('vio/inventory-adjust/detail', { item: line, photos }) });
