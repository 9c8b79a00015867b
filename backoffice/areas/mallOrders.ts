import type { ZorvaneSaleOrderDetail } from '#/trade/mall/saleOrder/zorvaneOrderService';
import { type Account, area, finds, type Incoming, MALL_PAGE, needs, Refusal, takes } from '../area';
import type { Fields } from '../documents';
import { type MallOrder, type STATES, stateFields, sumOf } from '../seed/mallOrders';
import type { World } from '../world';
import { isWithin, mallPage } from './mall';
import { ownStores, shopVariant } from './mallRecords';

/** The code of a reply when an order's slip was already printed. */
const ALREADY_PRINTED = -18;
const DIFFERS = 666;

export function orderIn({ mallOrders }: World, id: unknown): MallOrder {
  const found = mallOrders.find((each) => each.id === String(id));
  if (!found) throw new Refusal('订单不存在');
  return found;
}

/** Returns an order in the form that the app reads. */
export const shown = ({ refunds, parcels: _, extended: __, isPrinted: ___, ...order }: MallOrder) => ({
  ...order,
  sale_order_detail_dtos: order.sale_order_detail_dtos.map((line) => ({
    ...line,
    refund_id: refunds.findLast(({ lines }) => lines.some(({ detail_num }) => detail_num === line.detail_num))
      ?.refund_id,
  })),
  sale_order_refunds: refunds.map(({ refund_id, refund_state }) => ({ refund_id, refund_state })),
});

// Lists and counts

const QUERY = [
  'display_states',
  'pick_types',
  'created_at',
  'pick_branch_ids',
  { orders: ['direction=DESC', 'property=created_at'] },
  'types',
  'advanced',
  'started_pick',
  'overdue',
  'part_picked',
  'id_or_pick_name_or_pick_phone_or_product_name',
  ...MALL_PAGE,
] as const;

/** Without a value, or with an empty list, the filter matches everything. */
const among = (list: unknown[] | undefined, value: unknown): boolean => !list?.length || list.includes(value);
const agrees = (asked: unknown, is: boolean): boolean => typeof asked !== 'boolean' || asked === is;

const isPartPicked = ({ sale_order_detail_dtos: lines }: MallOrder): boolean =>
  new Set(lines.map(({ item_state_desc }) => item_state_desc === '已提货')).size === 2;

const isAsked = (asked: Fields, now: string) => (each: MallOrder) => {
  const words = asked.id_or_pick_name_or_pick_phone_or_product_name;
  const names = each.sale_order_detail_dtos.map(({ product_name }) => product_name);
  return (
    among(asked.display_states, each.display_state) &&
    among(asked.pick_types, each.pick_type) &&
    among(asked.pick_branch_ids, each.pick_branch_id) &&
    among(asked.types, each.type) &&
    isWithin(asked.created_at, each.created_at) &&
    finds(words, [each.id, each.pick_name, each.pick_phone, ...names]) &&
    agrees(
      asked.advanced,
      each.sale_order_detail_dtos.some(({ self_pick_time }) => !!self_pick_time),
    ) &&
    agrees(asked.started_pick, each.promise_start! <= now) &&
    agrees(asked.overdue, each.promise_end! < now) &&
    agrees(asked.part_picked, isPartPicked(each))
  );
};

/** Returns the orders of the user's stores. Others can only be read by their number, such as to take them over. */
export function ownOrders(account: Account, world: World): MallOrder[] {
  const own = new Set(ownStores(account, world).map(({ id }) => id));
  return world.mallOrders.filter(({ pick_branch_id }) => own.has(pick_branch_id!));
}

export const isPaid = ({ sale_order_state }: MallOrder): boolean =>
  !['UNPAID', 'CANCELLED'].includes(sale_order_state ?? '');

type Picks = (order: MallOrder) => boolean;
const GROUPS: Record<string, Picks> = {
  total: () => true,
  wait_distribution: ({ display_state }) => display_state === 'WAIT_DISTRIBUTION',
  wait_pick: ({ display_state, pick_type }) => display_state === 'PAID' && pick_type === 'SELF_PICK',
  wait_ship: ({ display_state, pick_type }) => display_state === 'PAID' && pick_type !== 'SELF_PICK',
  ship: ({ display_state }) => display_state === 'SHIPPED',
  complete: ({ display_state }) => display_state === 'COMPLETE',
};

