import dayjs from 'dayjs';
import type { ZorvaneSaleOrder, ZorvaneSaleOrderDetail } from '#/trade/mall/saleOrder/zorvaneOrderService';
import { cents } from '../amounts';
import { sinceMidnight, stamp } from '../clock';
import { goods, type SeedGoods } from './goods';
import { seeded } from './random';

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
  /** When a buyer or a carrier last got goods. Orders whose goods were all refunded don't have it. */
  handed_over_at?: string;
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
/** The store that has each order. */
const STORES = [
  [911, '人民路店'],
  [912, '湖滨店'],
  [911, '人民路店'],
  [921, '大学城店'],
] as const;
const SURNAMES = [...'周吴郑冯褚沈韩杨朱秦许何吕施孔曹严魏金'];
const GIVEN_NAMES = ['雨桐', '建国', '婷', '志远', '晓燕', '浩', '秀英', '子涵', '磊', '佳怡', '伟明', '丽华', '晨曦'];
const STREETS = ['湖滨路', '学士路', '人民路', '桂花苑', '大学城北路', '向阳街', '建设路', '梅园小区'];
/** Buyers with their phone numbers and addresses. Two lists whose lengths share no factor give each a name of its own. */
export const BUYERS = Array.from({ length: SURNAMES.length * GIVEN_NAMES.length }, (_, i) => {
  const [surname, givenName] = [SURNAMES[i % SURNAMES.length]!, GIVEN_NAMES[i % GIVEN_NAMES.length]!];
  const phone = `1350000${String(i * 11).padStart(4, '0')}`;
  return [surname + givenName, phone, `${STREETS[i % STREETS.length]}${1 + (i % 97)}号`] as const;
});
const WAYS = ['SELF_PICK', 'DELIVERY', 'EXPRESS'] as const;
/** The states of the first refunds, by the place of their order. */
const REFUNDS: Record<number, string | undefined> = {
  8: 'REFUNDING',
  17: 'REFUNDING',
  38: 'REJECTED',
  41: 'REFUNDED',
  44: 'REVERSED',
  47: 'ABNORMAL',
};
const USUAL = ['WAIT_DISTRIBUTION', 'PAID', 'SHIPPED', 'COMPLETE'] as const;
/** Orders of the last two days are in every state; those of the two months before are complete. */
const RECENT = 24;
const EARLIER = 790;

/** What neighbours buy together, by the type of their orders. */
export const GROUP_GOODS = {
  GROUPCHAIN: ['香梨', '嘎啦苹果', '黄元帅苹果'],
  GROUP_PURCHASE: ['草莓', '嘎啦苹果', '黄元帅苹果'],
};
/** They pay a fifth less. */
export const groupPrice = (price: number): number => Math.round(price * 8) / 10;

/** Returns the number of an order or a refund: the minute, and a place of its own. */
export const numberAt = (time: number, place: number): string =>
  `${stamp(time).replace(/\D/g, '').slice(2, 12)}${String(place % 100).padStart(2, '0')}`;

/** What the shops sell online. */
export const isSoldInShops = ({ itemNum, itemType }: SeedGoods): boolean => itemType === 1 && itemNum % 4 === 1;

/** So many orders are of today at any hour, as only the last of them has been fetched. */
const TODAY = 7;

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
  const today = dayjs(now).format('YYYY-MM-DD');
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
      line: { ...weighed, weight: 1.2, weight_diff: 0.2 },
    },
    {
      way: 'SELF_PICK',
      state: 'PAID',
      order: { type: 'GROUP_PURCHASE', process_literal_map: { DeliveryState: '未自提', GroupPurchaseState: '拼团中' } },
    },
    { way: 'SELF_PICK', state: 'PAID', order: { type: 'CYCLE_PURCHASE' }, line: { param: { cycle_date: today } } },
    { way: 'SELF_PICK', state: 'PAID', line: { self_pick_time: `${today} 08:00:00` } },
    { way: 'SELF_PICK', state: 'PAID', order: { pay_types: '积分支付' }, line: { point: 300 } },
    { way: 'DELIVERY', state: 'PAID', order: { auto_call: true } },
    { way: 'EXPRESS', state: 'UNPAID' },
    { way: 'EXPRESS', state: 'PAID', line: { amount: 3 } },
  ];
};

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
/** Buyers order from six in the morning until ten in the evening. */
const [OPENS, CLOSES] = [6 * HOUR, 22 * HOUR];

/** Moves the moments of a day into its daytime, in the same order. Before seven in the morning those of today stay. */
function inDaytime(moment: number, now: number): number {
  const day = dayjs(moment).startOf('day').valueOf();
  const passed = Math.min(now - day, 24 * HOUR);
  const end = Math.min(passed, CLOSES);
  return end > OPENS + HOUR ? day + OPENS + ((moment - day) / passed) * (end - OPENS) : moment;
}

