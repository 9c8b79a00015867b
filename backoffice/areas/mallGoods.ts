import type { ProductBody } from '#/trade/mall/goods/zorvaneProductService';
import { area, type Incoming, MALL_PAGE, takes } from '../area';
import { sumOf } from '../seed/mallOrders';
import type { World } from '../world';
import { mallPage } from './mall';
import { keptAmount, linesOf } from './mallOrders';
import {
  candidates,
  isInGroup,
  library,
  MALL_PRICES,
  mixedProducts,
  productGroups,
  productOf,
  type StoredProduct,
  shopVariant,
  toProduct,
  variants,
} from './mallRecords';
import { stockOfAll } from './mallShops';

const MEDIA = ['id', 'url'] as const;
const VARIANT = [
  'id',
  'new_variant',
  'name',
  'spec_code',
  'ratio',
  'weight',
  ...MALL_PRICES,
  { image: MEDIA },
  'virtual_stock',
  'sold_amount',
  'start_sale_quantity',
  'multiplier',
] as const;
/** The fields that the editor adds to a record and to its settings. They are accepted, but not stored. */
const EDITOR = ['group_ids', 'label_ids', 'variant_ids', 'old_variants', 'is_html', 'poster'];
const SETTINGS_EDITOR = ['enable_self_pick_days', 'self_pick_type', 'express_template'];
const without = <Fields extends object>(fields: Fields, names: readonly string[]): Fields =>
  Object.fromEntries(Object.entries(fields).filter(([name]) => !names.includes(name))) as Fields;

const RECORD = [
  ...['id', 'name', 'description', 'groups', 'labels', 'weighting_flag', 'param', 'detail', 'app_detail', ...EDITOR],
  { images: MEDIA },
  { video: MEDIA },
] as const;
const LIBRARY_RECORD = [...RECORD, { variants: VARIANT }] as const;
/** Lines of mixed goods come from the goods picker, with all its fields. */
const MIXED_RECORD = [...RECORD, 'variants'] as const;

/** Stores the record. A variant without an id is new. */
function save(world: World, products: StoredProduct[], body: ProductBody): void {
  const sent = without(body, EDITOR);
  const kept = {
    ...sent,
    param: without(sent.param ?? {}, SETTINGS_EDITOR),
    name: sent.name ?? '',
    variants: sent.variants.map((each) => ({
      ...each,
      id: each.id ?? 900_000 + world.issue(),
      new_variant: undefined,
    })),
  };
  if (sent.id) Object.assign(productOf(products, sent.id), kept);
  else products.unshift({ ...kept, id: 900_000 + world.issue() });
}
const saveProduct = takes(LIBRARY_RECORD, ({ body }, world) => save(world, library(world), body as ProductBody));

const rowOf = ({ id, name, images, variants: own, stop_sale }: StoredProduct) => {
  const prices = own.map(({ std_price }) => std_price ?? 0);
  return {
    ...{ id, name, images, stop_sale, variants: own.map((each) => ({ id: each.id, name: each.name })) },
    ...{ min_std_price: Math.min(...prices), max_std_price: Math.max(...prices) },
  };
};

/** Returns a product for its editor, without the fields of lists. */
const recordOf = ({ code, barcode, stop_sale, variant_inventory, synced, ...record }: StoredProduct) => record;

/** Returns how much of a variant buyers have kept. */
const soldOf = ({ mallOrders }: World, variant: number | null | undefined): number =>
  sumOf(
    linesOf(mallOrders)
      .filter(({ variant_id }) => variant_id === variant)
      .map(keptAmount),
  );

const names = (words: string | undefined, ...texts: (string | undefined)[]): boolean =>
  !words || texts.some((text) => text?.includes(words));

const addToLibrary = takes(['ids', 'sync_category_group', 'group_ids'], ({ body }, world) => {
  const groups = productGroups(world).filter(({ id }) => body.group_ids?.includes(id));
  for (const item of candidates(world).filter(({ itemNum }) => body.ids.includes(itemNum))) {
    const product = toProduct(world, item);
    library(world).unshift(body.sync_category_group || !groups.length ? product : { ...product, groups });
  }
});

/** Returns the stock of a variant that all shops sell from. Until it is set, it is what they have. */
function totalStock(world: World, variant_id: number) {
  const { amount, locked } = stockOfAll(world, variant_id);
  const inventory_amount = (world.kept.get(`mall/total-stock/${variant_id}`) as number | undefined) ?? amount;
  return {
    inventory_amount,
    inventory_lock_amount: locked,
    inventory_useful_amount: inventory_amount - locked,
  };
}

