import { cents } from '../../amounts';
import { type Account, area, checkRight, needs, Refusal, takes } from '../../area';
import { accountOf, isOwn, partiesOf, payerOf } from '../../payers';
import { picture } from '../../seed/pictures';
import type { World } from '../../world';
import { accountRecharges } from './accountRecharges';

const SEARCH = 'id state pay_type business_type start_at end_at settlement_type abc_recharge'.split(' ');

/** Rights to pay orders. A recharge of the current account is paid in the same way. */
const PAYING = ['付款单管理', '往来对账'];

/** Checks that the user may see and pay an order, and returns its number. */
function ownOrder(account: Account, world: World, id: string): string {
  if (!isOwn(account, world, world.payments.read(id))) throw new Refusal('付款单不存在');
  return id;
}

const find = takes(SEARCH, ({ query, account }, world) => {
  checkRight(account, query.abc_recharge ? '账户充值' : PAYING, 'fundRights');
  world.documents('wholesale');
  const states = query.state ? query.state.split(',') : [];
  const settlements = query.settlement_type ? query.settlement_type.split(',') : [];
  const orders = query.abc_recharge ? accountRecharges(world) : world.payments.orders;
  const found = orders.filter(
    (order) =>
      isOwn(account, world, order) &&
      (!query.id || order.id === query.id) &&
      (!states.length || states.includes(order.state!)) &&
      (!query.pay_type || order.pay_type === query.pay_type) &&
      (!query.business_type || order.business_type === query.business_type) &&
      (!settlements.length || settlements.includes(order.settlement_type!)) &&
      (order.date ?? '') >= (query.start_at ?? '') &&
      (order.date ?? '') <= (query.end_at ?? '9'),
  );
  return found.sort((one, other) => (other.create_at ?? '').localeCompare(one.create_at ?? ''));
});

/** Returns the open payment order of a document, or makes one for the rest that is due, or returns the last one. */
function ofDocument(ref_bill_no: string, account: Account, world: World) {
  const { payments, documents } = world;
  const isClients = ref_bill_no.startsWith('WB');
  const document = documents(isClients ? 'wholesale' : 'request').read(ref_bill_no);
  const parties = partiesOf(document);
  if (!isOwn(account, world, parties)) return undefined;
  const waiting = payments.waitingFor(ref_bill_no);
  if (waiting) return waiting;
  const due = payments.dueFor(document);
  const last = payments.orders.find((order) => order.ref_bill_no === ref_bill_no);
  if (last && due <= 0) return last;
  return payments.raise({
    ref_bill_no,
    quick_order_type: isClients ? '批发订单' : '要货单',
    ...parties,
    total_amount: due,
    confirmed_total_amount: due,
  });
}

const balance = takes(['business_types', 'dst_unit_id', 'src_group_id'], ({ body, account }, world) => {
  const { parties } = payerOf(account, world, body.dst_unit_id);
  const balances = world.payments.balancesOf(parties);
  const asked = (body.business_types as string[]).flatMap((type) => balances[type] ?? []);
  const total = (field: 'amount' | 'frozen_amount') => cents(asked.reduce((sum, each) => sum + each[field], 0));
  const { total_amount: third_party_balance } = accountOf(account, world, parties.dst_account_id);
  return { amount: total('amount'), frozen_amount: total('frozen_amount'), third_party_balance };
});

const CARD = ['certificate_name', 'bank_card_no', 'bank_name'] as const;
const PAYMENT = ['amount', 'balance', 'frozen', 'pay_type', { extra: CARD }] as const;
const payOrAppeal = takes(['id', 'cash', 'transfer', 'no_redo', 'version', ...PAYMENT], ({ body, account }, world) => {
  ownOrder(account, world, body.id);
  return body.transfer ? world.payments.pay(body) : world.payments.appeal(body);
});

const PAY_TYPES = ['ALI', 'WX', 'TRANSFER', 'BALANCE', 'RECHARGE_BRANCH', 'RECHARGE'];

const orders = area({
  prefix: '/fund-server/quorix.fund.',
  payload: 'result',
  calls: {
    'GET receiptordernotchecked.find': find,
    'GET receiptordernotchecked.read': takes(['redBillNo'], ({ query, account }, world) =>
      ofDocument(query.redBillNo!, account, world),
    ),
    'POST receiptorderbalance.read': balance,
    'GET account.readtrelixaccount': takes(['id'], ({ query, account }, world) => ({
      big_transfer_available_amount: accountOf(account, world, query.id).total_amount,
    })),
    'GET paytype.find': takes(['order_type=RECEIPT_ORDER', 'account_id'], () => PAY_TYPES),
    'POST receiptorder.payorappeal': needs(PAYING, payOrAppeal, 'fundRights'),
    'POST receiptorder.prepay': takes(['order_id', 'cash'], ({ body, account }, world) =>
      world.payments.prepay(ownOrder(account, world, body.order_id), body.cash),
    ),
    'POST receiptorder.lastpay': takes(['order_id'], ({ body, account }, world) =>
      world.payments.lastPay(ownOrder(account, world, body.order_id)),
    ),
    'POST trelix.smsconfirm': takes(['order_id', 'order_type', 'sms_code'], ({ body, account }, world) =>
      world.payments.confirm(ownOrder(account, world, body.order_id), body.sms_code),
    ),
    'POST trelix.sendsms': takes(['order_id', 'order_type'], () => null),
    'POST fundpaylog.updatefail': takes(['order_id'], ({ body, account }, world) =>
      world.payments.fail(ownOrder(account, world, body.order_id)),
    ),
    'POST receiptorder.reject': takes(['id'], ({ body, account }, world) =>
      world.payments.void(ownOrder(account, world, body.id)),
    ),
    'GET businesstypeinfo.findall': () => [],
    'GET fundappruleconfig.find': () => ({
      enable_tamblo_pay: true,
      enable_tamblo_pay_recharge: true,
      tamblo_pay_recharge_rate: 0.6,
    }),
    'GET ossobject.find': takes(['ref_id', 'ref_type'], ({ query }) =>
      `${query.ref_type} ${query.ref_id}` === 'RECEIPT_ORDER FK100001' ? [{ id: 1, url: picture('据', '0301') }] : [],
    ),
  },
});

/** The types of requisitions. Numbers of reservations begin with "YD". */
const requisitionTypes = area({
  prefix: '/vireon-center/v2/chain/requestOrder/',
  payload: 'content',
  calls: {
    'POST findType': takes(['orderFids'], ({ body }) =>
      body.orderFids.map((orderFid: string) => ({ orderType: orderFid.startsWith('YD') ? 2 : 1 })),
    ),
  },
});

/** Payment orders, and their payment. */
export const payments = [orders, requisitionTypes];
