import { type GalleryImage, isWaiting } from '#/services/documents/images';
import { unreadable } from '#/services/http/reply';
import { getMaterialInfoByUploadImage } from '#/trade/goods/company/newGoodsInfoService';

/**
 * Stores the pictures that only exist on the device, and returns all pictures, new ones first. The editor keeps them,
 * so that a failed save doesn't send them again.
 */
export async function storedPictures(images: GalleryImage[]): Promise<GalleryImage[]> {
  const waiting = images.filter(isWaiting);
  if (!waiting.length) return images;
  const ids = await getMaterialInfoByUploadImage(waiting);
  // Throws if ids are missing, as the record would be saved without these pictures.
  if (ids.length < waiting.length) throw new Error(unreadable());
  const stored = waiting.map(({ url }, at) => ({ id: ids[at], url, deleted: false }));
  return [...stored, ...images.filter((image) => !image.local)];
}
