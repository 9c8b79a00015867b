import { $t } from '#/services/text/intl';
import type { PriceAdjustmentLine } from '#/trade/till/priceAdjustment/priceAdjustment';
import { LEVEL_FIELDS, type PriceLevel, SALE_LEVELS } from '#/trade/till/priceAdjustment/priceLevels';

interface Adjusted {
  /** The changed price levels. */
  level: readonly PriceLevel[];
  /** New limits of head office may exceed those of the product record. */
  isForHeadOffice: boolean;
}

/**
 * Returns the first problem with the prices of a line. Changed prices must fit the limits of the product record. New
 * limits apply to all prices of the line, including unchanged ones, which aren't shown.
 */
export function priceProblem(line: PriceAdjustmentLine, { level, isForHeadOffice }: Adjusted): string | undefined {
  const priceAt = (each: PriceLevel) => line[LEVEL_FIELDS[each][0]];
  const saleAt = (levels: readonly PriceLevel[]) =>
    levels.flatMap((each) => {
      const [now, before] = LEVEL_FIELDS[each];
      const price = line[now];
      // A level whose old and new price are 0 isn't used.
      return price === undefined ? [] : [{ price, isUnused: !price && !line[before] }];
    });
  const changed = saleAt(SALE_LEVELS.filter((each) => level.includes(each)));
  const all = saleAt(SALE_LEVELS);
  const min = level.includes('MIN') ? line.minPrice : undefined;
  const max = level.includes('MAX') ? line.maxPrice : undefined;
  const { itemMinPrice, itemMaxPrice } = line;

  const isAbove = (prices: typeof all, bound: number) => prices.some(({ price }) => price > bound);
  const isBelow = (prices: typeof all, bound: number) =>
    prices.some(({ price, isUnused }) => !isUnused && price < bound);

  if (level.some((each) => (priceAt(each) ?? 0) < 0)) return $t({ defaultMessage: '价格不能小于0' });
  if (itemMaxPrice) {
    if (isAbove(changed, itemMaxPrice))
      return $t({ defaultMessage: '售价不可以超过商品档案最高售价{price}' }, { price: itemMaxPrice });
    if (!isForHeadOffice && max && max > itemMaxPrice)
      return $t({ defaultMessage: '最高售价不可以超过商品档案最高售价{price}' }, { price: itemMaxPrice });
  }
  if (max && isAbove(all, max)) return $t({ defaultMessage: '售价不可以超过最高售价{price}' }, { price: max });
  if (itemMinPrice) {
    if (isBelow(changed, itemMinPrice))
      return $t({ defaultMessage: '售价不可以低于商品档案最低售价{price}' }, { price: itemMinPrice });
    if (!isForHeadOffice && min !== undefined && min < itemMinPrice)
      return $t({ defaultMessage: '最低售价不能小于商品档案最低售价{price}' }, { price: itemMinPrice });
  }
  if (min && isBelow(all, min)) return $t({ defaultMessage: '售价不可以低于最低售价{price}' }, { price: min });
  return undefined;
}
