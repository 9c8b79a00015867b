import { eitherRight, may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { PRICE_LEVELS, type PriceLevel } from '#/trade/till/priceAdjustment/priceLevels';

/** The rights for changing each price, with their older names. Rights for limits only exist in the newer interface. */
const RIGHTS: Partial<Record<PriceLevel, [name: string, privilege?: string]>> = {
  LEVEL_1: ['标准售价', '商品调价标准售价编辑'],
  LEVEL_2: ['售价2', '商品调价售价2编辑'],
  MIN: ['最低售价'],
  MAX: ['最高售价'],
};

export function mayChangeLevel(level: PriceLevel): boolean {
  const [name, privilege] = RIGHTS[level] ?? [];
  return !name || may(eitherRight(privilege, `经营管理-门店商品管理-商品调价-${name}-编辑`));
}

/** Returns the price levels that the user uses and may change. */
export function offeredLevels(): PriceLevel[] {
  const { level2Price, level3Price, level4Price } = getSession().preferences;
  const isShown: Partial<Record<PriceLevel, boolean>> = {
    LEVEL_2: level2Price,
    LEVEL_3: level3Price,
    LEVEL_4: level4Price,
  };
  return PRICE_LEVELS.filter((level) => isShown[level] !== false && mayChangeLevel(level));
}
