import { cents } from '../../amounts';
import { area, checkRight, needs, takes } from '../../area';
import { picture } from '../../seed/pictures';
import type { World } from '../../world';
import { accountRecharges } from './accountRecharges';

const SEARCH = 'id state pay_type business_type start_at end_at settlement_type abc_recharge'.split(' ');

/** A recharge of the current account is paid in the same way. */
const PAYING = ['付款单管理', '往来对账'];

const find = takes(SEARCH, ({ query, account }, world) => {
  checkRight(account, query.abc_recharge ? '账户充值' : PAYING, 'fundRights');
  const states = query.state ? query.state.split(',') : [];
  const settlements = query.settlement_type ? query.settlement_type.split(',') : [];
  const orders = query.abc_recharge ? accountRecharges(world) : world.payments.orders;
  return orders.filter(
    (order) =>
      (!account.clientFid || order.quick_order_type === '批发订单') &&
      (!query.id || order.id === query.id) &&
      (!states.length || states.includes(order.state!)) &&
      (!query.pay_type || order.pay_type === query.pay_type) &&
      (!query.business_type || order.business_type === query.business_type) &&
      (!settlements.length || settlements.includes(order.settlement_type!)) &&
      (order.date ?? '') >= (query.start_at ?? '') &&
      (order.date ?? '') <= (query.end_at ?? '9'),
  );
});

/** The payment order that a requisition or a client's order waits for, else a new one for what is still due, else the last. */
function ofDocument(ref_bill_no: string, { payments, documents }: World) {
  const waiting = payments.waitingFor(ref_bill_no);
  if (waiting) return waiting;
  const isClients = ref_bill_no.startsWith('WB');
  const { orderTotalMoney, clientName } = documents(isClients ? 'wholesale' : 'request').read(ref_bill_no);
  const due = cents(orderTotalMoney - payments.paidFor(ref_bill_no));
  const last = payments.orders.find((order) => order.ref_bill_no === ref_bill_no);
  if (last && due <= 0) return last;
  return payments.raise({
    ref_bill_no,
    quick_order_type: isClients ? '批发订单' : '要货单',
    ...(isClients && { dst_unit_name: clientName }),
    total_amount: due,
    confirmed_total_amount: due,
  });
}

const balance = takes(['business_types', 'dst_unit_id', 'src_group_id'], ({ body }, { payments }) => {
  const asked = (body.business_types as string[]).flatMap((type) => payments.balances[type] ?? []);
  const total = (field: 'amount' | 'frozen_amount') => cents(asked.reduce((sum, each) => sum + each[field], 0));
  return { amount: total('amount'), frozen_amount: total('frozen_amount'), third_party_balance: 5200 };
});

const CARD = ['certificate_name', 'bank_card_no', 'bank_name'] as const;
const PAYMENT = ['amount', 'balance', 'frozen', 'pay_type', { extra: CARD }] as const;
const payOrAppeal = takes(['id', 'cash', 'transfer', 'no_redo', 'version', ...PAYMENT], ({ body }, { payments }) =>
  body.transfer ? payments.pay(body) : payments.appeal(body),
);

const PAY_TYPES = ['ALI', 'WX', 'TRANSFER', 'BALANCE', 'RECHARGE_BRANCH', 'RECHARGE'];

const orders = area({
  prefix: '/fund-server/quorix.fund.',
  payload: 'result',
  calls: {
    'GET receiptordernotchecked.find': find,
    'GET receiptordernotchecked.read': takes(['redBillNo'], ({ query }, world) => ofDocument(query.redBillNo!, world)),
    'POST receiptorderbalance.read': balance,
    'GET account.readtrelixaccount': takes(['id'], () => ({ big_transfer_available_amount: 5200 })),
    'GET paytype.find': takes(['order_type', 'account_id'], () => PAY_TYPES),
    'POST receiptorder.payorappeal': needs(PAYING, payOrAppeal, 'fundRights'),
    'POST receiptorder.prepay': takes(['order_id', 'cash'], ({ body }, world) =>
      world.payments.prepay(body.order_id, body.cash),
    ),
    'POST receiptorder.lastpay': takes(['order_id'], ({ body }, world) => world.payments.lastPay(body.order_id)),
    'POST trelix.smsconfirm': takes(['order_id', 'order_type', 'sms_code'], ({ body }, world) =>
      world.payments.confirm(body.order_id, body.sms_code),
    ),
    'POST trelix.sendsms': takes(['order_id', 'order_type'], () => null),
    'POST fundpaylog.updatefail': takes(['order_id'], ({ body }, world) => world.payments.fail(body.order_id)),
    'POST receiptorder.reject': takes(['id'], ({ body }, world) => world.payments.void(body.id)),
    'GET businesstypeinfo.findall': () => [],
    'GET fundappruleconfig.find': () => ({
      enable_tamblo_pay: true,
      enable_tamblo_pay_recharge: true,
      tamblo_pay_recharge_rate: 0.6,
    }),
    'GET ossobject.find': takes(['ref_id', 'ref_type'], ({ query }, { payments: { orders } }) =>
      query.ref_id === orders[0]?.id ? [{ id: 1, url: picture('据', '0301') }] : [],
    ),
  },
});

/** Numbers of reservations begin with "YD". */
const requisitionTypes = area({
  prefix: '/vireon-center/v2/chain/requestOrder/',
  payload: 'content',
  calls: {
    'POST findType': takes(['orderFids'], ({ body }) =>
      body.orderFids.map((orderFid: string) => ({ orderFid, orderType: orderFid.startsWith('YD') ? 2 : 1 })),
    ),
  },
});

/** Payment orders, and the money that pays them. */
export const payments = [orders, requisitionTypes];
