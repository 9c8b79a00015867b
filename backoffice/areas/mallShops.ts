import { pick } from '#/services/http/pick';
import type { ZorvaneSaleOrderDetail } from '#/trade/mall/saleOrder/zorvaneOrderService';
import { area, MALL_PAGE, Refusal, takes } from '../area';
import { keptList } from '../keptList';
import { type MallOrder, sumOf } from '../seed/mallOrders';
import type { World } from '../world';
import { inDays } from './activityParts';
import { isWithin, mallPage } from './mall';
import { isAwaited, keptAmount } from './mallOrders';
import { ordersNow } from './mallPriceOrders';
import {
  checkStores,
  isInGroup,
  isInShops,
  library,
  mallStores,
  ownStores,
  productOf,
  type StoredStore,
  shopVariant,
  shownStore,
  variants,
} from './mallRecords';

/** The goods, stock and settings of each shop of the mall. */

/** Returns what finds the ordered lines of a variant in a shop. */
function orderedLines({ mallOrders }: World) {
  const found = new Map<string, { order: MallOrder; line: ZorvaneSaleOrderDetail }[]>();
  const key = (shop: number | undefined, variant: number) => `${shop}/${variant}`;
  for (const order of mallOrders)
    for (const line of order.sale_order_detail_dtos) {
      const place = key(order.pick_branch_id, line.variant_id);
      if (!found.get(place)?.push({ order, line })) found.set(place, [{ order, line }]);
    }
  return (shop: number, variant: number) => found.get(key(shop, variant)) ?? [];
}
type OrderedLines = ReturnType<ReturnType<typeof orderedLines>>;

/** Paid goods are locked until they are handed over. */
const lockedIn = (lines: OrderedLines): OrderedLines =>
  lines.filter(({ order, line }) => ['WAIT_DISTRIBUTION', 'PAID'].includes(order.display_state!) && isAwaited(line));
const amountIn = (lines: OrderedLines): number => sumOf(lines.map(({ line }) => keptAmount(line)));

interface ShopQuery {
  branch_ids?: number[];
  product_name?: string;
  product_group_ids?: number[];
  variant_ids?: number[];
}

/**
 * Returns the variants of those of the stores that are asked for, with price and stock, and with the figures that lists
 * are sorted by.
 */
function shopRows(
  stores: StoredStore[],
  world: World,
  { branch_ids, product_name, product_group_ids = [], variant_ids = [] }: ShopQuery,
) {
  const shops = stores.filter(({ id }) => !branch_ids?.length || branch_ids.includes(id));
  const known = variants(world).filter(
    ({ id, product }) =>
      (!variant_ids.length || variant_ids.includes(id)) &&
      (!product_name || product.name.includes(product_name)) &&
      (!product_group_ids.length ||
        product_group_ids.some((group) => isInGroup(world, productOf(library(world), product.id), group))),
  );
  const linesOf = orderedLines(world);
  ordersNow(world);
  return shops.flatMap((shop) =>
    known.map((variant) => {
      const held = shopVariant(world, shop.id, variant.id);
      const lines = linesOf(shop.id, variant.id);
      const locked = Math.max(0, Math.min(amountIn(lockedIn(lines)), held.inventory_amount));
      const stock_amount = held.inventory_amount - locked;
      return { shop, variant, held, locked, create_version: variant.id, stock_amount, sold_amount: amountIn(lines) };
    }),
  );
}
type ShopRow = ReturnType<typeof shopRows>[number];

/** Returns what all shops have of a variant, and how much of it they keep for buyers. */
export function stockOfAll(world: World, variant: number): { amount: number; locked: number } {
  const rows = shopRows(mallStores(world), world, { variant_ids: [variant] });
  return {
    amount: sumOf(rows.map(({ held }) => held.inventory_amount)),
    locked: sumOf(rows.map(({ locked }) => locked)),
  };
}

const goodsOf = ({ variant: { id, variant, product, image } }: ShopRow) => ({
  ...{ product_id: product.id, variant_id: id, product_name: product.name, variant },
  ...{ variant_image: image, images: product.images },
});

interface StockOrder {
  id: string;
  order_type: string;
  branch_ids: number[];
  direction: 'IN' | 'OUT' | 'TO';
  created_at: string;
  details: object[];
}
const stockOrders = (world: World): StockOrder[] =>
  keptList(world, 'mall/stock-orders', () => {
    const [first, second] = variants(world).filter(({ id, ratio }) => isInShops(id) && ratio === 1);
    // The app shows those of the last days.
    return mallStores(world).flatMap(({ id: shop }) => {
      const line = ({ id, product, barcode }: typeof first & {}, amount: number) => ({
        ...{ variant_id: id, product_name: product.name, barcode, amount, inventory_lock_amount: 0 },
        inventory_amount: shopVariant(world, shop, id).inventory_amount + amount,
      });
      const kinds = [
        ['DR', '调入单', 'IN', '09:20:00', [line(first!, 3), line(second!, 5)]],
        ['TZ', '调整单', 'OUT', '20:40:00', [line(first!, 4)]],
      ] as const;
      return [-1, -6].flatMap((day) =>
        kinds.map(([series, order_type, direction, time, details]) => ({
          ...{ id: `${series}${shop}${-day}`, order_type, branch_ids: [shop], direction, details: [...details] },
          created_at: inDays(world, day, time),
        })),
      );
    });
  });

const named = (names: string[]) => names.map((name, place) => ({ id: place + 1, name }));
const printers = (type: string) => named(type === 'label' ? ['标签机'] : ['前台打印机', '后厨打印机']);

