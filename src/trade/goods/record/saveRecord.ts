import { type GalleryImage, removeGoodsImages, uploadGoodsImages } from '#/services/documents/images';
import { getItemDetail, saveGoods } from '#/services/goods/goodsInfoService';
import type { GoodsImage } from '#/services/goods/records';
import { type GoodsDraft, galleryOf, isNew, recordOf, removedPictures } from '#/trade/goods/record/goodsDraft';

const isWaiting = ({ local, deleted }: GalleryImage): boolean => !!local && !deleted;

function upload(images: GalleryImage[]): Promise<GoodsImage[]> {
  const files = images.flatMap(({ local, url }) => (local ? [{ ...local, url }] : []));
  return uploadGoodsImages({
    widths: files.map(({ width }) => width),
    heights: files.map(({ height }) => height),
    posFile: files.map(({ url, name, mime }) => ({ uri: url, name, type: mime })),
  });
}

type Pictures = Pick<GoodsDraft, 'images' | 'posImageDTOS'>;

interface SavedRecord {
  /** Whether all pictures were stored and removed as the user wished. */
  hasPictures: boolean;
  /** The pictures as they are from now on. New goods have none here, because their editor closes. */
  pictures?: Pictures;
}

/**
 * Saves a record with its pictures. New pictures travel first and belong to the goods once the record is saved;
 * removed ones go afterwards. So a save that fails changes nothing, and the next one sends every picture again.
 */
export async function saveRecord(draft: GoodsDraft, hasShopSupplier: boolean): Promise<SavedRecord> {
  const waiting = draft.images.filter(isWaiting);
  const uploaded = waiting.length ? await upload(waiting).catch(warn) : [];
  await saveGoods(recordOf(draft, uploaded ?? [], hasShopSupplier));
  if (isNew(draft)) return { hasPictures: !!uploaded };

  const removed = removedPictures(draft);
  const isRemoved = !removed.length || (await removeGoodsImages(removed).then(() => true, warn));
  return {
    hasPictures: !!uploaded && !!isRemoved,
    pictures: await picturesNow(draft, uploaded ?? [], {
      sendAgain: uploaded ? [] : waiting,
      removeAgain: isRemoved ? [] : removed,
    }),
  };
}

interface Left {
  sendAgain: GalleryImage[];
  removeAgain: number[];
}

/** Stored pictures have numbers now, by which they can be removed later. */
async function picturesNow(draft: GoodsDraft, uploaded: GoodsImage[], left: Left): Promise<Pictures> {
  const read = await getItemDetail(draft.itemNum).catch(warn);
  const gone = removedPictures(draft).filter((id) => !left.removeAgain.includes(id));
  const known = [...(draft.posImageDTOS ?? []), ...uploaded].filter(({ posImageId }) => !gone.includes(posImageId));
  const posImageDTOS = read?.posImageDTOS ?? known;
  const stored = galleryOf(posImageDTOS).map((image) => ({
    ...image,
    deleted: left.removeAgain.some((id) => id === image.id),
  }));
  return { posImageDTOS, images: [...stored, ...left.sendAgain] };
}

const warn = (error: unknown): undefined => console.warn(error) as undefined;
