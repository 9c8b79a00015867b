import type { FundReceiptOrder } from '#/services/fund/fundPaymentService';
import { DAY, stamp } from '../clock';

/** What payers hold with head office, by business type. */
export const balances: Record<string, { amount: number; frozen_amount: number }> = {
  商品: { amount: 860.5, frozen_amount: 60 },
  储值卡: { amount: 1200, frozen_amount: 0 },
  费用: { amount: -320, frozen_amount: 0 },
  业务费用: { amount: 0, frozen_amount: 0 },
};

export const payer = {
  dst_unit_id: 501,
  dst_unit_name: '人民路店',
  dst_group_name: '人民路店资金组织',
  dst_account_id: 'F00000000011',
  dst_account_name: '人民路店汇付账户',
  src_group_id: 301,
  src_group_name: '鲜果汇资金组织',
  src_account_name: '鲜果汇总部收款户',
  settlement_type: '微信',
};

type Seed = Partial<FundReceiptOrder> & { hoursAgo: number };

const seeds: Seed[] = [
  { hoursAgo: 1, total_amount: 2468.3, business_type: '商品', description: '周末备货' },
  { hoursAgo: 2, total_amount: 320, business_type: '商品' },
  { hoursAgo: 3, total_amount: 1500, business_type: '储值卡', ...recharge(1500) },
  { hoursAgo: 5, total_amount: 980, business_type: '费用', amount_lock: true, description: '十二月物业费' },
  { hoursAgo: 26, total_amount: 615.4, business_type: '商品', pay_type: 'CONFIRMED', state: 'CONFIRMED' },
  { hoursAgo: 28, total_amount: 1780.25, business_type: '商品', pay_type: 'ALL_PAY', state: 'AUDITED' },
  { hoursAgo: 30, total_amount: 96, business_type: '业务费用', pay_type: 'REJECT', state: 'CANCELED' },
  { hoursAgo: 50, total_amount: 2210, business_type: '商品', pay_type: 'ALL_PAY', state: 'VERIFIED' },
];

/** A recharge that another phone pays by scanning a code. */
function recharge(amount: number): Partial<FundReceiptOrder> {
  return { is_recharge: true, recharge_pay_type: 'ONLINE_PAY', recharge_fee: amount * 0.006, amount_lock: true };
}

/** Payment orders of the last days: unpaid ones for every way to pay, and some that are done with. */
export const paymentsBefore = (now: number): FundReceiptOrder[] =>
  seeds.map(({ hoursAgo, ...order }, i) => {
    const made = now - (hoursAgo * DAY) / 24;
    const isOpen = !order.pay_type;
    return {
      id: `FK${100001 + i}`,
      state: 'CREATED',
      pay_type: 'NO_PAY',
      original_total_amount: isOpen ? null : order.total_amount,
      create_at: stamp(made),
      date: stamp(made).slice(0, 10),
      ...(isOpen ? { deadline: stamp(made + DAY) } : { audit_at: stamp(made + 600_000) }),
      ...payer,
      ...order,
    };
  });
