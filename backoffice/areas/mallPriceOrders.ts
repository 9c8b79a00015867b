import type { PriceOrderBody } from '#/trade/mall/priceOrder/priceOrder';
import type { ProductVariantBranchOrder } from '#/trade/mall/priceOrder/priceOrderService';
import { area, MALL_PAGE, Refusal, takes } from '../area';
import { keptList } from '../keptList';
import type { World } from '../world';
import { inDays } from './activityParts';
import { isWithin, mallPage } from './mall';
import { checkStores, library, MALL_PRICES, mallStores, ownStores, shopVariant, variants } from './mallRecords';

const LINE = [
  ...['detail_num', 'product_id', 'variant_id', 'inventory_amount', 'product_name', 'variant', 'variant_key'],
  ...['barcode', 'code', 'image', 'weight', 'ratio', 'variant_inventory'],
  ...MALL_PRICES.flatMap((field) => [field, `old_${field}` as const]),
] as const;

const SCOPES = {
  std_price: 'STD_PRICE',
  lining_price: 'LINING_PRICE',
  level2_price: 'LEVEL2_PRICE',
  level3_price: 'LEVEL3_PRICE',
  level4_price: 'LEVEL4_PRICE',
} as const;

export const priceOrders = (world: World): ProductVariantBranchOrder[] => keptList(world, 'mall/price-orders');

/** Older orders: one that waits for its day, and two that have taken effect. */
const earlierOrders = (world: World): ProductVariantBranchOrder[] =>
  keptList(world, 'mall/earlier-price-orders', () =>
    [2, -1, -9].map((days, place) => {
      const sold = library(world).slice(place * 3, place * 3 + 3);
      const isPast = days < 0;
      return {
        id: `TJ${259_002 - place}`,
        ...{ type: 'ON_SALE', effective_type: 'DELAY', scopes: ['STD_PRICE'], memo: isPast ? '' : '周末特价' },
        branches: mallStores(world),
        created_at: inDays(world, isPast ? days - 1 : -1, '16:10:00'),
        effective_time: inDays(world, days),
        effective_state: isPast ? '已生效' : '未生效',
        state: 'AUDITED',
        details: sold.map(({ id, name, code, barcode, images, variants: [variant] }, line) => {
          const price = variant!.std_price!;
          const other = Math.round(price * (isPast ? 110 : 90)) / 100;
          return {
            ...{ detail_num: line + 1, product_id: id, variant_id: variant!.id!, product_name: name },
            ...{ variant: variant!.name, code, barcode, image: images[0] },
            ...{ std_price: isPast ? price : other, old_std_price: isPast ? other : price },
          };
        }),
      };
    }),
  );

/** Applies an order to every shop and line. A missing price is removed. */
function carryOut(world: World, { type, branches, scopes, details }: PriceOrderBody): void {
  for (const branch of branches)
    for (const line of details) {
      const shop = shopVariant(world, branch, line.variant_id);
      if (type === 'OFF_SALE') shop.on_sale = false;
      else if (scopes.includes('IS_SALE')) {
        shop.on_sale = true;
        shop.inventory_amount = line.inventory_amount ?? 0;
      }
      for (const field of MALL_PRICES) if (scopes.includes(SCOPES[field])) shop[field] = line[field] ?? null;
    }
}

/** Returns all orders after those whose time has come took effect. */
export function ordersNow(world: World): ProductVariantBranchOrder[] {
  const orders = [...priceOrders(world), ...earlierOrders(world)];
  for (const order of orders.toReversed()) {
    if (order.effective_state === '已生效' || order.canceled_at || order.effective_time! > world.time()) continue;
    carryOut(world, { ...order, branches: order.branches.map(({ id }) => id) } as PriceOrderBody);
    order.effective_state = '已生效';
  }
  return orders;
}

/** Adds the names of the goods to lines that came with their ids alone. */
const named = (world: World, lines: PriceOrderBody['details']) => {
  const known = new Map(variants(world).map((variant) => [variant.id, variant]));
  return lines.map((line) => {
    const { product, variant, barcode, image } = known.get(line.variant_id)!;
    return { product_name: product.name, variant, barcode, image: image?.url ? image : product.images?.[0], ...line };
  });
};

const orderOf = (world: World, id: unknown): ProductVariantBranchOrder => {
  const found = ordersNow(world).find((order) => order.id === id);
  if (!found) throw new Refusal('单据不存在');
  return found;
};

export const mallPriceOrders = area({
  prefix: '/zorvane-server-v2/quorix.zorvane.business.',
  payload: 'result',
  calls: {
    'POST productvariantbranchorder.page': takes(
      ['branch_ids', 'id', 'variant_ids', 'created_at', 'effective_state', ...MALL_PAGE],
      ({ body, account }, world) => {
        const own = new Set(ownStores(account, world).map((store) => store.id));
        const { branch_ids = [], variant_ids = [], id, created_at, effective_state } = body;
        const found = ordersNow(world).filter(
          (order) =>
            order.branches.some((branch) => own.has(branch.id)) &&
            (!id || order.id.includes(id)) &&
            (!branch_ids.length || order.branches.some((branch) => branch_ids.includes(branch.id))) &&
            (!variant_ids.length || order.details.some((line) => variant_ids.includes(line.variant_id))) &&
            isWithin(created_at, order.created_at) &&
            (effective_state === undefined || effective_state === (order.effective_state === '已生效')),
        );
        return mallPage(found, body, ({ id, branches, effective_time, effective_state, created_at, canceled_at }) => ({
          ...{ id, effective_time, effective_state, created_at, canceled_at },
          branches: branches.map(({ code, name }) => ({ code, name })),
        }));
      },
    ),
    'GET productvariantbranchorder.read': takes(['id'], ({ query }, world) => orderOf(world, query.id)),
    'POST productvariantbranchorder.save': takes(
      ['branches', 'effective_time', 'type', 'effective_type', 'scopes', 'memo', { details: LINE }],
      ({ body, account }, world) => {
        const sent = body as PriceOrderBody;
        checkStores(account, world, sent.branches);
        priceOrders(world).unshift({
          ...sent,
          id: `TJ${260_000 + world.issue()}`,
          details: named(world, sent.details),
          branches: mallStores(world).filter(({ id }) => sent.branches.includes(id)),
          effective_time: sent.effective_type === 'IMMEDIATE' ? world.time() : sent.effective_time,
          effective_state: '未生效',
          state: 'AUDITED',
          created_at: world.time(),
        });
        ordersNow(world);
      },
    ),
    'POST productvariantbranchorder.cancel': takes(['id'], ({ body }, world) => {
      const order = orderOf(world, body.id);
      if (order.canceled_at || order.effective_state === '已生效') throw new Refusal('单据不能中止');
      order.canceled_at = world.time();
    }),

    /** Returns the names of goods whose stock follows the tills. */
    'POST syncinventory.checkproduct': takes(['product_ids', 'branch_ids'], ({ body }, world) =>
      library(world)
        .filter(({ id, synced }) => synced && body.product_ids.includes(id))
        .map(({ name }) => name),
    ),
  },
});
