import { area, type Handler, Refusal } from '../area';
import { picture } from '../seed/pictures';
import type { World } from '../world';

const find: Handler = ({ query }, { payments }) => {
  const states = query.state ? query.state.split(',') : [];
  const settlements = query.settlement_type ? query.settlement_type.split(',') : [];
  return payments.orders.filter(
    (order) =>
      (!query.id || order.id === query.id) &&
      (!states.length || states.includes(order.state!)) &&
      (!query.pay_type || order.pay_type === query.pay_type) &&
      (!query.business_type || order.business_type === query.business_type) &&
      (!settlements.length || settlements.includes(order.settlement_type!)) &&
      order.date! >= (query.start_at ?? '') &&
      order.date! <= (query.end_at ?? '9'),
  );
};

/** The payment order of a requisition; one that has none yet gets it now. */
function ofDocument(ref_bill_no: string, { payments, documents }: World) {
  const known = payments.orders.find((order) => order.ref_bill_no === ref_bill_no);
  if (known) return known;
  const { orderTotalMoney } = documents('request').read(ref_bill_no);
  return payments.raise({
    ref_bill_no,
    quick_order_type: '要货单',
    total_amount: orderTotalMoney,
    confirmed_total_amount: orderTotalMoney,
  });
}

const balance: Handler = ({ body }, { payments }) => {
  const asked = (body.business_types as string[]).flatMap((type) => payments.balances[type] ?? []);
  const total = (field: 'amount' | 'frozen_amount') =>
    Math.round(asked.reduce((sum, each) => sum + each[field], 0) * 100) / 100;
  return { amount: total('amount'), frozen_amount: total('frozen_amount'), third_party_balance: 5200 };
};

const PAY_FIELDS = 'id cash amount balance frozen transfer pay_type extra no_redo version'.split(' ');

const payOrAppeal: Handler = ({ body }, { payments }) => {
  const unknown = Object.keys(body).find((field) => !PAY_FIELDS.includes(field));
  if (unknown) throw new Refusal(`未知字段${unknown}`);
  return body.transfer ? payments.pay(body) : payments.appeal(body);
};

/** Payment orders, and the money that pays them. */
export const payments = area({
  prefix: '/fund-server/quorix.fund.',
  payload: 'result',
  calls: {
    'GET receiptordernotchecked.find': find,
    'GET receiptordernotchecked.read': ({ query }, world) => ofDocument(query.redBillNo!, world),
    'POST receiptorderbalance.read': balance,
    'GET account.readtrelixaccount': () => ({ big_transfer_available_amount: 5200 }),
    'GET paytype.find': () => ['ALI', 'WX', 'TRANSFER', 'BALANCE', 'RECHARGE_BRANCH', 'RECHARGE'],
    'POST receiptorder.payorappeal': payOrAppeal,
    'POST receiptorder.prepay': ({ body }, world) => world.payments.prepay(body.order_id, body.cash),
    'POST receiptorder.lastpay': ({ body }, world) => world.payments.lastPay(body.order_id),
    'POST trelix.smsconfirm': ({ body }, world) => world.payments.confirm(body.order_id, body.sms_code),
    'POST trelix.sendsms': () => null,
    'POST fundpaylog.updatefail': ({ body }, world) => world.payments.fail(body.order_id),
    'POST receiptorder.reject': ({ body }, world) => world.payments.void(body.id),
    'GET businesstypeinfo.findall': () => [],
    'GET fundappruleconfig.find': () => ({
      enable_tamblo_pay: true,
      enable_tamblo_pay_recharge: true,
      tamblo_pay_recharge_rate: 0.6,
    }),
    'GET ossobject.find': ({ query }, { payments: { orders } }) =>
      query.ref_id === orders[0]?.id ? [{ id: 1, url: picture('据', '0301') }] : [],
  },
});
