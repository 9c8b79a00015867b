import dayjs from 'dayjs';
import { goods } from './goods';
import { seeded } from './random';

const STAMP = 'YYYY-MM-DD HH:mm:ss';

/** Ways to get an order, each with the states that it goes through on the order page. */
const STATES = [
  { display_state: 'WAIT_DISTRIBUTION', sale_order_state: 'WAIT_DISTRIBUTION', sale_order_state_desc: '待配货' },
  { display_state: 'PAID', sale_order_state: 'PAID', sale_order_state_desc: '待核销' },
  { display_state: 'SHIPPED', sale_order_state: 'SHIPPED', sale_order_state_desc: '已发货' },
  { display_state: 'COMPLETE', sale_order_state: 'COMPLETE', sale_order_state_desc: '已完成' },
];
const PICK_TYPES = ['SELF_PICK', 'DELIVERY', 'EXPRESS'];

/** Orders of the last days in every state, for each way to get them. */
export function mallOrdersBefore(now: number) {
  const random = seeded(33);
  return Array.from({ length: 36 }, (_, i) => {
    const pick_type = PICK_TYPES[i % 3]!;
    const state = STATES[Math.floor(i / 3) % 4]!;
    const details = Array.from({ length: random.between(1, 4) }, (__, line) => {
      const item = random.pick(goods);
      const amount = random.between(1, 3);
      const money = Math.round(amount * item.itemRegularPrice! * 100) / 100;
      return {
        detail_num: line + 1,
        product_id: item.itemNum,
        variant_id: item.itemNum,
        product_name: item.itemName,
        variant: item.itemSpec,
        barcode: item.itemBarcode,
        image: { id: item.itemNum, url: item.posImageDTOS?.[0]?.posImageUrl },
        price: item.itemRegularPrice,
        raw_money: money,
        money,
        amount,
        item_state_desc: state.display_state === 'COMPLETE' ? '已提货' : '待提货',
        distribution_detail_state: state.display_state === 'WAIT_DISTRIBUTION' ? 'UNDONE' : 'SUCCESS',
        param: { express_no: '', store_location: item.itemStorePlace } as Record<string, string | undefined>,
      };
    });
    const created = dayjs(now).subtract(i * 3 + 1, 'hour');
    return {
      id: `WE${created.format('YYMMDDHHmm')}${String(i).padStart(2, '0')}`,
      type: i % 7 === 6 ? 'GROUPCHAIN' : 'ORDINARY',
      pick_type,
      ...state,
      process_literal_map: { DeliveryState: state.display_state === 'COMPLETE' ? '已自提' : '未自提' },
      pick_branch_id: 911 + (i % 2),
      pick_branch_name: ['人民路店', '湖滨店'][i % 2],
      branch_name: ['人民路店', '湖滨店'][i % 2],
      pick_name: '周女士',
      pick_phone: '13500000000',
      pick_address: pick_type === 'SELF_PICK' ? '' : '湖滨路88号',
      member_name: '周女士',
      member_phone: '13500000000',
      buyer_pay_money: Math.round(details.reduce((sum, { money }) => sum + money, 0) * 100) / 100,
      memo: '',
      promise_start: created.add(1, 'hour').format(STAMP),
      promise_end: created.add(2, 'hour').format(STAMP),
      created_at: created.format(STAMP),
      print_id: i + 1,
      pay_types: '微信支付',
      printed: false,
      sale_order_refunds: i % 9 === 8 ? [{ refund_id: `RW${i}`, refund_state: 'REFUNDING' }] : [],
      sale_order_detail_dtos: details,
    };
  });
}
export type MallOrder = ReturnType<typeof mallOrdersBefore>[number];

/** Group-chain promotions: one to come, one under way, one over. */
export const promotionsBefore = (now: number) =>
  [
    ['周末水果团', 'NOT_YET', 2],
    ['产地苹果接龙', 'IN_TIME', -1],
    ['开学零食团', 'EXPIRED', -20],
  ].map(([name, effective_state, days], i) => ({
    id: i + 1,
    name: String(name),
    effective_state: String(effective_state),
    start_time: dayjs(now).add(Number(days), 'day').format(STAMP),
    end_time: dayjs(now)
      .add(Number(days) + 5, 'day')
      .format(STAMP),
    branches: [{ id: 911, name: '人民路店' }],
    member_discount_params: [{ member_level: 1, discount: 0.95 }],
    point_max_ratio: 0.3,
    products: goods.slice(i * 4, i * 4 + 4).map(({ itemNum, itemName, itemSpec, itemRegularPrice }) => ({
      product_id: itemNum,
      product_name: itemName,
      variant: itemSpec,
      price: itemRegularPrice,
    })),
  }));
export type MallPromotion = ReturnType<typeof promotionsBefore>[number];
