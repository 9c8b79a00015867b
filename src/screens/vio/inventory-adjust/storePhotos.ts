import { updateImages } from '#/services/commonService/images';
import type { LineImage } from '#/store/internalApply/internalApply';

/** Photos belong to the goods of a document, so those of each goods are stored on their own. */
export async function storePhotos(orderFid: string, photos: readonly LineImage[]): Promise<boolean> {
  const goods = [...new Set(photos.map(({ itemNum }) => itemNum))];
  const stored = await Promise.all(
    goods.map((itemNum) =>
      updateImages(
        'adjustment_order_image',
        orderFid,
        photos.filter((photo) => photo.itemNum === itemNum),
        { itemNum },
      ),
    ),
  );
  return stored.every(Boolean);
}
