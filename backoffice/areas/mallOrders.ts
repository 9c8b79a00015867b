import { area, type Incoming, MALL_PAGE, Refusal, takes } from '../area';
import type { Fields } from '../documents';
import type { MallOrder } from '../seed/mall';
import type { World } from '../world';
import { mallPage } from './mall';

const EXPRESS: Record<string, string> = { 顺达快运: 'SD', 城际货运: 'CJ' };

/** The answer of the service when an order's slip was printed before. */
const ALREADY_PRINTED = -18;

function order({ mallOrders }: World, id: unknown): MallOrder {
  const found = mallOrders.find((each) => each.id === String(id));
  if (!found) throw new Refusal('订单不存在');
  return found;
}

/** A filter without a value, or with an empty list, leaves all. */
const isAsked = (asked: Fields) => (each: MallOrder) => {
  const among = (list: unknown[] | undefined, value: unknown) => !list?.length || list.includes(value);
  const [from = '', to = '9'] = asked.created_at ?? [];
  return (
    among(asked.display_states, each.display_state) &&
    among(asked.pick_types, each.pick_type) &&
    among(asked.pick_branch_ids, each.pick_branch_id) &&
    among(asked.types, each.type) &&
    (!asked.id_or_phone || each.id === asked.id_or_phone || each.pick_phone === asked.id_or_phone) &&
    (!asked.refund_states?.length || each.sale_order_refunds.length > 0) &&
    each.created_at >= from &&
    each.created_at <= to
  );
};
const find = takes(
  [
    'display_states',
    'pick_types',
    'created_at',
    'pick_branch_ids',
    'orders',
    'types',
    'advanced',
    'started_pick',
    'overdue',
    'part_picked',
    'id_or_pick_name_or_pick_phone_or_product_name',
    'refund_states',
    'start_at',
    'id_or_phone',
    ...MALL_PAGE,
  ],
  ({ body }, { mallOrders: all }) => mallPage(all.filter(isAsked(body)), body),
);

const totals = takes(
  [
    'created_at',
    'display_states',
    'pick_types',
    'pick_branch_ids',
    'orders',
    'types',
    'advanced',
    'started_pick',
    'overdue',
    'part_picked',
    'id_or_pick_name_or_pick_phone_or_product_name',
    ...MALL_PAGE,
  ],
  ({ body }, { mallOrders: all }) => {
    const sums = (prefix: string, display_states?: string[]) => {
      const rows = all.filter(isAsked(display_states ? { ...body, display_states } : body));
      const amounts = rows.flatMap(({ sale_order_detail_dtos }) => sale_order_detail_dtos).map(({ amount }) => amount);
      return {
        [`${prefix}_count`]: rows.length,
        [`${prefix}_product_count`]: amounts.reduce((sum, amount) => sum + amount, 0),
        [`${prefix}_payment_money`]: rows.reduce((sum, { buyer_pay_money }) => sum + buyer_pay_money, 0),
      };
    };
    return { ...sums('total'), ...sums('wait_distribution', ['WAIT_DISTRIBUTION']), ...sums('wait_pick', ['PAID']) };
  },
);

const ship = (found: MallOrder) =>
  Object.assign(found, { display_state: 'SHIPPED', sale_order_state: 'SHIPPED', sale_order_state_desc: '已发货' });

/** A step that only an order in this state takes. */
const from =
  (state: string, step: (found: MallOrder, sent: Fields) => void) =>
  ({ body }: Incoming, world: World): void => {
    const found = order(world, body.order_id ?? body.id);
    if (found.sale_order_state !== state) throw new Refusal('订单状态已改变，请刷新后重试');
    step(found, body);
  };

const mark = (found: MallOrder, detailNums: number[] | undefined, state: string): void => {
  for (const line of found.sale_order_detail_dtos)
    if (!detailNums || detailNums.includes(line.detail_num)) line.distribution_detail_state = state;
};

