import { type RoundMode, round } from '#/services/numbers/round';
import type { RoundType, RoundUnit, Setting } from '#/services/session/setting';

/** Decimals of each unit that prices are rounded to. */
const ROUND_DIGITS: Record<RoundUnit, number> = { 分: 2, 角: 1, 元: 0 };

const ROUND_MODES: Record<RoundType, RoundMode> = { 舍零: 'down', 舍入: 'up', 四舍五入: 'half' };

const roundPrice = (price: number, digits: number, type: RoundType): number =>
  round(price, digits, ROUND_MODES[type] ?? 'half');

type Rounding<Kind extends string> = Pick<
  Setting,
  Extract<keyof Setting, `${Kind}Price${'Rounding' | 'RoundFrom' | 'RoundTo' | 'RoundType'}`>
>;

/**
 * A transfer price per use unit, by the account set's rounding. Prices below its threshold keep two decimals, others are
 * rounded to three first.
 */
export function roundUsePrice(price: number, setting: Rounding<'transfer'>): number {
  const { transferPriceRounding, transferPriceRoundFrom, transferPriceRoundTo, transferPriceRoundType } = setting;
  if (!transferPriceRounding) return price;
  if (transferPriceRoundFrom && price < transferPriceRoundFrom) return round(price, 2);
  return roundPrice(round(price, 3), ROUND_DIGITS[transferPriceRoundTo] ?? 2, transferPriceRoundType);
}

/** A wholesale price per use unit, by the account set's rounding. Prices below its threshold stay as they are. */
export function formatWholesalePrice(price: number, setting: Rounding<'wholesale'>): number {
  const { wholesalePriceRounding, wholesalePriceRoundFrom, wholesalePriceRoundTo, wholesalePriceRoundType } = setting;
  // A rounded price is also stored per base unit, and 0.333333333333333 × 3 must stay 1 when the remainder is dropped.
  const exact = round(price, 8);
  if (!wholesalePriceRounding || exact < wholesalePriceRoundFrom) return price;
  return roundPrice(exact, ROUND_DIGITS[wholesalePriceRoundTo] ?? 0, wholesalePriceRoundType);
}
