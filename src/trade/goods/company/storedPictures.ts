import { type GalleryImage, isWaiting } from '#/services/documents/images';
import { unreadable } from '#/services/http/reply';
import { getMaterialInfoByUploadImage } from '#/trade/goods/company/newGoodsInfoService';

/**
 * Stores the pictures that are on the device only, and returns all as stored ones, new ones first. An editor keeps
 * them, so that a save that fails afterwards doesn't send them again.
 */
export async function storedPictures(images: GalleryImage[]): Promise<GalleryImage[]> {
  const waiting = images.filter(isWaiting);
  if (!waiting.length) return images;
  const ids = await getMaterialInfoByUploadImage(waiting);
  // Without an id a picture would be gone, and the record saved as if it were there.
  if (ids.length < waiting.length) throw new Error(unreadable());
  const stored = waiting.map(({ url }, at) => ({ id: ids[at], url, deleted: false }));
  return [...stored, ...images.filter((image) => !image.local)];
}