export const mallGoods = area({
  prefix: '/zorvane-server-v2/quorix.zorvane.business.',
  payload: 'result',
  calls: {
    'GET product.group.find': takes(['is_count=false'], (_, world) => productGroups(world)),
    'GET product.category.find': (_, world) => productGroups(world),
    'GET product.label.find': takes(['is_count', 'name'], () =>
      ['新品', '热卖', '当季', '产地直发'].map((name, i) => ({ id: i + 1, name })),
    ),
    /** A test can set `kept` under "mall/merchant" for another catalogue mode. */
    'GET merchant.read': (_, { kept }) =>
      kept.get('mall/merchant') ?? { new_product_center: false, new_product_center2: false },

    'GET productnew.read': takes(['id'], ({ query }, world) => {
      const product = recordOf(productOf(library(world), query.id));
      return {
        ...product,
        variants: product.variants.map((each) => ({ ...each, sold_amount: soldOf(world, each.id) })),
      };
    }),
    'POST productnew.page': takes(
      [
        'group_id',
        'category_id',
        'name_or_code_or_barcode',
        'enable=true',
        'delete_flag',
        'query_sold_amount=false',
        ...MALL_PAGE,
      ],
      ({ body }, world) => {
        const offered = body.delete_flag ? candidates(world).map((item) => toProduct(world, item)) : library(world);
        const found = offered.filter(
          (each) =>
            isInGroup(world, each, body.group_id ?? body.category_id) &&
            names(body.name_or_code_or_barcode, each.name, each.code, each.barcode),
        );
        const unitOf = ({ id }: StoredProduct) => world.goods.find(({ itemNum }) => itemNum === id)?.itemUnit;
        const rows = found.map((each) => ({
          ...rowOf(each),
          ...(body.delete_flag && { code: each.code, barcode: each.barcode, basic_unit: unitOf(each) }),
        }));
        return mallPage(rows, body);
      },
    ),
    'POST variant.page': takes(
      ['group_id', 'name_or_code_or_barcode', 'enable=true', 'variant_branch_hidden', 'branch_id', ...MALL_PAGE],
      ({ body }, world) => {
        const products = new Map(library(world).map((each) => [each.id, each]));
        const found = variants(world).filter(
          ({ product, code, barcode }) =>
            isInGroup(world, products.get(product.id)!, body.group_id) &&
            names(body.name_or_code_or_barcode, product.name, code, barcode),
        );
        const page = mallPage(found, body);
        if (!body.variant_branch_hidden) return page;
        // Each shop has its own prices.
        const priced = page.content.map((each) => {
          const shop = shopVariant(world, body.branch_id, each.id);
          return { ...each, ...Object.fromEntries(MALL_PRICES.map((field) => [field, shop[field]])) };
        });
        return { ...page, content: priced };
      },
    ),
    'POST productnew.add': addToLibrary,
    'POST productwithcenter.add': addToLibrary,
    'POST product.sync': () => {},
    'POST productwithcenter.sync': () => {},
    'GET productwithcenter.readmaxspeccode': () => 100,
    'POST productnew.save': saveProduct,
    'POST productwithcenter.save': saveProduct,

    'POST variant.inventoryorderdetail.init': takes(['variant_ids'], ({ body }, world) =>
      variants(world)
        .filter(({ id }) => body.variant_ids.includes(id))
        .map(({ id, variant, product }) => ({
          ...{ product_id: product.id, variant_id: id, variant, variant_inventory: !!product.variant_inventory },
          ...totalStock(world, id),
        })),
    ),
    'POST variant.inventoryorder.save': takes(
      [
        {
          details: [
            ...(['product_id', 'variant_id', 'variant', 'amount'] as const),
            ...(['inventory_lock_amount', 'inventory_useful_amount'] as const),
          ],
        },
        ...(['effective_type', 'type', 'name', 'memo'] as const),
      ],
      ({ body }, { kept }) => {
        for (const { variant_id, amount } of body.details) kept.set(`mall/total-stock/${variant_id}`, amount);
      },
    ),
    'POST variant.inventory.enable': takes(['enable', 'product_ids'], ({ body }, world) => {
      for (const id of body.product_ids) productOf(library(world), id).variant_inventory = body.enable;
    }),

    'POST mixproduct.page': takes(['group_id', 'name', ...MALL_PAGE], ({ body }, world) =>
      mallPage(
        mixedProducts(world)
          .filter((each) => isInGroup(world, each, body.group_id) && names(body.name, each.name))
          .map(rowOf),
        body,
      ),
    ),
    'GET mixproduct.read': takes(['id'], ({ query }, world) => recordOf(productOf(mixedProducts(world), query.id))),
    'POST mixproduct.save': takes(MIXED_RECORD, ({ body }: Incoming, world) =>
      save(world, mixedProducts(world), body as ProductBody),
    ),
    'POST mixproduct.delete': takes(['product_id'], ({ body }, world) => {
      const products = mixedProducts(world);
      products.splice(products.indexOf(productOf(products, body.product_id)), 1);
    }),
  },
});
