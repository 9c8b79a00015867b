import { updateImages } from '#/services/commonService/images';
import type { LineImage } from '#/trade/internalApply/internalApply';

/** Those that have arrived don't travel again when others have to. */
const arrived = new WeakSet<LineImage>();

/** Photos belong to the goods of a document, so those of each goods are stored on their own. */
export async function storePhotos(orderFid: string, photos: readonly LineImage[]): Promise<boolean> {
  const waiting = photos.filter((photo) => !arrived.has(photo));
  const goods = [...new Set(waiting.map(({ itemNum }) => itemNum))];
  const stored = await Promise.all(
    goods.map(async (itemNum) => {
      const own = waiting.filter((photo) => photo.itemNum === itemNum);
      const isStored = await updateImages('adjustment_order_image', orderFid, own, { itemNum });
      if (isStored) for (const photo of own) arrived.add(photo);
      return isStored;
    }),
  );
  return stored.every(Boolean);
}
