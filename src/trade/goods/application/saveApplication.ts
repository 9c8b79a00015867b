import { log } from '#/services/diagnostics/log';
import { type GalleryImage, getImages, updateImages, updateImagesRef } from '#/services/documents/images';
import type { User } from '#/services/session/user';
import type { NewGoodsApplication } from '#/trade/goods/application/application';
import { saveNewGoodsApplication } from '#/trade/goods/application/applyGoodsService';

const PICTURES = 'apply_positem_image';

interface SavedApplication {
  applyPositemFid: string;
  hasPictures: boolean;
}

/** Saves an application and its pictures. If the pictures fail, the application still counts as saved. */
export async function saveApplication(
  order: NewGoodsApplication,
  images: GalleryImage[],
  user: User,
): Promise<SavedApplication> {
  const { applyPositemFid } = await saveNewGoodsApplication(order);
  const isChanged = images.some(({ local, deleted }) => local || deleted);
  // Unchanged pictures are stored already, so a failure loses none.
  const hasPictures = (await storePictures(applyPositemFid, images, user)) || !isChanged;
  if (order.applyPositemFid && isChanged) {
    const { itemCode = '', itemName = '' } = order.posItemV2DTO;
    const memo = `[${user.userName}]修改 商品代码|商品名称${itemCode}|${itemName}图片`;
    await log({ action: '修改', module: '新品申请', memo }).catch(console.warn);
  }
  return { applyPositemFid, hasPictures };
}

async function storePictures(number: string, images: GalleryImage[], { branchNum }: User): Promise<boolean> {
  const removed = images.flatMap(({ id, deleted }) => (deleted ? String(id) : []));
  try {
    // New pictures have no number here, even if an earlier save has stored them. The stored ones are read first, and
    // their numbers are sent before further pictures.
    const stored = await getImages(PICTURES, number);
    const ossFids = stored.flatMap(({ id }) => (id === undefined || removed.includes(String(id)) ? [] : id));
    await updateImagesRef({ refBill: number, ossFids });
    return await updateImages(PICTURES, number, images, { branchNum });
  } catch (error) {
    console.warn(error);
    return false;
  }
}