const totals = takes(QUERY, ({ body, account }, world) => {
  const asked = ownOrders(account, world).filter(isAsked(body, world.time()));
  const figures = Object.entries(GROUPS).flatMap(([group, picks]) => {
    const rows = asked.filter(picks);
    return [
      [`${group}_count`, rows.length],
      [`${group}_product_count`, sumOf(linesOf(rows).map(({ amount }) => amount))],
      [`${group}_payment_money`, sumOf(rows.filter(isPaid).map(({ buyer_pay_money }) => buyer_pay_money))],
    ];
  });
  return { ...Object.fromEntries(figures), wait_pick_product_details: waiting(asked.filter(GROUPS.wait_pick!)) };
});

export const linesOf = (orders: MallOrder[]) => orders.flatMap(({ sale_order_detail_dtos }) => sale_order_detail_dtos);

/** Goods that buyers haven't fetched yet. */
function waiting(orders: MallOrder[]) {
  const goods = new Map<number, Fields>();
  for (const { variant_id, product_name, variant, amount, item_state_desc } of linesOf(orders)) {
    const known = goods.get(variant_id) ?? { product_name, variant, total_amount: 0, wait_pick_amount: 0 };
    known.total_amount += amount;
    if (item_state_desc === '待提货') known.wait_pick_amount += amount;
    goods.set(variant_id, known);
  }
  return [...goods.values()];
}

// Steps

/** Limits a step to orders in these states. */
const from =
  (states: (keyof typeof STATES)[], step: (found: MallOrder, sent: Fields, world: World) => unknown) =>
  ({ body }: Incoming, world: World): void => {
    const found = orderIn(world, body.order_id ?? body.id);
    if (!states.some((state) => state === found.sale_order_state)) throw new Refusal('订单状态已改变，请刷新后重试');
    step(found, body, world);
  };

const become = (found: MallOrder, state: keyof typeof STATES): void => {
  Object.assign(found, stateFields(state, found.pick_type));
};

/** Whether the shop still has the goods of a line. */
export const isAwaited = ({ item_state_desc = '' }: ZorvaneSaleOrderDetail): boolean =>
  !['已提货', '已发货', '已退款'].includes(item_state_desc);
/** Returns the pieces of a line that weren't refunded. */
export const keptAmount = ({ amount, refund_amount }: ZorvaneSaleOrderDetail): number => amount - (refund_amount ?? 0);

/** Takes a line out of the shop's stock, for its buyer or a carrier. */
function handOver(world: World, order: MallOrder, line: ZorvaneSaleOrderDetail, state: string): void {
  order.handed_over_at = world.time();
  const held = shopVariant(world, order.pick_branch_id!, line.variant_id);
  if (isAwaited(line)) held.inventory_amount = Math.max(0, held.inventory_amount - keptAmount(line));
  line.item_state_desc = state;
}
function handOverAll(world: World, found: MallOrder, state: string): void {
  for (const line of found.sale_order_detail_dtos)
    if (!['退款中', '已退款'].includes(line.item_state_desc ?? '')) handOver(world, found, line, state);
}

const complete = (found: MallOrder, world: World): void => {
  become(found, 'COMPLETE');
  handOverAll(world, found, '已提货');
  if (found.delivery_logs.length) found.delivery_logs.push({ process: 'SUCCEED', start: world.time() });
  if (found.pick_type !== 'SELF_PICK') return;
  found.sale_order_state_desc = '已核销';
  found.process_literal_map.DeliveryState = '已自提';
};

const mark = (found: MallOrder, detailNums: number[] | undefined, state: string): void => {
  for (const line of found.sale_order_detail_dtos)
    if (!detailNums || detailNums.includes(line.detail_num)) line.distribution_detail_state = state;
};

/** Returns the money that the buyer has to pay, or gets back, for the weight. */
function differenceOf(world: World, { order_id, items }: Fields): number {
  const lines = orderIn(world, order_id).sale_order_detail_dtos;
  return sumOf(
    items.map(({ item_id, total_weight }: Fields) => {
      const { money, weight } = lines.find(({ detail_num }) => detail_num === item_id)!;
      return (money / weight!) * (total_weight - weight!);
    }),
  );
}
const WEIGHTS = ['branch_id', 'order_id', 'items'] as const;

