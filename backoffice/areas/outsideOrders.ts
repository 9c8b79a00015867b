import dayjs from 'dayjs';
import { area, takes } from '../area';
import { seeded } from '../seed/random';
import type { World } from '../world';

const ORDER_QUERY = [
  'page',
  'per_page',
  'state',
  'display_order_id',
  'branch_num',
  'platform',
  'start_time',
  'end_time',
  'oms_branch_num',
  'query_criteria',
  'book_code',
  'channel',
  'login_information',
  'show_zorvane_stock_name',
  'filter_pin_order',
] as const;

/** The groups of the order page, by the state that asks for them. */
const GROUPS: Record<number, { status: number; name: string }> = {
  8: { status: 8, name: '新单' },
  9: { status: 13, name: '待打包' },
  2: { status: 2, name: '待配送' },
  3: { status: 3, name: '配送中' },
  6: { status: 6, name: '退款' },
};
const PLATFORMS = ['美味外送', '邻里到家', '快购'];

/** Today's orders from selling platforms, a few in every state. */
function orders({ clock, goods, branches }: World) {
  const random = seeded(58);
  return Object.entries(GROUPS).flatMap(([state, { status, name }], group) =>
    Array.from({ length: 5 - group }, (_, i) => {
      const seq = group * 10 + i + 1;
      const order_items = Array.from({ length: random.between(1, 4) }, () => random.pick(goods)).map((item, line) => ({
        id: seq * 100 + line,
        title: item.itemName,
        spec_name: item.itemSpec,
        num: random.between(1, 3),
        refunded_num: status === 6 ? 1 : 0,
        image_url: item.posImageDTOS?.[0]?.posImageUrl,
        price: item.itemRegularPrice!,
      }));
      const total_fee = order_items.reduce((sum, { num, price }) => sum + num * price, 0);
      const expected = dayjs(clock()).add(30 + seq, 'minute');
      const branch = branches[2 + (i % 3)]!;
      return {
        id: 5000 + seq,
        display_order_id: `WM${dayjs(clock()).format('YYMMDD')}${String(seq).padStart(4, '0')}`,
        seq,
        state: Number(state),
        status,
        status_name: name,
        platform: 1 + (i % 3),
        platform_str: PLATFORMS[i % 3],
        branch_num: branch.branchNum,
        store_name: branch.branchName,
        need_package: status === 13,
        is_delivery_now: true,
        formatted_expected_delivery_time: [expected, expected.add(30, 'minute')].map((time) =>
          time.format('YYYY-MM-DD HH:mm:ss'),
        ),
        out_of_stock: false,
        receiver_name: '周女士',
        receiver_phone: '13500000000',
        created_at: dayjs(clock()).subtract(seq, 'minute').format('YYYY-MM-DD HH:mm:ss'),
        shipping_type: 1 + (i % 3),
        total_fee,
        refunded_fee: 0,
        original_price: total_fee,
        adjustment_total: 0,
        payment: total_fee,
        refund_amount: 0,
        order_items,
      };
    }),
  );
}

interface Asked {
  display_order_id?: string;
  branch_num?: number | string;
  state?: number | string;
  page?: number;
  per_page?: number;
}
const found = (world: World, { display_order_id, branch_num, state }: Asked) =>
  orders(world).filter(
    (order) =>
      (!display_order_id || order.display_order_id === display_order_id) &&
      (!branch_num || order.branch_num === Number(branch_num)) &&
      (!state || order.state === Number(state)),
  );

export const outsideOrders = area({
  prefix: '/oms/shop_order/',
  payload: 'data',
  calls: {
    'POST for_app': takes(ORDER_QUERY, ({ body: { page = 1, per_page = 20, ...asked } }, world) => ({
      data: found(world, asked).slice((page - 1) * per_page, page * per_page),
    })),
    'GET count_by_status': takes(
      [
        'createdat_from',
        'createdat_to',
        'store_ids',
        'multi_query_param',
        'platform_order_id',
        'book_code',
        'state',
        'page',
        'per_page',
        'channel',
        'login_information',
        'show_zorvane_stock_name',
        'filter_pin_order',
      ],
      ({ query }, world) =>
        Object.entries(GROUPS).map(([state, { name }]) => ({
          status_name: name,
          count: found(world, { state, display_order_id: query.platform_order_id }).length,
        })),
    ),
    'POST item_for_app': takes(ORDER_QUERY, ({ body }, world) => {
      const rows = found(world, body);
      const items = rows.flatMap(({ order_items }) => order_items);
      return {
        count: rows.length,
        num: items.reduce((sum, { num }) => sum + num, 0),
        no_arrive_delivery_num: 0,
        refunded_num: items.reduce((sum, { refunded_num }) => sum + refunded_num, 0),
      };
    }),
  },
});