export const mallOrders = area({
  prefix: '/zorvane-server-v2/quorix.zorvane.business.',
  payload: 'result',
  calls: {
    'GET systemsetting.read': () => ({
      enable_face_to_face_pay: true,
      enable_promotion_start_remind: true,
      not_allow_change_pick_branch: false,
      order_no_masking: false,
    }),
    'GET wecomsuit.read': () => null,

    'POST saleorder.page': find,
    'POST saleorder.find': find,
    'POST saleorder.number.page': totals,
    'GET saleorder.read': takes(['id', 'detail'], ({ query }, world) => order(world, query.id)),
    'POST saleorder.print': takes(['order_id', 'repeat'], ({ body }, world) => {
      const found = order(world, body.order_id);
      if (found.printed && !body.repeat) throw new Refusal('该订单已打印', ALREADY_PRINTED);
      found.printed = true;
    }),
    'POST weightdiffpay.query': takes(['branch_id', 'order_id', 'items'], () => ({ code: 0 })),
    'POST weightdiffpay.pay': takes(['branch_id', 'order_id', 'items'], () => ({ code: 0 })),

    'POST saleorder.distribution.start': takes(
      ['id', 'branch_id', 'details'],
      from('WAIT_DISTRIBUTION', (found, { details }) =>
        mark(
          found,
          details.map(({ detail_num }: Fields) => detail_num),
          'SUCCESS',
        ),
      ),
    ),
    'POST saleorder.distribution.cancel': takes(
      ['id', 'detail_num'],
      from('WAIT_DISTRIBUTION', (found, { detail_num }) => mark(found, [detail_num], 'UNDONE')),
    ),
    'POST saleorder.distribution.complete': takes(
      ['id'],
      from('WAIT_DISTRIBUTION', (found) => {
        mark(found, undefined, 'SUCCESS');
        Object.assign(found, { display_state: 'PAID', sale_order_state: 'PAID', sale_order_state_desc: '待核销' });
      }),
    ),

    'GET express.company.map': () => EXPRESS,
    'GET express.company.find': () => Object.keys(EXPRESS).map((name) => ({ label: name, value: name })),
    'POST express.package.add': takes(
      ['order_id', 'detail_nums', 'company_name', 'express_no'],
      from('PAID', (found, { detail_nums, express_no, company_name }) => {
        for (const line of found.sale_order_detail_dtos)
          if (detail_nums.includes(line.detail_num))
            line.param = { ...line.param, express_no, express_company: company_name };
        ship(found);
      }),
    ),
    'POST express.package.read': takes(['id', 'express_no', 'company'], (_, world) => ({
      path_item_list: [{ action_time: world.clock(), action_msg: '包裹已揽收' }],
    })),
    'GET saleorder.deliverychannel.find': takes(['order_id'], () => [
      { delivery_id: 'OWN', delivery_name: '门店自送' },
      { delivery_id: 'RIDER', delivery_name: '同城骑手' },
    ]),
    'POST delivery.precreate': takes(['delivery_id', 'order_id', 'weight'], ({ body }) =>
      body.delivery_id === 'OWN' ? 0 : 6.5,
    ),
    'POST delivery.create': takes(['order_id', 'delivery_id', 'weight'], from('PAID', ship)),
    'GET delivery.rider.position': takes(['order_id'], () => ({ rider_name: '马师傅', rider_phone: '13400000000' })),

    'POST refundorder.approve': takes(['id'], ({ body }, world) => settleRefund(world, body.id, 'SUCCESS')),
    'POST refundorder.reject': takes(['id', 'reject_reason'], ({ body }, world) =>
      settleRefund(world, body.id, 'REJECTED'),
    ),
  },
});

function settleRefund({ mallOrders: all }: World, id: unknown, refund_state: string): void {
  const refund = all
    .flatMap(({ sale_order_refunds }) => sale_order_refunds)
    .find(({ refund_id }) => refund_id === String(id));
  if (refund?.refund_state !== 'REFUNDING') throw new Refusal('退款单状态已改变，请刷新后重试');
  refund.refund_state = refund_state;
}
