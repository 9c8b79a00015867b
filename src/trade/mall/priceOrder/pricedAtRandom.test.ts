import { Modal } from '#/components/overlay/Modal';
import { passChecks } from '#/documents/passChecks';
import { ALL_ROWS } from '#/trade/mall/goods/zorvaneBranchProductService';
import { PRICE_FIELDS } from '#/trade/mall/goods/zorvaneProduct';
import { getProducts } from '#/trade/mall/goods/zorvaneProductService';
import { priceRows, withEmptyPrices } from '#/trade/mall/priceOrder/priceLine';
import {
  beginLine,
  chosenKinds,
  forOtherShops,
  type MallPriceLine,
  type MallPriceOrder,
  missingIn,
  newPriceOrder,
  ownKinds,
} from '#/trade/mall/priceOrder/priceOrder';
import { priceOrderKind } from '#/trade/mall/priceOrder/priceOrderKind';
import { mallStores, shopVariant, variants } from '#backoffice/areas/mallRecords';
import { atRandom, type Random } from '#test/atRandom';
import { openBackOffice } from '#test/tradeOffice';
import { typeKeys } from '#test/typeKeys';

/** Prices of shops are changed by random orders, while colleagues change them, too. */

const PRICES = [null, 0, 0.01, 8, 12.5, 99.99];
type Typed = Map<string, number | null>;

/** Types into some fields of a line, and into those that must be filled. Notes what counts in the end. */
function edited(order: MallPriceOrder, opened: MallPriceLine, { pick }: Random, typed: Typed): MallPriceLine {
  let line = opened;
  const rows = (held: MallPriceLine) => priceRows(order, held);
  const type = ({ field, title }: ReturnType<typeof ownKinds>[number], mayEmpty: boolean) => {
    const number = field ? pick([1, 10, 12.34, 0]) : pick([0, 7, 12]);
    // Only a price that is shown can be taken away, and the standard price can't.
    const isShown = order.branches.length === 1 && !!field && line[`old_${field}`] !== undefined;
    const isEmptied = mayEmpty && isShown && field !== 'std_price' && pick([true, false, false]);
    const last = isEmptied ? null : number;
    line = typeKeys(line, rows, title, [...pick([[], [7], [7, 75, 7], [3, null]]), last]);
    typed.set(`${line.variant_id} ${field ?? 'inventory_amount'}`, last);
  };
  for (const kind of chosenKinds(order)) if (pick([true, false])) type(kind, true);
  for (const kind of missingIn(order, line)) type(kind, false);
  return withEmptyPrices(order, line);
}

test('an order changes what was typed, in its shops, and nothing else', async () => {
  const { world } = openBackOffice();
  jest.spyOn(Modal, 'alert').mockImplementation((_, __, actions = []) => actions.at(-1)?.onPress?.());
  const shops = mallStores(world).slice(0, 3);
  const goods = variants(world)
    .filter(({ product }) => !product.variant_inventory)
    .slice(0, 2);
  const places = shops.flatMap(({ id }) => goods.map((variant) => ({ shop: id, variant: variant.id })));
  await atRandom(100, async (random) => {
    const { pick } = random;
    const change = () => {
      for (const { shop, variant } of places)
        for (const field of PRICE_FIELDS)
          if (pick([true, false]))
            shopVariant(world, shop, variant)[field] = pick(field === 'std_price' ? [8, 12.5] : PRICES);
    };
    const choose = (order: MallPriceOrder): MallPriceOrder => {
      const branches = pick([shops.slice(0, 1), shops.slice(1, 2), shops.slice(1)]);
      return {
        ...order,
        branches: branches.map(({ id, name }) => ({ value: id, label: name })),
        scopes: ownKinds().flatMap(({ scope }) => (pick([true, false]) ? [scope] : [])),
      };
    };
    change();
    const typed: Typed = new Map();
    let order = choose(newPriceOrder());
    for (const variant of goods) {
      const [shop, another] = order.branches;
      const only = another ? null : shop!.value;
      const asked = { ...ALL_ROWS, enable: true, variant_branch_hidden: only !== null, branch_id: only };
      const found = (await getProducts(asked)).find(({ id }) => id === variant.id)!;
      order = { ...order, details: [...order.details, edited(order, beginLine(order.branches, found), random, typed)] };
    }
    if (pick([true, false])) {
      const next = choose(order);
      const isSame = JSON.stringify(next.branches) === JSON.stringify(order.branches);
      order = isSame ? next : { ...next, details: next.details.map(forOtherShops) };
      order = { ...order, details: order.details.map((line) => edited(order, line, random, typed)) };
    }
    change();

    const chosen = chosenKinds(order).map(({ field }) => field);
    const expected = places.map(({ shop, variant }) => {
      const before = { ...shopVariant(world, shop, variant) };
      if (!order.branches.some(({ value }) => value === shop)) return before;
      const changes = chosen.flatMap((field) => {
        const value = typed.get(`${variant} ${field ?? 'inventory_amount'}`);
        return value === undefined ? [] : [[field ?? 'inventory_amount', value]];
      });
      return { ...before, ...Object.fromEntries(changes), on_sale: before.on_sale || chosen.includes(undefined) };
    });
    const state = { order, queryGoods: [] };
    const { doc, next, says } = await passChecks(priceOrderKind.checks!, state, { audit: false } as never);
    if (!order.scopes.length) return expect(says).toBe('请选择调整内容');
    expect({ next, says }).toEqual({ next: 'goOn', says: undefined });
    await priceOrderKind.send(doc, { audit: false }, undefined as never);
    expect(places.map(({ shop, variant }) => shopVariant(world, shop, variant))).toEqual(expected);
  });
});
