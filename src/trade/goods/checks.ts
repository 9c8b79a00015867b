import { $t } from '#/services/text/intl';

/** A check for the records of shops and of the company. */
export type GoodsCheck = [fails: boolean, text: string];

export const firstOf = (checks: readonly GoodsCheck[]): string | undefined => checks.find(([fails]) => fails)?.[1];

const isNoPeriod = (days = 0): boolean => days < 0 || days > 10_000;
export const validityCheck = (days: number | undefined): GoodsCheck => [
  isNoPeriod(days),
  $t({ defaultMessage: '有效天数在0-10000范围内' }),
];
export const remindCheck = (days: number | undefined): GoodsCheck => [
  isNoPeriod(days),
  $t({ defaultMessage: '过期催销天数在0-10000范围内' }),
];

/** Checks that the units of barcodes still exist on the product. */
export const barUnitCheck = (
  inBars: readonly (string | undefined)[],
  units: readonly (string | undefined)[],
): GoodsCheck => [
  inBars.some((unit) => !units.includes(unit)),
  $t({ defaultMessage: '一品多码单位必须是商品档案中单位的一种' }),
];

const AVERAGE = '加权平均法';
const LATEST = '最后进价法';
/** Kits have no lots, which limits their cost modes. */
const canCostKits = (mode: string | undefined): boolean => mode === AVERAGE || mode === LATEST;
export const kitCostCheck = (isKit: boolean, mode: string | undefined): GoodsCheck => [
  isKit && !canCostKits(mode),
  $t({ defaultMessage: '组合商品对应成本核算方式必须为加权平均法或最后进价法' }),
];