/** Only the store that holds the order can settle it. */
const settle = takes(WEIGHTS, ({ body }, world) => {
  const found = orderIn(world, body.order_id);
  if (found.weight_diff_pay_state !== 'no_record') return { code: 1, msg: '订单已多退少补' };
  if (found.pick_branch_id !== body.branch_id) return { code: 1, msg: '订单不属于本店' };
  const money = differenceOf(world, body);
  for (const { item_id, total_weight } of body.items) {
    const line = found.sale_order_detail_dtos.find(({ detail_num }) => detail_num === item_id)!;
    line.weight_diff_money = differenceOf(world, { ...body, items: [{ item_id, total_weight }] });
    line.weight_diff = Math.round((total_weight - line.weight!) * 1000) / 1000;
    line.weight = total_weight;
  }
  if (money > 0) found.weight_diff_order_id = `WD${world.issue()}`;
  found.weight_diff_pay_state = money > 0 ? 'in_progress' : 'finished';
  return { code: 0 };
});

/** Ships lines as requested, even twice, like the mall. */
function shipParcel(found: MallOrder, { detail_nums, company_name, express_no }: Fields, world: World): void {
  found.parcels.push({ detail_nums, express_no });
  for (const line of found.sale_order_detail_dtos) {
    if (!detail_nums.includes(line.detail_num)) continue;
    line.param = { ...line.param, express_no, express_company: company_name, express_id: world.issue() };
    handOver(world, found, line, '已发货');
  }
  const rest = found.sale_order_detail_dtos.filter(({ item_state_desc }) => item_state_desc !== '已退款');
  if (rest.every(({ param }) => param?.express_id)) become(found, 'SHIPPED');
}

const EXPRESS: Record<string, string> = { 顺达快运: 'SD', 城际货运: 'CJ' };

