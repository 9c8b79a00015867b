import { byKey, layOver, type Parts } from '#/services/documents/changes';
import {
  filesOf,
  type GalleryImage,
  isWaiting,
  removeGoodsImages,
  uploadGoodsImages,
} from '#/services/documents/images';
import { getItemDetail, saveGoods } from '#/services/goods/goodsInfoService';
import type { GoodsImage } from '#/services/goods/records';
import {
  type GoodsDraft,
  type GradeLine,
  galleryOf,
  isNew,
  recordOf,
  removedPictures,
} from '#/trade/goods/record/goodsDraft';
import { numberedGrades } from '#/trade/goods/record/gradeLines';

/** How a record that somebody has changed is laid over what others have made of it since. */
export const goodsParts: Parts<GoodsDraft> = {
  images: byKey(({ id, url }) => id ?? url),
  itemBars: byKey(({ itemBarCode }) => itemBarCode),
  posItemKits: byKey(({ kitItemNum }) => kitItemNum),
  posItemMatrix: layOver,
  // A save without a reply may have numbered the new ones.
  posItemGrades: ({ opened, held, now }) =>
    byKey<GradeLine>(({ itemGradeNum, itemGradeName }) => itemGradeNum ?? itemGradeName)({
      opened,
      held: numberedGrades(held, now)!,
      now,
    }),
};

type Stored = Pick<GoodsDraft, 'images' | 'posImageDTOS' | 'posItemGrades'>;

export interface SavedRecord {
  /** Whether all pictures were stored and removed as the user wished. */
  hasPictures: boolean;
  /** Pictures and grades with the numbers that they have now. New goods have none here, because their editor closes. */
  stored?: Stored;
}

const warn = (error: unknown): undefined => console.warn(error) as undefined;

/**
 * Saves the record of one visit, as often as it takes. New pictures travel first and belong to the goods once the record
 * is saved; removed ones go afterwards. So a save that fails changes nothing.
 */
export function recordSaver(): (draft: GoodsDraft, hasShopSupplier: boolean) => Promise<SavedRecord> {
  /** Pictures that were sent, by their address on the device. */
  const sent = new Map<string, GoodsImage>();
  /** An earlier save may have stored pictures and grades whose numbers the draft doesn't know. */
  let isRepeated = false;

  return async (draft, hasShopSupplier) => {
    const waiting = draft.images.filter(isWaiting);
    const missing = waiting.filter(({ url }) => !sent.has(url));
    const uploaded = missing.length ? await uploadGoodsImages(filesOf(missing)).catch(warn) : [];
    for (const [at, { url }] of missing.entries()) if (uploaded?.[at]) sent.set(url, uploaded[at]);
    const pictures = waiting.flatMap(({ url }) => sent.get(url) ?? []);

    const known = isRepeated && !isNew(draft) ? await getItemDetail(draft.itemNum) : undefined;
    const attached = new Set(known?.posImageDTOS?.map(({ posImageId }) => posImageId));
    const record = {
      ...draft,
      posImageDTOS: known?.posImageDTOS ?? draft.posImageDTOS,
      posItemGrades: numberedGrades(draft.posItemGrades, known?.posItemGrades),
    };
    isRepeated = true;
    await saveGoods(
      recordOf(
        record,
        pictures.filter(({ posImageId }) => !attached.has(posImageId)),
        hasShopSupplier,
      ),
    );
    if (isNew(draft)) return { hasPictures: !!uploaded };

    const removed = removedPictures(draft);
    const isRemoved = !removed.length || (await removeGoodsImages(removed).then(() => true, warn));
    const read = await getItemDetail(draft.itemNum).catch(warn);
    isRepeated = !read;
    const left = {
      sendAgain: uploaded ? [] : waiting.filter(({ url }) => !sent.has(url)),
      removeAgain: isRemoved ? [] : removed,
    };
    return {
      hasPictures: !!uploaded && !!isRemoved,
      stored: {
        ...picturesNow(draft, read?.posImageDTOS, pictures, left),
        posItemGrades: numberedGrades(record.posItemGrades, read?.posItemGrades),
      },
    };
  };
}

interface Left {
  sendAgain: GalleryImage[];
  removeAgain: number[];
}

/** Stored pictures have numbers now, by which they can be removed later. */
function picturesNow(draft: GoodsDraft, read: GoodsImage[] | undefined, uploaded: GoodsImage[], left: Left) {
  const gone = removedPictures(draft).filter((id) => !left.removeAgain.includes(id));
  const known = [...(draft.posImageDTOS ?? []), ...uploaded].filter(({ posImageId }) => !gone.includes(posImageId));
  const posImageDTOS = read ?? known;
  const stored = galleryOf(posImageDTOS).map((image) => ({
    ...image,
    deleted: left.removeAgain.some((id) => id === image.id),
  }));
  return { posImageDTOS, images: [...stored, ...left.sendAgain] };
}
