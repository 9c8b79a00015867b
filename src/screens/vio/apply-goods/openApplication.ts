import { type GalleryImage, getImages } from '#/services/documents/images';
import { lockOrder, unlockOrder } from '#/services/documents/locks';
import { searchGoodsInfo } from '#/services/goods/goodsInfoService';
import type { KitMember } from '#/services/goods/records';
import { APPLICATION_LOCK, type NewGoodsApplication } from '#/trade/goods/application/application';

interface OpenedApplication {
  order: NewGoodsApplication;
  images: GalleryImage[];
}

/** Adds the records of the goods to the members of a kit, if they still exist. */
async function withGoods(members: KitMember[] | undefined): Promise<KitMember[] | undefined> {
  if (!members?.length) return members;
  const itemNumString = members.map(({ kitItemNum }) => kitItemNum).join(',');
  const found = await searchGoodsInfo(' ', 1, 100_000, { queryAll: true, itemNumString });
  return members.map((member) => ({ ...member, posItem: found.find(({ itemNum }) => itemNum === member.kitItemNum) }));
}

/** Releases the lock of an application that no screen shows. */
export const giveBackApplication = ({ applyPositemFid = '' }: NewGoodsApplication): Promise<unknown> =>
  unlockOrder(applyPositemFid, APPLICATION_LOCK).catch(console.warn);

/** Locks an application and reads its data. The screen that shows it releases the lock. */
export async function openGoodsApplication(order: NewGoodsApplication): Promise<OpenedApplication> {
  const { applyPositemFid = '', posItemV2DTO: goods } = order;
  await lockOrder(applyPositemFid, APPLICATION_LOCK);
  try {
    const [posItemKits, images] = await Promise.all([
      withGoods(goods.posItemKits),
      getImages('apply_positem_image', applyPositemFid),
    ]);
    const supplier = order.supplier ?? goods.supplier;
    return {
      order: { ...order, posItemV2DTO: { ...goods, posItemKits, supplier } },
      images,
    };
  } catch (error) {
    await giveBackApplication(order);
    throw error;
  }
}
