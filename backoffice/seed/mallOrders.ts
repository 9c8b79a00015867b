import dayjs from 'dayjs';
import type { ZorvaneSaleOrder, ZorvaneSaleOrderDetail } from '#/trade/mall/saleOrder/zorvaneOrderService';
import { cents } from '../amounts';
import { goods } from './goods';
import { seeded } from './random';

const STAMP = 'YYYY-MM-DD HH:mm:ss';

export interface StoredRefund {
  refund_id: string;
  refund_state: string;
  refund_type?: string;
  reason: string;
  start_at: string;
  lines: { detail_num: number; amount: number; money: number }[];
}
export interface MallOrder extends Omit<ZorvaneSaleOrder, 'sale_order_refunds'> {
  created_at: string;
  buyer_pay_money: number;
  process_literal_map: NonNullable<ZorvaneSaleOrder['process_literal_map']>;
  delivery_logs: NonNullable<ZorvaneSaleOrder['delivery_logs']>;
  sale_order_detail_dtos: ZorvaneSaleOrderDetail[];
  refunds: StoredRefund[];
  /** All parcels that the app has sent, including repeated ones. */
  parcels: { detail_nums: number[]; express_no?: string }[];
  /** Days that were added to the time for complaints. */
  extended: number;
  isPrinted?: boolean;
}

/** The states that an order goes through, by its tab of the list. */
export const STATES = {
  UNPAID: { display_state: 'UNPAID', sale_order_state: 'UNPAID', sale_order_state_desc: '待支付' },
  WAIT_DISTRIBUTION: {
    display_state: 'WAIT_DISTRIBUTION',
    sale_order_state: 'WAIT_DISTRIBUTION',
    sale_order_state_desc: '待配货',
    state: 'DistributionState.UNDONE',
  },
  PAID: { display_state: 'PAID', sale_order_state: 'PAID', sale_order_state_desc: '待核销', state: 'PickState.UNDONE' },
  SHIPPED: { display_state: 'SHIPPED', sale_order_state: 'SHIPPED', sale_order_state_desc: '已发货' },
  COMPLETE: { display_state: 'COMPLETE', sale_order_state: 'COMPLETE', sale_order_state_desc: '已完成' },
  CANCELLED: { display_state: 'CANCELLED', sale_order_state: 'CANCELLED', sale_order_state_desc: '已取消' },
} as const;
type State = keyof typeof STATES;

/** Returns the fields of an order's state. The store still has to send what buyers don't fetch. */
export const stateFields = (state: State, way: ZorvaneSaleOrder['pick_type']) => ({
  ...STATES[state],
  ...(state === 'PAID' && way !== 'SELF_PICK' && { sale_order_state_desc: '待发货' }),
});

export const LINE_STATE: Partial<Record<string, string>> = { SHIPPED: '已发货', COMPLETE: '已提货' };
const STORES = [
  { pick_branch_id: 911, pick_branch_name: '人民路店', branch_name: '人民路店' },
  { pick_branch_id: 912, pick_branch_name: '湖滨店', branch_name: '湖滨店' },
];
const WAYS = ['SELF_PICK', 'DELIVERY', 'EXPRESS'] as const;
/** The refunds that don't wait for an answer, by the place of their order. */
const ANSWERS: Record<number, string> = { 26: 'REJECTED', 35: 'REFUNDED', 44: 'REVERSED' };
const USUAL = ['WAIT_DISTRIBUTION', 'PAID', 'SHIPPED', 'COMPLETE'] as const;

export const sumOf = (figures: readonly (number | undefined)[]): number =>
  cents(figures.reduce<number>((sum, figure) => sum + (figure ?? 0), 0));

interface Special {
  way: ZorvaneSaleOrder['pick_type'];
  state: State;
  order?: Partial<MallOrder>;
  line?: Partial<ZorvaneSaleOrderDetail>;
}

/** Special orders, one for each kind with its own rules. */
const specials = (now: number): Special[] => {
  const day = (days: number) => dayjs(now).add(days, 'day').format('YYYY-MM-DD');
  const byWeight = { weight_diff_flag: true, weight_diff_pay_state: 'no_record' };
  const weighed = { weight_diff_flag: true, weight: 1, amount: 1 };
  return [
    { way: 'SELF_PICK', state: 'PAID', order: byWeight, line: weighed },
    { way: 'SELF_PICK', state: 'PAID', order: byWeight, line: weighed },
    { way: 'DELIVERY', state: 'PAID', order: byWeight, line: weighed },
    {
      way: 'SELF_PICK',
      state: 'PAID',
      order: { ...byWeight, weight_diff_pay_state: 'in_progress', weight_diff_order_id: 'WD1' },
      line: { ...weighed, weight: 1.2, weight_diff: 0.2, weight_diff_money: 3.2 },
    },
    {
      way: 'SELF_PICK',
      state: 'PAID',
      order: { type: 'GROUP_PURCHASE', process_literal_map: { DeliveryState: '未自提', GroupPurchaseState: '拼团中' } },
    },
    { way: 'SELF_PICK', state: 'PAID', order: { type: 'CYCLE_PURCHASE' }, line: { param: { cycle_date: day(0) } } },
    { way: 'SELF_PICK', state: 'PAID', line: { self_pick_time: `${day(0)} 08:00:00` } },
    { way: 'SELF_PICK', state: 'PAID', order: { pay_types: '积分支付' }, line: { point: 300 } },
    { way: 'DELIVERY', state: 'PAID', order: { auto_call: true } },
    { way: 'EXPRESS', state: 'UNPAID' },
    { way: 'EXPRESS', state: 'PAID', line: { amount: 3 } },
  ];
};

