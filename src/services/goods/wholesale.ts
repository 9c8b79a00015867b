import type { GoodsRecord } from '#/services/goods/records';
import type { Setting } from '#/services/session/setting';
import type { User } from '#/services/session/user';

type UseUnit = Pick<GoodsRecord, 'itemAssistUnit' | 'itemAssistRate'> &
  Pick<GoodsRecord, 'itemInventoryUnit' | 'itemInventoryRate' | 'itemWholesaleUnit' | 'itemWholesaleRate'>;

/** The unit that a wholesale line is counted in. */
export function getWholeSaleUseUnit(
  goods: UseUnit,
  setting: Pick<Setting, 'enableAssistUnit' | 'wholesaleInventoryUnit'>,
  user: Pick<User, 'branchRdc'>,
) {
  if (setting.enableAssistUnit && goods.itemAssistUnit) {
    return { itemUseUnit: goods.itemAssistUnit, itemUseRate: goods.itemAssistRate };
  }
  if (setting.wholesaleInventoryUnit && user.branchRdc) {
    return { itemUseUnit: goods.itemInventoryUnit, itemUseRate: goods.itemInventoryRate };
  }
  return { itemUseUnit: goods.itemWholesaleUnit, itemUseRate: goods.itemWholesaleRate };
}
