import { openLine } from '#/documents/openLine';
import { photosOf } from '#/documents/photos';
import type { GoodsRecord } from '#/services/goods/records';
import { type Adjustment, lineFor } from '#/trade/stock/adjustment/adjustmentDocument';

/** Opens the editor on the line of the chosen goods, with their photos. */
export async function openDetail(adjustment: Adjustment, goods: GoodsRecord): Promise<void> {
  const found = await lineFor(adjustment, goods);
  if (!found) return;
  const photos = photosOf(adjustment.get().photos, goods.itemNum);
  openLine('vio/inventory-adjust/detail', { item: found.line, photos, doc: adjustment.key });
}