/** The orders of two months, the newest first: lately each state with each way of delivery, and the special ones. */
export function mallOrdersBefore(now: number): MallOrder[] {
  const random = seeded(33);
  const sold = goods.filter(isSoldInShops);
  const weighed = sold.filter(({ itemWeightFlag }) => itemWeightFlag);
  const usual = (i: number): Special => {
    const way = WAYS[i % 3]!;
    const state = i < RECENT ? USUAL[Math.floor(i / 3) % 4]! : 'COMPLETE';
    return {
      way,
      // Nothing is sent to buyers who fetch their goods.
      state: way === 'SELF_PICK' && state === 'SHIPPED' ? 'COMPLETE' : state,
      order: i % 7 === 6 ? { type: 'GROUPCHAIN' } : i % 7 === 3 ? { type: 'GROUP_PURCHASE' } : {},
    };
  };
  const all = Array.from({ length: RECENT + EARLIER }, (_, i) => usual(i));
  all.splice(RECENT, 0, ...specials(now));
  const passed = sinceMidnight(now);
  let created = now;
  return all.map(({ way, state, order, line: first }, i) => {
    const pause = random.between(70, 160) * MINUTE;
    created -= i < TODAY ? Math.min(pause, passed / (TODAY + 1)) : pause;
    const ordered = inDaytime(created, now);
    const after = (time: number) => stamp(ordered + time);
    const isOver = state === 'COMPLETE';
    const isSent = isOver || state === 'SHIPPED';
    const isSoon = isOver || way === 'DELIVERY';
    const tomorrow = after(24 * HOUR).slice(0, 'YYYY-MM-DD'.length);
    const names: string[] | undefined = GROUP_GOODS[order?.type as keyof typeof GROUP_GOODS];
    const offered = names
      ? sold.filter(({ itemName }) => names.some((name) => itemName.startsWith(name)))
      : first?.weight_diff_flag
        ? weighed
        : sold;
    const picked = new Set(Array.from({ length: random.between(1, 4) }, () => random.pick(offered)));
    // Groups form for one product.
    const items = [...picked].slice(0, order?.type === 'GROUP_PURCHASE' ? 1 : undefined);
    const details = items.map((item, place): ZorvaneSaleOrderDetail => {
      const own = place ? undefined : first;
      const price = item.itemRegularPrice!;
      const amount = own?.amount || random.between(1, 3);
      return {
        detail_num: place + 1,
        product_id: item.itemNum,
        variant_id: item.itemNum * 10,
        product_name: item.itemName,
        variant: item.itemSpec,
        barcode: item.itemBarcode,
        image: { id: item.itemNum, url: item.posImageDTOS?.[0]?.posImageUrl },
        price,
        raw_money: cents(amount * price),
        money: cents(amount * (names ? groupPrice(price) : price)),
        amount,
        refund_amount: 0,
        refund_money: 0,
        weight: amount,
        weight_diff: null,
        item_state_desc: LINE_STATE[state] ?? '待提货',
        distribution_detail_state: state === 'WAIT_DISTRIBUTION' ? 'UNDONE' : 'SUCCESS',
        ...own,
        ...(own?.weight_diff && { weight_diff_money: cents(own.weight_diff * price) }),
        param: {
          store_location: item.itemStorePlace,
          ...(way === 'EXPRESS' &&
            isSent && { express_no: `SD${1000 + i}`, express_company: '顺达快运', express_id: 5000 + i }),
          ...own?.param,
        },
      };
    });
    const answer = REFUNDS[i] ?? (i > RECENT * 2 && i % 25 === 0 ? 'REFUNDED' : undefined);
    const asked = answer ? details[0]! : undefined;
    if (asked && ['REFUNDING', 'ABNORMAL'].includes(answer!)) asked.item_state_desc = '退款中';
    if (asked && answer === 'REFUNDED')
      Object.assign(asked, { item_state_desc: '已退款', refund_amount: asked.amount, refund_money: asked.money });
    const [pick_branch_id, branch_name] = STORES[(i + Math.floor(i / 12)) % STORES.length]!;
    const [pick_name, pick_phone, address] = BUYERS[random.between(0, BUYERS.length - 1)]!;
    const number = numberAt(ordered, i);
    return {
      id: `WE${number}`,
      type: 'ORDINARY',
      pick_type: way,
      ...stateFields(state, way),
      process_literal_map:
        way === 'SELF_PICK' && state !== 'WAIT_DISTRIBUTION' ? { DeliveryState: isOver ? '已自提' : '未自提' } : {},
      ...{ pick_branch_id, pick_branch_name: branch_name, branch_name },
      ...{ pick_name, pick_phone, member_name: pick_name, member_phone: pick_phone },
      pick_address: way === 'SELF_PICK' ? '' : address,
      pick_longitude: 120.16,
      pick_latitude: 30.25,
      buyer_pay_money: sumOf(details.map(({ money }) => money)),
      memo: i % 5 === 1 ? '请帮忙挑新鲜的' : '',
      promise_start: isSoon ? after(HOUR) : `${tomorrow} 08:00:00`,
      promise_end: isSoon ? after(2 * HOUR) : `${tomorrow} 21:00:00`,
      created_at: after(0),
      print_id: i + 1,
      auto_call: false,
      weight_diff_flag: false,
      pay_types: '微信支付',
      delivery_logs:
        way === 'DELIVERY' && isSent
          ? [
              { process: 'CALLED', start: after(20 * MINUTE), manual: true },
              ...(isOver ? [{ process: 'SUCCEED', start: after(90 * MINUTE) }] : []),
            ]
          : [],
      sale_order_detail_dtos: details,
      refunds: asked
        ? [
            {
              refund_id: `RW${number}`,
              refund_state: answer!,
              refund_type: i % 2 ? 'ONLY_REFUND' : 'REFUND_AND_RETURN',
              reason: '不想要了',
              start_at: after(2 * HOUR),
              lines: [{ detail_num: asked.detail_num, amount: asked.amount, money: asked.money }],
            },
          ]
        : [],
      parcels: [],
      ...(isSent && { handed_over_at: stamp(Math.min(ordered + 90 * MINUTE, now)) }),
      extended: 0,
      ...order,
    };
  });
}
