import { round } from '#/services/numbers/round';
import { BY_AMOUNT, grossRate, makesPrice, markupOf, priceAtGrossRate, priceWithMarkup } from '#/trade/goods/markup';
import type { GoodsDraft, GrossBase } from '#/trade/goods/record/goodsDraft';

type Changes = Partial<GoodsDraft>;
type Edit<Value = number> = (draft: GoodsDraft, value: Value) => Changes;

/** Prices with a markup on the cost price. */
export type GoodsMarkupSide = 'Transfer' | 'Wholesale';

/** The effects of a typed price or markup on other fields. */
export interface PriceRules {
  regular: Edit<number | undefined>;
  profit: Edit;
  cost: Edit;
  price: Record<GoodsMarkupSide, Edit>;
  markup: Record<GoodsMarkupSide, Edit>;
  markupType: Record<GoodsMarkupSide, Edit>;
}

const SIDES: GoodsMarkupSide[] = ['Transfer', 'Wholesale'];
const both = <Value>(make: (side: GoodsMarkupSide) => Value): Record<GoodsMarkupSide, Value> => ({
  Transfer: make('Transfer'),
  Wholesale: make('Wholesale'),
});

const basisOf = (draft: GoodsDraft, side: GoodsMarkupSide) => ({
  cost: draft.itemCostPrice,
  type: draft[`item${side}FixType`],
});
/** Returns the price of one side, calculated from the cost price and the markup. */
const priceFor = (draft: GoodsDraft, side: GoodsMarkupSide): Changes => ({
  [`item${side}Price`]: priceWithMarkup(draft[`item${side}Gross`] ?? 0, basisOf(draft, side)),
});
const typedPriceFor = (draft: GoodsDraft, side: GoodsMarkupSide): Changes =>
  makesPrice(basisOf(draft, side)) ? priceFor(draft, side) : {};

const rateOf = (draft: GoodsDraft, base: GrossBase): number =>
  round(grossRate(draft.itemRegularPrice ?? 0, draft[base]), 4);

/** Adds the new profit rate to the changes if they contain the price for its calculation. */
function withRate(draft: GoodsDraft, changes: Changes, base: GrossBase): Changes {
  const next = { ...draft, ...changes };
  return base in changes && next.itemRegularPrice ? { ...changes, profit: rateOf(next, base) } : changes;
}

/** A typed standard price sets the profit rate, and a typed rate sets the price. */
const regularRules = (base: GrossBase): Pick<PriceRules, 'regular' | 'profit'> => ({
  regular: (draft, itemRegularPrice) => ({
    itemRegularPrice,
    profit: rateOf({ ...draft, itemRegularPrice }, base),
  }),
  profit: (draft, profit) => {
    const price = priceAtGrossRate(profit, draft[base]);
    return price === undefined ? {} : { profit, itemRegularPrice: round(price, 4) };
  },
});

/**
 * Rules for records of head office: a typed markup sets the price. A fixed markup also recalculates the price when the
 * cost price changes.
 */
export const archivePrices = (base: GrossBase): PriceRules => ({
  ...regularRules(base),
  cost: (draft, itemCostPrice) => {
    const next = { ...draft, itemCostPrice };
    const locked = SIDES.filter((side) => draft[`item${side}FixedGross`]).map((side) => priceFor(next, side));
    return withRate(draft, Object.assign({ itemCostPrice }, ...locked), base);
  },
  price: both((side) => (draft, price) => withRate(draft, { [`item${side}Price`]: price }, base)),
  markup: both((side) => (draft, markup) => {
    const change = { [`item${side}Gross`]: markup };
    return withRate(draft, { ...change, ...typedPriceFor({ ...draft, ...change }, side) }, base);
  }),
  markupType: both((side) => (draft, type) => {
    const change = { [`item${side}FixType`]: type };
    return withRate(draft, { ...change, ...typedPriceFor({ ...draft, ...change }, side) }, base);
  }),
});

/** Returns the markup of one side, calculated from its price. */
const markupFor = (draft: GoodsDraft, side: GoodsMarkupSide): Changes => ({
  [`item${side}Gross`]: markupOf(draft[`item${side}Price`] ?? 0, basisOf(draft, side)),
});

/** Rules for applications: a typed price stays, and its markup is recalculated. */
export const applicationPrices = (base: GrossBase): PriceRules => ({
  ...archivePrices(base),
  cost: (draft, itemCostPrice) => {
    const next = { ...draft, itemCostPrice };
    return withRate(draft, Object.assign({ itemCostPrice }, ...SIDES.map((side) => markupFor(next, side))), base);
  },
  price: both((side) => (draft, price) => {
    const change = { [`item${side}Price`]: price };
    return withRate(draft, { ...change, ...markupFor({ ...draft, ...change }, side) }, base);
  }),
  markupType: both((side) => (draft, type) => {
    const change = { [`item${side}FixType`]: type };
    // Without a cost price no percentage can be calculated, and the amount above it is the whole price.
    if (!draft.itemCostPrice)
      return type === BY_AMOUNT ? { ...change, [`item${side}Gross`]: draft[`item${side}Price`] ?? 0 } : change;
    return { ...change, ...markupFor({ ...draft, ...change }, side) };
  }),
});
