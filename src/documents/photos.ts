import { extensionOf, fileName } from '#/devices/pictures/fileKinds';
import { removeImage } from '#/devices/pictures/pictureList';
import { type GalleryImage, getImages, type ImageKind, updateImages } from '#/services/documents/images';
import { uuid } from '#/services/platform/uuid';

/** A picture of a line's goods. */
export interface LineImage extends GalleryImage {
  itemNum: number;
}

export const photosOf = (photos: readonly LineImage[], itemNum: number): LineImage[] =>
  photos.filter((photo) => photo.itemNum === itemNum && !photo.deleted);

/** Removes photos. Stored ones stay, marked as deleted, until a save has deleted them on the server. */
const without = (photos: LineImage[], isLost: (photo: LineImage) => boolean): LineImage[] =>
  photos
    .filter((photo) => !photo.deleted && isLost(photo))
    .reduce((left, photo) => removeImage(left, photo) as LineImage[], photos);

/** Returns the photos with those of one product replaced. */
export function withPhotosOf(photos: LineImage[], itemNum: number, own: readonly GalleryImage[]): LineImage[] {
  const ids = new Set(own.map(({ id }) => id));
  const isOld = (photo: LineImage) => photo.itemNum === itemNum;
  return [
    ...without(photos, (photo) => isOld(photo) && !ids.has(photo.id)).filter((photo) => !isOld(photo) || photo.deleted),
    // Unchanged photos stay the same objects, by which uploaded ones are recognised.
    ...own.map((photo) => ('itemNum' in photo ? (photo as LineImage) : { ...photo, itemNum })),
  ];
}

/** Removes the photos of goods that have no line any more. */
export function photosFor(photos: LineImage[], lines: readonly { itemNum: number }[]): LineImage[] {
  const listed = new Set(lines.map(({ itemNum }) => itemNum));
  return without(photos, ({ itemNum }) => !listed.has(itemNum));
}

/** Copies the photos for another document, with new ids. */
export const copyPhotos = (photos: readonly LineImage[]): LineImage[] =>
  photos
    .filter(({ deleted }) => !deleted)
    .map((photo) => {
      const id = uuid();
      const type = fileName(photo).split('.').at(-1) ?? '';
      const mime = `image/${type === 'png' ? type : 'jpeg'}`;
      return { ...photo, id, local: photo.local ?? { name: `${id}.${extensionOf(mime)}`, mime } };
    });

export async function readPhotos(kind: ImageKind, orderFid: string): Promise<LineImage[]> {
  const stored = await getImages(kind, orderFid);
  return stored.map((picture) => ({ itemNum: 0, ...picture }));
}

/** Photos belong to the goods of a document, so those of each product are stored on their own. */
export async function storePhotos(
  kind: ImageKind,
  orderFid: string,
  photos: readonly LineImage[],
  branchNum: number,
): Promise<boolean> {
  const goods = [...new Set(photos.map(({ itemNum }) => itemNum))];
  const stored = await Promise.all(
    goods.map((itemNum) => {
      const own = photos.filter((photo) => photo.itemNum === itemNum);
      return updateImages(kind, orderFid, own, { branchNum, itemNum });
    }),
  );
  return stored.every(Boolean);
}
