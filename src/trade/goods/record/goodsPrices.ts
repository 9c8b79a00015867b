import { round } from '#/services/numbers/round';
import { BY_AMOUNT, grossRate, markupOf, priceAtGrossRate, priceWithMarkup } from '#/trade/goods/markup';
import type { GoodsDraft, GrossBase } from '#/trade/goods/record/goodsDraft';

type Changes = Partial<GoodsDraft>;
type Edit<Value = number> = (draft: GoodsDraft, value: Value) => Changes;

/** The prices that stand above the cost price by a markup. */
export type GoodsMarkupSide = 'Transfer' | 'Wholesale';

/** What else changes when a price or a markup is typed. */
export interface PriceRules {
  regular: Edit;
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

/** The price of one side that follows from cost price and markup. */
const marked = (draft: GoodsDraft, side: GoodsMarkupSide): Changes => ({
  [`item${side}Price`]: priceWithMarkup(draft[`item${side}Gross`] ?? 0, {
    cost: draft.itemCostPrice,
    type: draft[`item${side}FixType`],
  }),
});

const rateOf = (draft: GoodsDraft, base: GrossBase): number =>
  round(grossRate(draft.itemRegularPrice ?? 0, draft[base]), 4);

/** The changes together with the gross-profit rate, where they move the price that it is measured against. */
function withRate(draft: GoodsDraft, changes: Changes, base: GrossBase): Changes {
  const next = { ...draft, ...changes };
  return base in changes && next.itemRegularPrice ? { ...changes, profit: rateOf(next, base) } : changes;
}

/** Typing a standard price sets its gross-profit rate, and the other way round. */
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

/** Head office's records: a markup makes the price, and keeps it above the cost price while it is locked. */
export const archivePrices = (base: GrossBase): PriceRules => ({
  ...regularRules(base),
  cost: (draft, itemCostPrice) => {
    const next = { ...draft, itemCostPrice };
    const locked = SIDES.filter((side) => draft[`item${side}FixedGross`]).map((side) => marked(next, side));
    return withRate(draft, Object.assign({ itemCostPrice }, ...locked), base);
  },
  price: both((side) => (draft, price) => withRate(draft, { [`item${side}Price`]: price }, base)),
  markup: both((side) => (draft, markup) => {
    const change = { [`item${side}Gross`]: markup };
    return withRate(draft, { ...change, ...marked({ ...draft, ...change }, side) }, base);
  }),
  markupType: both((side) => (draft, type) => {
    const change = { [`item${side}FixType`]: type };
    return withRate(draft, { ...change, ...marked({ ...draft, ...change }, side) }, base);
  }),
});

/** The markup that the price of one side carries. */
const markupFor = (draft: GoodsDraft, side: GoodsMarkupSide): Changes => ({
  [`item${side}Gross`]: markupOf(draft[`item${side}Price`] ?? 0, {
    cost: draft.itemCostPrice,
    type: draft[`item${side}FixType`],
  }),
});

/** Applications: a price stays as it was typed, and its markup follows. */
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
