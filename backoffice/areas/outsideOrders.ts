import dayjs from 'dayjs';
import type { OmsOrder, OmsOrderItem } from '#/trade/mall/outsideOrder/omsService';
import { cents } from '../amounts';
import { type Account, area, Refusal, takes, worksAt } from '../area';
import type { Fields } from '../documents';
import { keptList } from '../keptList';
import { BUYERS } from '../seed/mallOrders';
import { seeded } from '../seed/random';
import type { World } from '../world';
import { goodsIn, OMS_PAGE, omsPage, platformGoods, platformShops } from './outsideGoods';

const ORDER_QUERY = [
  ...['state', 'display_order_id', 'branch_num', 'platform=1,2,3', 'start_time', 'end_time'],
  ...['oms_branch_num', 'query_criteria', 'book_code', 'channel=1', 'login_information'],
  ...['show_zorvane_stock_name=true', 'filter_pin_order=true', ...OMS_PAGE],
] as const;

/** The groups of the order page, by the state that asks for them. */
const GROUPS: Record<number, { status: number; status_name: string }> = {
  8: { status: 8, status_name: '新单' },
  9: { status: 13, status_name: '待打包' },
  2: { status: 2, status_name: '待配送' },
  3: { status: 3, status_name: '配送中' },
  6: { status: 6, status_name: '退款' },
};
/** Platforms whose orders have only one product. */
const SINGLE = [58, 75];

export interface OutsideOrder extends OmsOrder {
  state: number;
  store_id: number;
  branch_num: number;
  created_at: string;
  /** How often the order was marked as packed. */
  packed: number;
}

const STAMP = 'YYYY-MM-DD HH:mm:ss';
const DONE = 5;
const inState = (state: number) => ({
  state,
  ...(GROUPS[state] ?? { status: DONE, status_name: '已完成' }),
  need_package: state === 9,
});

/** A few orders in every state. All are of today, but refunds are asked for days later. */
const atWork = [8, 9, 2, 3, 6].flatMap((state, group) =>
  Array.from({ length: 6 - group }, (_, i) => {
    const seq = group * 10 + i + 1;
    const isRefund = state === 6;
    return {
      state,
      group,
      i,
      seq,
      number: 50 - seq,
      minutes: isRefund ? 12 * 60 : seq * 2,
      daysAgo: isRefund ? i + 1 : 0,
    };
  }),
);
/** Six orders of each day of two months that buyers have got. */
const done = Array.from({ length: 60 * 6 }, (_, place) => {
  const [i, group] = [place % 6, Math.floor(place / 6)];
  return { state: DONE, group, i, seq: 100 + place, number: 45 - i * 7, minutes: i * 2 * 60, daysAgo: group + 1 };
});

