import { extensionOf } from '#/devices/pictures/fileKinds';
import type { PickedFile } from '#/devices/pictures/takeFiles';
import { type GalleryImage, isSent } from '#/services/documents/images';
import { uuid } from '#/services/platform/uuid';

const LARGEST = 50 * 1024 * 1024;

export const isTooLarge = ({ size }: PickedFile): boolean => size > LARGEST;

/** Returns the visible pictures. Deleted ones stay in the list until the document is saved. */
export const shownImages = (images: readonly GalleryImage[]): GalleryImage[] =>
  images.filter(({ deleted }) => !deleted);

/** Returns the picture for a new file of the device. */
export function newImage({ path, width, height, mime }: PickedFile): GalleryImage {
  const id = uuid();
  return { id, url: path, deleted: false, local: { width, height, name: `${id}.${extensionOf(mime)}`, mime } };
}

/** Adds files up to the maximum. A file that is already in the list isn't added again. */
export function addFiles(images: readonly GalleryImage[], files: readonly PickedFile[], maxFiles: number) {
  const byUrl = new Map<string, GalleryImage>();
  for (const image of [...shownImages(images), ...files.map(newImage)])
    if (!byUrl.has(image.url)) byUrl.set(image.url, image);
  return [...[...byUrl.values()].slice(0, maxFiles), ...images.filter(({ deleted }) => deleted)];
}

/** Marks a stored picture, which the save then deletes, or removes a new one from the list. */
export const removeImage = (images: readonly GalleryImage[], removed: GalleryImage): GalleryImage[] =>
  images.flatMap((image) => {
    if (image !== removed) return image;
    return image.local && !isSent(image) ? [] : { ...image, deleted: true };
  });
