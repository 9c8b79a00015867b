import type { GoodsRecord } from '#/services/goods/records';
import { type RoundMode, round } from '#/services/numbers/round';
import type { RoundType, RoundUnit, Setting } from '#/services/session/setting';
import type { User } from '#/services/session/user';

/** Decimals of each unit that prices are rounded to. */
export const ROUND_DIGITS: Record<RoundUnit, number> = { 分: 2, 角: 1, 元: 0 };

const ROUND_MODES: Record<RoundType, RoundMode> = { 舍零: 'down', 舍入: 'up', 四舍五入: 'halfUp' };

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

type WholesaleRounding = Pick<
  Setting,
  'wholesalePriceRounding' | 'wholesalePriceRoundFrom' | 'wholesalePriceRoundType' | 'wholesalePriceRoundTo'
>;

/** A wholesale price by the account set's own rounding, which starts at a threshold. */
export function formatWholesalePrice(price: number, setting: WholesaleRounding): number {
  if (!setting.wholesalePriceRounding || price < setting.wholesalePriceRoundFrom) return price;
  const digits = ROUND_DIGITS[setting.wholesalePriceRoundTo] ?? 0;
  return round(price, digits, ROUND_MODES[setting.wholesalePriceRoundType] ?? 'halfUp');
}