/** Orders from selling platforms, the newest first. */
export const platformOrders = (world: World): OutsideOrder[] =>
  keptList(world, 'oms/orders', () => {
    const { clock } = world;
    const random = seeded(58);
    const shops = platformShops(world);
    return [...atWork, ...done]
      .map(({ state, group, i, seq, number, minutes, daysAgo }): OutsideOrder => {
        const [receiver_name, receiver_phone] = BUYERS[seq % BUYERS.length]!;
        const shop = shops[i % shops.length]!;
        const sold = platformGoods(world).filter(({ store_id, status }) => store_id === shop.id && status === 10);
        const first = random.between(0, sold.length - 5);
        const isSingle = i === 3;
        const order_items = sold.slice(first, first + (isSingle ? 1 : 2 + (i % 3))).map((goods, line): OmsOrderItem => {
          const refunded_num = state === 6 && !line ? 1 : 0;
          const num = random.between(1, 3) + refunded_num;
          return {
            id: seq * 100 + line,
            title: goods.title,
            picture_url: goods.image_urls?.[0],
            spec_name: goods.spec_value,
            num,
            refunded_num,
            total_fee: num * goods.price!,
            refunded_fee: refunded_num * goods.price!,
            upc: goods.upc,
            warehouse_location: goods.warehouse_location,
            lacked: false,
          };
        });
        const total_fee = cents(order_items.reduce((sum, item) => sum + item.total_fee!, 0) / 100);
        const refunded_fee = cents(order_items.reduce((sum, item) => sum + item.refunded_fee!, 0) / 100);
        const isDeliveryNow = i % 3 !== 2;
        // On earlier days, the last order came at nine in the evening.
        const last = daysAgo ? dayjs(clock()).subtract(daysAgo, 'day').startOf('day').hour(21) : dayjs(clock());
        const ordered = last.subtract(minutes, 'minute');
        const expected = ordered.add(isSingle ? 25 : isDeliveryNow ? 90 : 240, 'minute');
        return {
          id: 5000 + seq,
          display_order_id: `WM${last.format('YYMMDD')}${String(number).padStart(4, '0')}`,
          // The platforms count the orders of a day.
          seq: number,
          ...inState(state),
          platform: isSingle ? SINGLE[group % 2] : 1 + (i % 3),
          platform_str: shop.platform?.str,
          store_id: shop.id,
          store_name: shop.name,
          branch_num: shop.branch_num,
          is_delivery_now: isDeliveryNow,
          formatted_expected_delivery_time: [expected.subtract(20, 'minute'), expected].map((at) => at.format(STAMP)),
          picking_start_time: undefined,
          out_of_stock: false,
          receiver_name,
          receiver_phone,
          created_at: ordered.format(STAMP),
          shipping_type: 1 + (i % 3),
          title: order_items[0]!.title,
          total_fee,
          refunded_fee,
          original_price: total_fee,
          adjustment_total: 0,
          payment: total_fee,
          refund_amount: refunded_fee,
          order_items,
          packed: 0,
        };
      })
      .sort((one, other) => (one.created_at < other.created_at ? 1 : -1));
  });

/** Removes what only the platforms use. */
const shown = <Order extends Partial<OutsideOrder>>({ state, store_id, branch_num, packed, ...order }: Order) => order;

/** Returns an order for the list, where lines have fewer fields and their money is in yuan. */
const inList = ({ order_items, ...order }: OutsideOrder) => ({
  ...shown(order),
  order_items: order_items.map(({ id, title, spec_name, num, refunded_num, picture_url, total_fee }) => ({
    ...{ id, title, spec_name, num, refunded_num },
    image_url: picture_url,
    price: cents(total_fee! / num / 100),
  })),
});

function orderIn(world: World, id: unknown): OutsideOrder {
  const found = platformOrders(world).find((each) => each.id === Number(id));
  if (!found) throw new Refusal('订单不存在');
  return found;
}
function lineIn(world: World, { order_id, order_item_id }: Fields): OmsOrderItem {
  const found = orderIn(world, order_id).order_items.find(({ id }) => id === order_item_id);
  if (!found) throw new Refusal('商品不存在');
  return found;
}

interface Asked {
  display_order_id?: string;
  branch_num?: number | string;
  state?: number | string;
  stores?: readonly string[];
  words?: string;
  /** Moments, or days without a time, of which the last is included. */
  from?: string;
  to?: string;
}
const found = (
  account: Account,
  world: World,
  { display_order_id, branch_num, state, stores, words = '', from = '', to }: Asked,
) =>
  platformOrders(world).filter(
    (order) =>
      worksAt(account, order.branch_num) &&
      (!display_order_id || order.display_order_id === display_order_id) &&
      (!branch_num || order.branch_num === Number(branch_num)) &&
      (!state || order.state === Number(state)) &&
      (!stores || stores.includes(String(order.store_id))) &&
      [
        ...[order.display_order_id, order.receiver_name, order.receiver_phone],
        ...order.order_items.map(({ title }) => title),
      ].some((text) => text?.includes(words)) &&
      order.created_at >= from &&
      (!to || order.created_at.slice(0, to.length) <= to),
  );
const asked = (body: Fields): Asked => ({
  ...{ display_order_id: body.display_order_id, branch_num: body.branch_num, state: body.state },
  stores: body.oms_branch_num,
  words: body.query_criteria,
  from: body.start_time,
  to: body.end_time,
});

/** Returns the barcode of the goods that the buyer gets. */
const codeOf = ({ shop_goods_id, shop_goods_upc, upc }: OmsOrderItem) => (shop_goods_id ? shop_goods_upc : upc);