/** Orders of the last days: each state with each way of delivery, and the special ones. */
export function mallOrdersBefore(now: number): MallOrder[] {
  const random = seeded(33);
  const usual = Array.from({ length: 36 }, (_, i): Special => {
    const isGroup = i % 7 === 6;
    const way = WAYS[i % 3]!;
    const state = USUAL[Math.floor(i / 3) % 4]!;
    return {
      way,
      // Nothing is sent to buyers who fetch their goods.
      state: way === 'SELF_PICK' && state === 'SHIPPED' ? 'COMPLETE' : state,
      order: isGroup ? { type: 'GROUPCHAIN' } : {},
    };
  });
  return [...usual, ...specials(now)].map(({ way, state, order, line: first }, i) => {
    const created = dayjs(now).subtract(i * 3 + 1, 'hour');
    const details = Array.from({ length: random.between(1, 4) }, (__, place): ZorvaneSaleOrderDetail => {
      const item = random.pick(goods);
      const amount = (!place && first?.amount) || random.between(1, 3);
      const money = cents(amount * item.itemRegularPrice!);
      return {
        detail_num: place + 1,
        product_id: item.itemNum,
        variant_id: item.itemNum,
        product_name: item.itemName,
        variant: item.itemSpec,
        barcode: item.itemBarcode,
        image: { id: item.itemNum, url: item.posImageDTOS?.[0]?.posImageUrl },
        price: item.itemRegularPrice!,
        raw_money: money,
        money,
        amount,
        refund_amount: 0,
        refund_money: 0,
        weight: amount,
        weight_diff: null,
        item_state_desc: LINE_STATE[state] ?? '待提货',
        distribution_detail_state: state === 'WAIT_DISTRIBUTION' ? 'UNDONE' : 'SUCCESS',
        ...(!place && first),
        param: {
          store_location: item.itemStorePlace,
          ...(way === 'EXPRESS' &&
            ['SHIPPED', 'COMPLETE'].includes(state) && {
              express_no: `SD${1000 + i}`,
              express_company: '顺达快运',
              express_id: 5000 + i,
            }),
          ...(!place && first?.param),
        },
      };
    });
    const asked = i % 9 === 8 ? details[0] : undefined;
    const answer = ANSWERS[i] ?? 'REFUNDING';
    if (asked && answer === 'REFUNDING') asked.item_state_desc = '退款中';
    if (asked && answer === 'REFUNDED')
      Object.assign(asked, { item_state_desc: '已退款', refund_amount: asked.amount, refund_money: asked.money });
    return {
      id: `WE${created.format('YYMMDDHHmm')}${String(i).padStart(2, '0')}`,
      type: 'ORDINARY',
      pick_type: way,
      ...stateFields(state, way),
      process_literal_map: way === 'SELF_PICK' ? { DeliveryState: state === 'COMPLETE' ? '已自提' : '未自提' } : {},
      ...STORES[i % 2],
      pick_name: '周女士',
      pick_phone: '13500000000',
      pick_address: way === 'SELF_PICK' ? '' : '湖滨路88号',
      pick_longitude: 120.16,
      pick_latitude: 30.25,
      member_name: '周女士',
      member_phone: '13500000000',
      buyer_pay_money: sumOf(details.map(({ money }) => money)),
      memo: i % 5 === 1 ? '请帮忙挑新鲜的' : '',
      promise_start: created.add(1, 'hour').format(STAMP),
      promise_end: created.add(2, 'hour').format(STAMP),
      created_at: created.format(STAMP),
      print_id: i + 1,
      auto_call: false,
      weight_diff_flag: false,
      pay_types: '微信支付',
      delivery_logs:
        way === 'DELIVERY' && ['SHIPPED', 'COMPLETE'].includes(state)
          ? [
              { process: 'CALLED', start: created.format(STAMP), manual: true },
              ...(state === 'COMPLETE' ? [{ process: 'SUCCEED', start: created.add(90, 'minute').format(STAMP) }] : []),
            ]
          : [],
      sale_order_detail_dtos: details,
      refunds: asked
        ? [
            {
              refund_id: `RW${created.format('YYMMDDHHmm')}${i}`,
              refund_state: answer,
              refund_type: i % 2 ? 'ONLY_REFUND' : 'REFUND_AND_RETURN',
              reason: '不想要了',
              start_at: created.add(30, 'minute').format(STAMP),
              lines: [{ detail_num: asked.detail_num, amount: asked.amount, money: asked.money }],
            },
          ]
        : [],
      parcels: [],
      extended: 0,
      ...order,
    };
  });
}
