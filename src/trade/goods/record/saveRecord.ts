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

/** How a record that somebody has changed is laid over what others have made of it since. */
export const goodsParts: Parts<GoodsDraft> = {
  images: byKey(({ id, url }) => id ?? url),
  itemBars: byKey(({ itemBarCode }) => itemBarCode),
  posItemKits: byKey(({ kitItemNum }) => kitItemNum),
  itemLabelList: byKey(({ itemLabelNum }) => itemLabelNum),
  requestTemplates: byKey(({ requestTemplateNum }) => requestTemplateNum),
  posItemMatrix: layOver,
  // A save without a reply may have numbered the new ones.
  posItemGrades: ({ opened, held, now }) =>
    byKey<GradeLine>(({ itemGradeNum, itemGradeName }) => itemGradeNum ?? itemGradeName)({
      opened,
      held: numberedGrades(held, now)!,
      now,
    }),
};

const warn = (error: unknown): undefined => console.warn(error) as undefined;

/**
 * Saves the record of one visit, as often as it takes, and returns the pictures that could not be stored or removed. New
 * ones travel first and belong to the goods once the record is saved; removed ones go afterwards. So a save that fails
 * changes nothing.
 */
export function recordSaver(): (draft: GoodsDraft, hasShopSupplier: boolean) => Promise<GalleryImage[]> {
  /** Pictures that were sent, by their address on the device. */
  const sent = new Map<string, GoodsImage>();

  return async (draft, hasShopSupplier) => {
    const waiting = draft.images.filter(isWaiting);
    const missing = waiting.filter(({ url }) => !sent.has(url));
    const uploaded = missing.length ? await uploadGoodsImages(filesOf(missing)).catch(warn) : [];
    for (const [at, { url }] of missing.entries()) if (uploaded?.[at]) sent.set(url, uploaded[at]);
    // An earlier save without a reply may have attached them.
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
