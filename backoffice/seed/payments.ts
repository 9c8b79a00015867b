import type { FundReceiptOrder } from '#/services/fund/fundPaymentService';
import { DAY, stamp } from '../clock';

/** The balances of a payer with head office, by business type. */
export type Balances = Record<string, { amount: number; frozen_amount: number }>;

const balances = (goods: number, cards = 0, fees = 0, frozen_amount = 0): Balances => ({
  商品: { amount: goods, frozen_amount },
  储值卡: { amount: cards, frozen_amount: 0 },
  费用: { amount: fees, frozen_amount: 0 },
  业务费用: { amount: 0, frozen_amount: 0 },
});

/** The fund account that receives payments to head office. */
export const COLLECTING = 'F00000000002';

/** The payer and the receiver, with the fields of payment orders. */
const parties = (dst_unit_name: string, dst_unit_id: number, dst_account_id: string) => ({
  dst_unit_id,
  dst_unit_name,
  dst_group_name: `${dst_unit_name}资金组织`,
  dst_account_id,
  dst_account_name: `${dst_unit_name}汇付账户`,
  src_group_id: 301,
  src_group_name: '鲜果汇资金组织',
  src_account_name: '鲜果汇总部收款户',
  settlement_type: '微信',
});

/** A shop or client that settles with head office. */
export interface Payer {
  /** The shop, or the client. */
  branchNum?: number;
  clientFid?: string;
  parties: ReturnType<typeof parties>;
  balances: Balances;
}

export const payers: [Payer, ...Payer[]] = [
  {
    branchNum: 11,
    parties: parties('人民路店', 501, 'F00000000011'),
    balances: balances(860.5, 1200, -320, 60),
  },
  { branchNum: 12, parties: parties('湖滨店', 502, 'F00000000012'), balances: balances(430.2, 650) },
  { branchNum: 21, parties: parties('大学城店', 503, 'F00000000013'), balances: balances(1520, 380) },
  {
    clientFid: 'C001',
    parties: parties('李记餐饮', 601, 'F00000000014'),
    balances: balances(900, 0, 0, 60),
  },
  { clientFid: 'C003', parties: parties('向阳小学食堂', 602, 'F00000000015'), balances: balances(0) },
  { clientFid: 'C004', parties: parties('小张水果摊', 603, 'F00000000016'), balances: balances(0) },
  { clientFid: 'C002', parties: parties('李记餐饮湖滨分店', 604, 'F00000000017'), balances: balances(350) },
];

type Seed = Partial<FundReceiptOrder> & { hoursAgo: number };

const seeds: Seed[] = [
  { hoursAgo: 1, total_amount: 2468.3, business_type: '商品', description: '周末备货' },
  { hoursAgo: 2, total_amount: 320, business_type: '商品' },
  { hoursAgo: 3, total_amount: 1500, business_type: '储值卡', ...recharge(1500) },
  { hoursAgo: 5, total_amount: 980, business_type: '费用', amount_lock: true, description: '本月物业费' },
  // The balance covers it.
  {
    hoursAgo: 26,
    total_amount: 0,
    original_total_amount: 60,
    business_type: '商品',
    pay_type: 'CONFIRMED',
    state: 'CONFIRMED',
  },
  { hoursAgo: 28, total_amount: 1780.25, business_type: '商品', pay_type: 'ALL_PAY', state: 'AUDITED' },
  { hoursAgo: 30, total_amount: 96, business_type: '业务费用', pay_type: 'REJECT', state: 'CANCELED' },
  { hoursAgo: 50, total_amount: 2210, business_type: '商品', pay_type: 'ALL_PAY', state: 'VERIFIED' },
];

/** A recharge that another phone pays by scanning a code. */
function recharge(amount: number): Partial<FundReceiptOrder> {
  return { is_recharge: true, recharge_pay_type: 'ONLINE_PAY', recharge_fee: amount * 0.006 };
}

/** The first shop's payment orders of the last days: unpaid ones for every way to pay, and finished ones. */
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
      ...payers[0].parties,
      ...order,
    };
  });
