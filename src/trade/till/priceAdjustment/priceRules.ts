import { $t } from '#/services/text/intl';
import type { PriceAdjustmentLine } from '#/trade/till/priceAdjustment/priceAdjustment';
import { LEVEL_FIELDS, type PriceLevel, SALE_LEVELS } from '#/trade/till/priceAdjustment/priceLevels';

interface Adjusted {
  /** The prices that the adjustment changes. */
  level: readonly PriceLevel[];
  /** Head office may give its shops wider limits than a product record has. */
  isForHeadOffice: boolean;
}

/**
 * The first thing that is wrong with the prices of a line, in the order in which they are tested. The product record
 * bounds what the adjustment changes; new limits of a shop bound all its prices, also those that stay and aren't shown.
 */
export function priceProblem(line: PriceAdjustmentLine, { level, isForHeadOffice }: Adjusted): string | undefined {
  const priceAt = (each: PriceLevel) => line[LEVEL_FIELDS[each][0]];
  const saleAt = (levels: readonly PriceLevel[]) =>
    levels.flatMap((each) => {
      const [now, before] = LEVEL_FIELDS[each];
      const price = line[now];
      // What costs nothing and never did, isn't sold at that price.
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
