import { byKey, layOver, type Parts } from '#/services/documents/changes';
import {
  filesOf,
  type GalleryImage,
  isWaiting,
  removeGoodsImages,
  uploadGoodsImages,
} from '#/services/documents/images';
import { saveGoods } from '#/services/goods/goodsInfoService';
import type { GoodsImage } from '#/services/goods/records';
import { type GoodsDraft, type GradeLine, isNew, recordOf, removedPictures } from '#/trade/goods/record/goodsDraft';
import { numberedGrades } from '#/trade/goods/record/gradeLines';

/** The rules for merging the user's changes with those that others made to the record. */
export const goodsParts: Parts<GoodsDraft> = {
  images: byKey(({ id, url }) => id ?? url),
  itemBars: byKey(({ itemBarCode }) => itemBarCode),
  posItemKits: byKey(({ kitItemNum }) => kitItemNum),
  itemLabelList: byKey(({ itemLabelNum }) => itemLabelNum),
  requestTemplates: byKey(({ requestTemplateNum }) => requestTemplateNum),
  posItemMatrix: layOver,
  // A save without a reply may have numbered the new grades.
  posItemGrades: ({ opened, held, now }) =>
    byKey<GradeLine>(({ itemGradeNum, itemGradeName }) => itemGradeNum ?? itemGradeName)({
      opened,
      held: numberedGrades(held, now)!,
      now,
    }),
};

const warn = (error: unknown): undefined => console.warn(error) as undefined;

/**
 * Returns a function that saves the record of one visit. It can be called again after a failure, and returns the
 * pictures that couldn't be stored or removed. New pictures are sent before the record, and removed ones are deleted
 * after it, so a failed save changes nothing.
 */
export function recordSaver(): (draft: GoodsDraft, hasShopSupplier: boolean) => Promise<GalleryImage[]> {
  /** Sent pictures by their address on the device. */
  const sent = new Map<string, GoodsImage>();

  return async (draft, hasShopSupplier) => {
    const waiting = draft.images.filter(isWaiting);
    const missing = waiting.filter(({ url }) => !sent.has(url));
    const uploaded = missing.length ? await uploadGoodsImages(filesOf(missing)).catch(warn) : [];
    for (const [at, { url }] of missing.entries()) if (uploaded?.[at]) sent.set(url, uploaded[at]);
    // An earlier save without a reply may have attached the pictures.
    const attached = new Set(draft.posImageDTOS?.map(({ posImageId }) => posImageId));
    const added = waiting
      .flatMap(({ url }) => sent.get(url) ?? [])
      .filter(({ posImageId }) => !attached.has(posImageId));
    await saveGoods(recordOf(draft, added, hasShopSupplier));

    const removed = isNew(draft) ? [] : removedPictures(draft);
    const isRemoved = !removed.length || (await removeGoodsImages(removed).then(() => true, warn));
    return draft.images.filter((image) =>
      isWaiting(image) ? !sent.has(image.url) : !isRemoved && removed.some((id) => id === image.id),
    );
  };
}
