import { product, round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import type { ItemSpec, ProductEditorValues, SpecPrices } from '#/trade/goods/company/companyGoods';
import { type GoodsLine, hasManyTillSpecs } from '#/trade/goods/company/productKinds';
import { grossRate, priceAtGrossRate } from '#/trade/goods/markup';

/** Prices for calculating the profit rates of a spec, per base unit. */
type GoodsCosts = Pick<ProductEditorValues, 'item_cost_price' | 'item_transfer_price'>;

/** For each profit rate the price that it is calculated from. */
const BASES = {
  item_grade_cost_price_profit_rate: 'item_cost_price',
  item_grade_transfer_price_profit_rate: 'item_transfer_price',
} as const;
export type ProfitRate = keyof typeof BASES;
const RATES = Object.keys(BASES) as ProfitRate[];

const baseOf = (rate: ProfitRate, spec: ItemSpec, goods: GoodsCosts): number =>
  product(goods[BASES[rate]] ?? 0, spec.convert_rate ?? 0);

/** Returns the spec with the profit rates of its standard price, rounded down so that none promises too much. */
export const withRates = (spec: ItemSpec, goods: GoodsCosts, rates: readonly ProfitRate[] = RATES): ItemSpec => ({
  ...spec,
  ...Object.fromEntries(
    rates.map((rate) => [
      rate,
      round(grossRate(spec.item_grade_regular_price ?? 0, baseOf(rate, spec, goods)), 2, 'down'),
    ]),
  ),
});

/** Returns the spec in another unit. The price stays, and the rates are recalculated. */
export function specInUnit(
  spec: ItemSpec,
  goods: GoodsCosts,
  { name, rate }: { name?: string; rate: number },
): ItemSpec {
  const changed = { ...spec, spec_unit_name: name, convert_rate: rate };
  // A typed rate stays if the unit hasn't changed, although the rounded price may lead to a slightly different one.
  return spec.convert_rate === rate ? changed : withRates(changed, goods);
}

export const withRegularPrice = (spec: ItemSpec, goods: GoodsCosts, item_grade_regular_price?: number): ItemSpec =>
  withRates({ ...spec, item_grade_regular_price }, goods);

/** Sets the standard price by a profit rate. The typed rate stays, and the other one is recalculated. */
export function withProfitRate(spec: ItemSpec, goods: GoodsCosts, rate: ProfitRate, percent: number): ItemSpec {
  const exact = priceAtGrossRate(percent, baseOf(rate, spec, goods));
  if (exact === undefined) return spec;
  const price = percent === 100 ? 0 : round(exact, 2);
  const others = RATES.filter((other) => other !== rate);
  return withRates({ ...spec, item_grade_regular_price: price, [rate]: percent }, goods, others);
}

interface OutOfBounds {
  /** Names of the prices below the lower limit, and of those above the upper limit. */
  invalidMinPriceNames: string[];
  invalidMaxPriceNames: string[];
}

/** Checks the sale prices against their limits. Prices 2 to 4 are unused at 0, and an upper limit of 0 means none. */
export function validateSalePrice(prices: SpecPrices, lowest?: number | null, highest?: number | null): OutOfBounds {
  const named: [name: string, price: number | undefined][] = [
    [$t({ defaultMessage: '标准售价' }), prices.item_grade_regular_price],
    [$t({ defaultMessage: '售价2' }), prices.item_grade_level2_price],
    [$t({ defaultMessage: '售价3' }), prices.item_grade_level3_price],
    [$t({ defaultMessage: '售价4' }), prices.item_grade_level4_price],
  ];
  const names = (isWrong: (price: number) => boolean) =>
    named.filter(([, price = 0], at) => (at === 0 || price > 0) && isWrong(price)).map(([name]) => name);
  return {
    invalidMinPriceNames: (lowest ?? -1) >= 0 ? names((price) => price < lowest!) : [],
    invalidMaxPriceNames: (highest ?? 0) > 0 ? names((price) => price > highest!) : [],
  };
}

export const isSoldIn = (spec: ItemSpec, scene: NonNullable<ItemSpec['scene_list']>[number]): boolean =>
  !!spec.scene_list?.includes(scene);

/**
 * Returns whether the spec has to use the base unit. That applies to the main spec, and to specs that the tills can't
 * sell in another unit.
 */
export const disabledSpecRate = (
  spec: ItemSpec,
  { item_type }: Pick<ProductEditorValues, 'item_type'>,
  line: GoodsLine,
): boolean => !!spec.main_spec_flag || (isSoldIn(spec, 'OFFLINE') && (!hasManyTillSpecs(item_type) || line === '其它'));

/** Returns the defaults of a wholesale spec. The caller adds name, unit and codes. */
export const getWHSSpecDefaultValue = (): ItemSpec => ({
  weight_flag: false,
  main_spec_flag: false,
  convert_rate: 1,
  scene_list: ['WHOLESALE'],
  spec_wholesale_price: 0,
  spec_upper_limit: 0,
  spec_regular_price: 0,
  spec_multiple: 0,
  spec_offset_qty: 0,
  wholesale_enable: true,
  wholesale_sale_enable: true,
});

/** Returns the defaults of any other spec, without prices and with the usual permissions. */
export const plainSpec = (): ItemSpec => ({
  weight_flag: false,
  main_spec_flag: false,
  convert_rate: 1,
  item_grade_regular_price: 0,
  item_grade_regular_price_profit_rate: 0,
  item_grade_cost_price_profit_rate: 0,
  item_grade_transfer_price_profit_rate: 0,
  item_grade_level2_price: 0,
  item_grade_level3_price: 0,
  item_grade_level4_price: 0,
  item_grade_min_price: 0,
  item_grade_max_price: 0,
  item_grade_change_price_flag: true,
  item_grade_discounted: true,
  item_grade_point_actived: true,
  item_grade_package_actived: false,
  item_grade_sale_cease_flag: false,
});

/** Returns the problem of a spec's prices with its own limits. */
export function boundProblem(spec: ItemSpec, name = '', separator = ','): string | undefined {
  const { item_grade_min_price: min, item_grade_max_price: max } = spec;
  const { invalidMinPriceNames: low, invalidMaxPriceNames: high } = validateSalePrice(spec, min, max);
  if (low.length)
    return $t(
      { defaultMessage: '规格{name}的【{prices}】不能低于线下最低售价{price}' },
      { name, prices: low.join(separator), price: min ?? 0 },
    );
  return high.length
    ? $t(
        { defaultMessage: '规格{name}的【{prices}】不能高于线下最高售价{price}' },
        { name, prices: high.join(separator), price: max ?? 0 },
      )
    : undefined;
}
