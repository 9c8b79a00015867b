import { isSameRecord, type Moments } from '#/services/documents/changes';
import { round } from '#/services/numbers/round';
import type { MarkupKind, ProductEditorValues } from '#/trade/goods/company/companyGoods';
import { withRates } from '#/trade/goods/company/specPrices';
import { BY_AMOUNT, makesPrice, markupOf, priceWithMarkup } from '#/trade/goods/markup';

type Values = ProductEditorValues;
type Changes = Partial<Values>;

/** Prices with a markup on the cost price. */
export type ProductMarkupSide = 'transfer' | 'wholesale';
const SIDES: ProductMarkupSide[] = ['transfer', 'wholesale'];

const basisOf = (values: Values, side: ProductMarkupSide) => ({
  cost: values.item_cost_price,
  type: values[`item_${side}_fix_type`],
});
/** Returns the price for a markup. It has 4 decimals, even if the cost price has 8. */
const priceFor = (values: Values, side: ProductMarkupSide): Changes => ({
  [`item_${side}_price`]: round(priceWithMarkup(values[`item_${side}_gross`] ?? 0, basisOf(values, side)), 4),
});
const markupFor = (values: Values, side: ProductMarkupSide): Changes => ({
  [`item_${side}_gross`]: markupOf(values[`item_${side}_price`] ?? 0, basisOf(values, side)),
});

/** Recalculates the profit rates of all specs when the cost or transfer price changes. */
function withSpecRates(values: Values, changes: Changes): Changes {
  if (!('item_cost_price' in changes || 'item_transfer_price' in changes)) return changes;
  const next = { ...values, ...changes };
  return { ...changes, item_spec_list: next.item_spec_list.map((spec) => withRates(spec, next)) };
}

/** Changes the cost price. With a fixed markup the price is recalculated, otherwise the markup. */
export function withCostPrice(values: Values, item_cost_price: number): Changes {
  const next = { ...values, item_cost_price };
  const sides = SIDES.map((side) => (next[`item_${side}_fixed_gross`] ? priceFor(next, side) : markupFor(next, side)));
  return withSpecRates(values, Object.assign({ item_cost_price }, ...sides));
}

/** Returns the markup for a typed price. Without a cost price, a markup by amount is the whole price. */
const typedMarkupFor = (values: Values, side: ProductMarkupSide): Changes => {
  const isWhole = !values.item_cost_price && values[`item_${side}_fix_type`] === BY_AMOUNT;
  return isWhole ? { [`item_${side}_gross`]: values[`item_${side}_price`] } : markupFor(values, side);
};

export const withProductPrice = (side: ProductMarkupSide) => (values: Values, price: number) => {
  const change = { [`item_${side}_price`]: price };
  return withSpecRates(values, { ...change, ...typedMarkupFor({ ...values, ...change }, side) });
};

const typedPriceFor = (values: Values, side: ProductMarkupSide): Changes =>
  makesPrice(basisOf(values, side)) ? priceFor(values, side) : {};

export const withMarkup = (side: ProductMarkupSide) => (values: Values, markup: number) => {
  const change = { [`item_${side}_gross`]: markup };
  return withSpecRates(values, { ...change, ...typedPriceFor({ ...values, ...change }, side) });
};

export const withMarkupKind = (side: ProductMarkupSide) => (values: Values, kind: MarkupKind) => {
  const change = { [`item_${side}_fix_type`]: kind };
  const next = { ...values, ...change };
  return withSpecRates(values, {
    ...change,
    ...(values[`item_${side}_fixed_gross`] ? typedPriceFor(next, side) : markupFor(next, side)),
  });
};

const pricesIn = (values: Values) => [
  values.item_cost_price,
  ...SIDES.map((side) => values[`item_${side}_price`]),
  ...values.item_spec_list.map((spec) => spec.item_grade_regular_price),
];

/**
 * Returns the merged record after two users have changed prices. Typed prices stay. Markups and rates are recalculated,
 * as they may come from a price that the other user has replaced.
 */
export function withPricesOfBoth(merged: Values, { opened, held, now }: Moments<Values>): Values {
  const isRepriced = (values: Values) => !isSameRecord(pricesIn(opened), pricesIn(values));
  if (!isRepriced(held) || !isRepriced(now)) return merged;
  const priced = SIDES.filter((side) => merged[`item_${side}_price`] !== undefined);
  const next: Values = Object.assign({}, merged, ...priced.map((side) => typedMarkupFor(merged, side)));
  return { ...next, item_spec_list: next.item_spec_list.map((spec) => withRates(spec, next)) };
}