const NO_GOODS = {
  shop_goods_id: undefined,
  shop_goods_title: undefined,
  shop_goods_picture: undefined,
  shop_goods_spec: undefined,
  shop_goods_upc: undefined,
  shop_goods_warehouse_location: undefined,
  shop_goods_num: undefined,
  shop_goods_total_price: undefined,
};

const LINE = ['order_id', 'order_item_id'] as const;

export const outsideOrders = area({
  prefix: '/oms/shop_order/',
  payload: 'data',
  calls: {
    'POST for_app': takes(ORDER_QUERY, ({ body, account }, world) =>
      omsPage(found(account, world, asked(body)).map(inList), body as Fields),
    ),
    'GET count_by_status': takes(
      [
        ...['createdat_from', 'createdat_to', 'store_ids', 'multi_query_param'],
        ...['platform_order_id', 'book_code', 'state', 'channel=1', 'login_information'],
        ...['show_zorvane_stock_name=true', 'filter_pin_order=true', ...OMS_PAGE],
      ] as const,
      ({ query, account }, world) => {
        const { store_ids, multi_query_param: words, createdat_from: from, createdat_to: to } = query;
        const ofAll = { stores: store_ids?.split(','), words, from, to };
        return Object.entries(GROUPS).map(([state, { status_name }]) => ({
          status_name,
          count: found(account, world, { ...ofAll, state }).length,
        }));
      },
    ),
    'POST item_for_app': takes(ORDER_QUERY, ({ body, account }, world) => {
      const rows = found(account, world, asked(body));
      const items = rows.flatMap(({ order_items }) => order_items);
      return {
        count: rows.length,
        num: items.reduce((sum, { num }) => sum + num, 0),
        no_arrive_delivery_num: 0,
        refunded_num: items.reduce((sum, { refunded_num = 0 }) => sum + refunded_num, 0),
      };
    }),

    'GET order_item_by_upc': takes(['order_id', 'upc'], ({ query }, world) =>
      orderIn(world, query.order_id)
        .order_items.filter((line) => codeOf(line) === query.upc)
        .map(({ id, title, num, shop_goods_title = title, shop_goods_num = num }) => ({
          id,
          title: shop_goods_title,
          num: shop_goods_num,
        })),
    ),
    'POST lack_item': takes([...LINE], ({ body }, world) => {
      const line = lineIn(world, body);
      if (line.lacked) throw new Refusal('商品已缺货');
      line.lacked = true;
      const order = orderIn(world, body.order_id);
      order.out_of_stock = true;
      for (const goods of platformGoods(world))
        if (goods.store_id === order.store_id && goods.upc === line.upc) goods.lacked = true;
    }),
    'POST cancel_lack_item': takes(['shop_id', 'shop_goods_id'], ({ body }, world) => {
      goodsIn(world, body.shop_goods_id).lacked = false;
    }),
    'POST exchange_item': takes([...LINE, 'shop_goods_id', 'num'], ({ body }, world) => {
      const goods = goodsIn(world, body.shop_goods_id);
      const num = Number(body.num);
      Object.assign(lineIn(world, body), {
        shop_goods_id: goods.id,
        shop_goods_title: goods.title,
        shop_goods_picture: goods.image_urls?.[0],
        shop_goods_spec: goods.spec_value,
        shop_goods_upc: goods.upc,
        shop_goods_warehouse_location: goods.warehouse_location,
        shop_goods_num: num,
        shop_goods_total_price: Math.round(goods.price! * num),
      });
    }),
    'POST cancel_exchange_item': takes([...LINE], ({ body }, world) => {
      const line = lineIn(world, body);
      if (!line.shop_goods_id) throw new Refusal('商品未换货');
      Object.assign(line, NO_GOODS);
    }),

    'GET print/:id': ({ params }, world) => void orderIn(world, params.id),
    'GET :id': ({ params }, world) => shown(orderIn(world, params.id)),
    'PATCH :id': takes(
      ['action', 'operator_id', 'operator_name', 'user_center_shop_id'],
      ({ params, body: { action } }, world) => {
        const order = orderIn(world, params.id);
        const [from, to] = action === 'PACKAGE' ? [9, 2] : [8, 9];
        if (order.state !== from) throw new Refusal('订单状态已改变，请刷新后重试');
        Object.assign(order, inState(to!));
        if (action === 'PACKAGE') order.packed += 1;
      },
    ),
  },
});
