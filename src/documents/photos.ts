import { type GalleryImage, getImages, type ImageKind, updateImages } from '#/services/documents/images';

/** A picture of a line's goods. */
export interface LineImage extends GalleryImage {
  itemNum: number;
}

export const photosOf = (photos: readonly LineImage[], itemNum: number): LineImage[] =>
  photos.filter((photo) => photo.itemNum === itemNum && !photo.deleted);

export async function readPhotos(kind: ImageKind, orderFid: string): Promise<LineImage[]> {
  const stored = (await getImages(kind, orderFid)) ?? [];
  return stored.map(({ systemImageId, systemImageUrl, itemNum = 0 }) => ({
    id: systemImageId,
    url: systemImageUrl,
    itemNum,
    deleted: false,
  }));
}

/** Those that have arrived don't travel again when others have to. */
const arrived = new WeakSet<LineImage>();

/** Photos belong to the goods of a document, so those of each product are stored on their own. */
export async function storePhotos(kind: ImageKind, orderFid: string, photos: readonly LineImage[]): Promise<boolean> {
  const waiting = photos.filter((photo) => !arrived.has(photo));
  const goods = [...new Set(waiting.map(({ itemNum }) => itemNum))];
  const stored = await Promise.all(
    goods.map(async (itemNum) => {
      const own = waiting.filter((photo) => photo.itemNum === itemNum);
      const isStored = await updateImages(kind, orderFid, own, { itemNum });
      if (isStored) for (const photo of own) arrived.add(photo);
      return isStored;
    }),
  );
  return stored.every(Boolean);
}