const STORE = [
  ...['id', 'name', 'show_name', 'enable', 'local_enable', 'closed', 'pick_types'],
  ...['printer_id', 'printer_plan_id', 'label_printer_id', 'label_printer_plan_id'],
] as const;
const storeOf = (world: World, id: unknown) => {
  const found = mallStores(world).find((store) => store.id === Number(id));
  if (!found) throw new Refusal('门店不存在');
  return found;
};

export const mallShops = area({
  prefix: '/zorvane-server-v2/quorix.zorvane.business.',
  payload: 'result',
  calls: {
    'POST productvariantbranch.page': takes(
      [
        ...['branch_ids', 'product_name', 'orders', 'on_sale', 'stop_sale=false', 'product_group_ids', 'variant_ids'],
        ...MALL_PAGE,
      ] as const,
      ({ body, account }, world) => {
        const rows = shopRows(ownStores(account, world), world, body).filter(
          ({ held }) => body.on_sale === undefined || held.on_sale === body.on_sale,
        );
        return mallPage(rows, body, (row) => ({
          ...goodsOf(row),
          ...{ branch_id: row.shop.id, branch_name: row.shop.name },
          ...{ std_price: row.held.std_price, variant_std_price: row.variant.std_price },
          ...{ useful_inventory: row.stock_amount, sold_amount: row.sold_amount },
        }));
      },
    ),

    'POST inventory.page': takes(
      ['branch_ids', 'product_name', 'orders', 'product_group_ids', 'variant_ids', ...MALL_PAGE],
      ({ body, account }, world) => {
        const { branch_ids, variant_ids } = body;
        // This call can't filter by name or group.
        return mallPage(shopRows(ownStores(account, world), world, { branch_ids, variant_ids }), body, (row) => ({
          ...goodsOf(row),
          ...{ variant_barcode: row.variant.barcode, std_price: row.held.std_price },
          ...{ amount: row.held.inventory_amount, lock_amount: row.locked },
          useful_amount: row.stock_amount,
        }));
      },
    ),
    'POST inventoryorder.save': takes(
      ['branch_ids', 'direction', { details: ['detail_num', 'product_id', 'variant_id', 'amount'] }],
      ({ body, account }, world) => {
        const { branch_ids, direction, details } = body;
        checkStores(account, world, branch_ids);
        const amounts = new Map<number, number>(
          details.map(({ variant_id, amount }: { variant_id: number; amount: number }) => [variant_id, amount]),
        );
        for (const branch of branch_ids) {
          const rows = shopRows(mallStores(world), world, { branch_ids: [branch], variant_ids: [...amounts.keys()] });
          const lines = rows.map(({ variant: { id, product, barcode }, held, locked }) => ({
            ...{ variant_id: id, product_name: product.name, barcode, amount: amounts.get(id) },
            ...{ inventory_amount: held.inventory_amount, inventory_lock_amount: locked },
          }));
          for (const [variant, amount] of amounts) shopVariant(world, branch, variant).inventory_amount = amount;
          stockOrders(world).unshift({
            ...{ id: `TZ${900_000 + world.issue()}`, order_type: '调整单', branch_ids: [branch], direction },
            ...{ created_at: world.time(), details: lines },
          });
        }
      },
    ),
    'POST inventoryorder.page': takes(
      ['branch_ids', 'order_type', 'except_order_type', 'detail=true', 'created_at', ...MALL_PAGE],
      ({ body, account }, world) => {
        const { branch_ids, order_type, except_order_type, created_at } = body;
        const own = ownStores(account, world).map(({ id }) => id);
        const found = stockOrders(world).filter(
          (order) =>
            order.branch_ids.some((id) => own.includes(id)) &&
            (!branch_ids?.length || order.branch_ids.some((id) => branch_ids.includes(id))) &&
            (!order_type || order.order_type === order_type) &&
            isWithin(created_at, order.created_at) &&
            order.order_type !== except_order_type,
        );
        return mallPage(found, body, (order) => pick(order, ['id', 'created_at', 'direction', 'details']));
      },
    ),
    'POST inventorylog.page': takes(['variant_id', 'branch_id'], ({ body }, world) =>
      lockedIn(orderedLines(world)(body.branch_id, body.variant_id)).map(({ order, line }) => ({
        ...{ order_id: order.id, order_state: 'PAID', amount: keptAmount(line), create_at: order.created_at },
        refund_state: line.item_state_desc === '退款中' ? 'REFUNDING' : undefined,
      })),
    ),

    'GET branch.read': takes(['branch_id'], ({ query }, world) => shownStore(storeOf(world, query.branch_id))),
    'POST branch.update': takes(STORE, ({ body, account }, world) => {
      checkStores(account, world, [body.id]);
      Object.assign(storeOf(world, body.id), body);
    }),
    'POST printer.page': takes(['branch_id', 'type', ...MALL_PAGE], ({ body }) => mallPage(printers(body.type), body)),
    'POST printer.plan.page': takes(['printer_plan_type', ...MALL_PAGE], ({ body }) =>
      mallPage(named(body.printer_plan_type === 'label' ? ['小标签'] : ['订单小票', '配货单']), body),
    ),
    'POST printer.plan.choose': takes(
      ['branch_ids', 'printer_id', 'plan_id', 'plan_type'],
      ({ body, account }, world) => {
        checkStores(account, world, body.branch_ids);
        const prefix = body.plan_type === 'label' ? 'label_' : '';
        const chosen = { [`${prefix}printer_id`]: body.printer_id, [`${prefix}printer_plan_id`]: body.plan_id };
        for (const id of body.branch_ids) Object.assign(storeOf(world, id), chosen);
      },
    ),
  },
});