export const mallOrders = area({
  prefix: '/zorvane-server-v2/quorix.zorvane.business.',
  payload: 'result',
  calls: {
    'GET systemsetting.read': (_, { kept }) => ({
      enable_face_to_face_pay: true,
      enable_promotion_start_remind: true,
      not_allow_change_pick_branch: false,
      order_no_masking: false,
      ...(kept.get('mall-settings') as object | undefined),
    }),
    'GET wecomsuit.read': (_, { kept }) => (kept.has('wecom-suit') ? kept.get('wecom-suit') : { id: 1 }),

    'POST saleorder.page': takes(QUERY, ({ body, account }, world) =>
      mallPage(ownOrders(account, world).filter(isAsked(body, world.time())), body, shown),
    ),
    'POST saleorder.number.page': totals,
    'GET saleorder.read': takes(['id', 'detail=true'], ({ query }, world) => shown(orderIn(world, query.id))),
    'POST saleorder.print': takes(['order_id', 'repeat'], ({ body }, world) => {
      const found = orderIn(world, body.order_id);
      if (found.isPrinted && !body.repeat) throw new Refusal('该订单已打印', ALREADY_PRINTED);
      found.isPrinted = true;
    }),
    'POST saleorder.pickupnotice.send': takes(['order_ids', 'type'], ({ body, account }, world) => {
      for (const id of body.order_ids)
        orderIn(world, id).delivery_notice_record_dto = {
          state: 'PROCESSING',
          notice_time: world.time(),
          operator: account.name,
        };
    }),

    'POST saleorder.verify': needs(
      '微商城订单-编辑',
      takes(['id'], ({ body }, world) => {
        const found = orderIn(world, body.id);
        const awaited = found.pick_type === 'SELF_PICK' ? 'PAID' : 'SHIPPED';
        if (found.sale_order_state !== awaited) throw new Refusal('订单状态已改变，请刷新后重试');
        complete(found, world);
      }),
      'mallRights',
    ),
    'POST saleorder.item.pickup': needs(
      '微商城订单-编辑',
      takes(
        ['order_id', 'detail_num'],
        from(['PAID'], (found, { detail_num }, world) => {
          const line = found.sale_order_detail_dtos.find((each) => each.detail_num === detail_num);
          if (line?.item_state_desc !== '待提货') throw new Refusal('商品已提货');
          handOver(world, found, line, '已提货');
          // What is left of a line that was refunded in part is still to be fetched.
          if (!found.sale_order_detail_dtos.some(isAwaited)) complete(found, world);
        }),
      ),
      'mallRights',
    ),
    'POST saleorder.transfer': takes(['id', 'branch_id'], ({ body }, world) => {
      const found = orderIn(world, body.id);
      const store = world.branches.find(({ branchUserCenterId }) => branchUserCenterId === body.branch_id);
      if (!store) throw new Refusal('门店不存在');
      if (found.pick_branch_id === body.branch_id) throw new Refusal('订单已在本店');
      Object.assign(found, { pick_branch_id: body.branch_id, pick_branch_name: store.branchName });
    }),
    'POST saleorder.arrive': needs(
      '微商城订单-编辑',
      takes(
        ['id'],
        from(['SHIPPED'], (found, _, world) => complete(found, world)),
      ),
      'mallRights',
    ),
    'POST saleorder.extend': needs(
      '微商城订单-编辑',
      takes(
        ['id', 'days'],
        from(['SHIPPED'], (found, { days }) => {
          found.extended += days;
        }),
      ),
      'mallRights',
    ),
    'POST saleorder.cancel': needs(
      '微商城订单-审核',
      takes(
        ['id'],
        from(['UNPAID'], (found) => become(found, 'CANCELLED')),
      ),
      'mallRights',
    ),

    'POST weightdiffpay.query': takes(WEIGHTS, ({ body }, world) => {
      const money = differenceOf(world, body);
      if (!money) return { code: 0 };
      return { code: DIFFERS, msg: `${money < 0 ? '待退' : '待补'}金额${Math.abs(money).toFixed(2)}元` };
    }),
    'POST weightdiffpay.pay': needs('微商城订单-编辑', settle, 'mallRights'),
    'POST weightdiffpay.cancel': takes(['order_id'], ({ body }, { mallOrders: all }) => {
      const found = all.find(({ weight_diff_order_id }) => weight_diff_order_id === body.order_id);
      if (!found) throw new Refusal('补款单不存在');
      Object.assign(found, { weight_diff_pay_state: 'no_record', weight_diff_order_id: undefined });
    }),

    'POST saleorder.distribution.start': takes(
      ['id', 'branch_id', 'details'],
      from(['WAIT_DISTRIBUTION'], (found, { details }) => {
        found.state = 'DistributionState.IN_PROCESS';
        mark(
          found,
          details.map(({ detail_num }: Fields) => detail_num),
          'SUCCESS',
        );
      }),
    ),
    'POST saleorder.distribution.cancel': takes(
      ['id', 'detail_num'],
      from(['WAIT_DISTRIBUTION'], (found, { detail_num }) => mark(found, [detail_num], 'UNDONE')),
    ),
    'POST saleorder.distribution.complete': takes(
      ['id'],
      from(['WAIT_DISTRIBUTION'], (found) => {
        mark(found, undefined, 'SUCCESS');
        become(found, 'PAID');
        if (found.pick_type === 'SELF_PICK') found.process_literal_map.DeliveryState = '未自提';
      }),
    ),

    'GET express.company.map': () => EXPRESS,
    'GET express.company.find': () => Object.keys(EXPRESS).map((name) => ({ label: name, value: name })),
    'POST express.package.add': needs(
      '微商城订单-编辑',
      takes(['order_id', 'detail_nums', 'company_name', 'express_no'], from(['PAID'], shipParcel)),
      'mallRights',
    ),
    'POST express.package.read': takes(
      ['id', 'express_no', 'company'],
      ({ body: { id, express_no, company } }, world) => {
        const name = Object.keys(EXPRESS).find((each) => EXPRESS[each] === company) ?? '快递';
        const ordered = new Date(orderIn(world, id).created_at).getTime();
        return { path_item_list: [{ action_time: ordered + 3_600_000, action_msg: `${name}已揽收包裹${express_no}` }] };
      },
    ),
    'GET saleorder.deliverychannel.find': takes(['order_id'], () => [
      { delivery_id: 'OWN', delivery_name: '门店自送', support: false },
      { delivery_id: 'RIDER', delivery_name: '同城骑手', support: true },
    ]),
    'POST delivery.precreate': takes(['delivery_id', 'order_id', 'weight'], () => 6.5),
    // Each call sends another rider.
    'POST delivery.create': needs(
      '微商城订单-编辑',
      takes(
        ['order_id', 'delivery_id', 'weight'],
        from(['PAID', 'SHIPPED'], (found, _, world) => {
          found.delivery_logs.push({ process: 'CALLING', start: world.time(), manual: true });
          become(found, 'SHIPPED');
          handOverAll(world, found, '已发货');
        }),
      ),
      'mallRights',
    ),
    'GET delivery.rider.position': takes(['order_id'], ({ query }, world) =>
      orderIn(world, query.order_id).delivery_logs.length
        ? { rider_name: '马师傅', rider_phone: '13400000000' }
        : undefined,
    ),
  },
});
