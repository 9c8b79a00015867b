import { unsureSaves } from '#/documents/unsureSaves';
import { type GalleryImage, getImages } from '#/services/documents/images';
import { lockOrder, unlockOrder } from '#/services/documents/locks';
import { searchGoodsInfo } from '#/services/goods/goodsInfoService';
import type { KitMember } from '#/services/goods/records';
import { $t } from '#/services/text/intl';
import {
  APPLICATION_LOCK,
  GoodsApplicationState,
  type NewGoodsApplication,
} from '#/trade/goods/application/application';
import { findInState } from '#/trade/goods/application/applyGoodsService';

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

/** Reads a pending application again, as a colleague may have changed it since the list was loaded. */
async function readAgain(listed: NewGoodsApplication): Promise<NewGoodsApplication> {
  if (listed.state.stateCode !== GoodsApplicationState.Pending) return listed;
  const order = await findInState(GoodsApplicationState.Pending, listed);
  if (order) return order;
  unsureSaves.next();
  throw new Error($t({ defaultMessage: '申请单已被审核或删除' }));
}

/** Locks an application and reads its data. The screen that shows it releases the lock. */
export async function openGoodsApplication(listed: NewGoodsApplication): Promise<OpenedApplication> {
  const { applyPositemFid = '' } = listed;
  await lockOrder(applyPositemFid, APPLICATION_LOCK);
  try {
    const order = await readAgain(listed);
    const { posItemV2DTO: goods } = order;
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
    await giveBackApplication(listed);
    throw error;
  }
}
