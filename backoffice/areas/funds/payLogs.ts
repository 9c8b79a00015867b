import dayjs, { type Dayjs } from 'dayjs';
import { groupBy } from '#/services/platform/groupBy';
import { type Account, area, numberedPage, page, Refusal, takes, worksAt } from '../../area';
import type { Way } from '../../bill';
import type { Fields } from '../../documents';
import { keptList } from '../../keptList';
import { daysBetween } from '../../periods';
import { billsOf } from '../../seed/bills';
import type { World } from '../../world';

/** A payment, or a refund of one. Money is in fen; states are 0 for done, 1 for under way, 2 for failed. */
interface Log extends Fields {
  pay_id_str: string;
  sub_app_id: number;
  amount: number;
  pay_end: string;
  refunds: { refund_no: string; refund_amount: number; refund_fee: number; refund_state: number }[];
}

/** The merchants at the payment service, one for each shop. */
export const MERCHANTS = [
  { sub_app_id: 1, sub_app_name: '人民路店', branchNum: 11 },
  { sub_app_id: 2, sub_app_name: '湖滨店', branchNum: 12 },
  { sub_app_id: 3, sub_app_name: '大学城店', branchNum: 21 },
];
const merchantOf = (id: number) => MERCHANTS.find(({ sub_app_id }) => sub_app_id === id)!;

/** The service's names for the ways to pay that it handles. */
const PAY_TYPES: Partial<Record<Way, string>> = { 微信: '微信支付', 支付宝: '支付宝' };
const DAYS = 20;
const feeOf = (amount: number): number => Math.round(amount * 0.006);

/** Shops get the money of a day on the next morning. */
const settledOn = (date: string): string => dayjs(date).add(1, 'day').format('YYYY-MM-DD 09:00:00');

/** The number of the payment that a customer has begun, and hasn't finished. */
const UNFINISHED = 5;

function refund(log: Log, refund_no: string, refund_amount: number): void {
  log.refunds.push({ refund_no, refund_amount, refund_fee: feeOf(refund_amount), refund_state: 0 });
  log.refunded_state = 0;
}

/** Returns the payments of some days by way of the service, the newest first. Returned goods are refunds of them. */
function logsOf(days: Dayjs[], world: World): Log[] {
  const logs: Log[] = [];
  for (const { sub_app_id, branchNum } of MERCHANTS)
    for (const { orderNo, orderTime, isReturn, payments } of billsOf([branchNum], days))
      for (const [i, { way, money }] of payments.entries()) {
        const [pay_type, amount] = [PAY_TYPES[way], Math.round(money * 100)];
        if (!pay_type) continue;
        if (isReturn) {
          const paid = logs.findLast((log) => log.pay_type === pay_type && log.amount === -amount);
          if (paid) refund(paid, `TK${orderNo}`, -amount);
          continue;
        }
        const settlement = settledOn(orderTime.slice(0, 10));
        logs.push({
          pay_id_str: `${orderNo}${i + 1}`,
          sub_app_id,
          pay_type,
          amount,
          pay_end: orderTime,
          settlement_date: settlement <= world.time() ? settlement : null,
          pay_state: 0,
          reverse_state: -1,
          refunded_state: -1,
          refunds: [],
        });
      }
  return logs.sort((one, other) => (one.pay_end < other.pay_end ? 1 : -1));
}

/** The payments of the last weeks until now, the newest first. */
export function payLogs(world: World): Log[] {
  const now = dayjs(world.clock());
  const logs = keptList(world, 'payLogs', () => {
    const all = logsOf(daysBetween(now.subtract(DAYS - 1, 'day'), now), world);
    const begun = all[UNFINISHED]!;
    return all.toSpliced(UNFINISHED, 0, { ...begun, pay_id_str: `${begun.pay_id_str}0`, pay_state: 1 });
  });
  const last = logs[0]!.pay_end;
  logs.unshift(...logsOf([now], world).filter(({ pay_end }) => pay_end > last));
  return logs;
}

const FILTER = [
  ...['date_from', 'date_to', 'sub_app_ids', 'pay_types', 'pay_states'],
  ...['reverse_states', 'refunded_states', 'realtime', 'settlement_flag', 'key'],
] as const;

const within = (list: unknown, value: unknown): boolean => !Array.isArray(list) || !list.length || list.includes(value);

/** Returns the payments of the user's shops. Payments of other shops are only found by their number. */
const found = (account: Account, world: World, query: Fields): Log[] =>
  payLogs(world).filter(
    (log) =>
      (query.key === log.pay_id_str || worksAt(account, merchantOf(log.sub_app_id).branchNum)) &&
      log.pay_end >= (query.date_from ?? '') &&
      log.pay_end <= (query.date_to ?? '9') &&
      within(query.sub_app_ids, log.sub_app_id) &&
      within(query.pay_types, log.pay_type) &&
      within(query.pay_states, log.pay_state) &&
      within(query.reverse_states, log.reverse_state) &&
      within(query.refunded_states, log.refunded_state) &&
      (query.settlement_flag === undefined || query.settlement_flag === !!log.settlement_date) &&
      (!query.key || log.pay_id_str.includes(query.key)),
  );

const sum = <Row>(rows: readonly Row[], of: (row: Row) => number): number =>
  rows.reduce((total, row) => total + of(row), 0);

/** Payments that aren't finished don't count. */
function totals(all: readonly Log[]) {
  const logs = all.filter(({ pay_state }) => pay_state === 0);
  const refunds = logs.flatMap((log) => log.refunds);
  const pay_amount = sum(logs, ({ amount }) => amount);
  const refund_amount = sum(refunds, (refund) => refund.refund_amount);
  const fee = sum(logs, ({ amount }) => feeOf(amount));
  return { pay_count: logs.length, pay_amount, refund_count: refunds.length, refund_amount, fee };
}

const SUMS = ['channel_name', 'sub_app_ids', 'date_from', 'date_to'] as const;

function daysOf(logs: readonly Log[]) {
  const groups = groupBy(logs, (log) => `${log.pay_end.slice(0, 10)} ${log.sub_app_id}`);
  return [...groups.entries()].map(([key, ofDay]) => {
    const [date, shop] = key.split(' ');
    const total = totals(ofDay);
    return {
      sub_app_id: Number(shop),
      sub_app_name: merchantOf(Number(shop)).sub_app_name,
      channel_name: '汇付',
      date,
      ...total,
      trade_count: total.pay_count + total.refund_count,
      trade_amount: total.pay_amount - total.refund_amount,
      income: total.pay_amount - total.refund_amount - total.fee,
    };
  });
}

const logOf = (world: World, id: unknown): Log => {
  const log = payLogs(world).find(({ pay_id_str }) => pay_id_str === id);
  if (!log) throw new Refusal('支付单不存在');
  return log;
};

/** The log of the payment service. */
export const payLogArea = area({
  prefix: '/trelix/api/quorix.trelix.',
  payload: 'data',
  calls: {
    'POST paylog.find': takes(
      [...FILTER, 'offset', 'limit', 'sort_field=payStart', 'sort_type=DESC'],
      ({ body, account }, world) => {
        const logs = page(found(account, world, body), body);
        return { content: logs.map(({ refunds: _, sub_app_id: __, ...log }) => log) };
      },
    ),
    'GET paylog.read': takes(['pay_id'], ({ query }, world) => {
      const { sub_app_id: _, ...log } = logOf(world, query.pay_id);
      return log;
    }),
    'POST paylog.expected.income': takes(FILTER, ({ body, account }, world) => {
      const { pay_count, pay_amount, refund_count, refund_amount, fee } = totals(found(account, world, body));
      return {
        total_amount: pay_amount,
        count: pay_count,
        total_refund_amount: refund_amount,
        refund_count,
        total_fee: fee,
        expected_income: pay_amount - refund_amount - fee,
      };
    }),
    'GET meta.type': () => Object.values(PAY_TYPES).map((name) => ({ name })),
    'GET server.appeal': takes(['order_no'], ({ query }, world) => {
      const log = logOf(world, query.order_no);
      if (log.pay_state === 1) log.pay_state = 0;
    }),
    'GET server.refundpart': takes(['order_no', 'refund_amount'], ({ query, headers }, world) => {
      if (!headers['user-id']) throw new Refusal('缺少操作人');
      const log = logOf(world, query.order_no);
      const refund_amount = Number(query.refund_amount);
      if (!(refund_amount > 0) || refund_amount + sum(log.refunds, (refund) => refund.refund_amount) > log.amount)
        throw new Refusal('退款金额超出可退金额');
      refund(log, `TK${200_000 + world.issue()}`, refund_amount);
    }),
    'POST tradesum.sum': takes([...SUMS, 'pay_type'], ({ body, account }, world) =>
      totals(found(account, world, body)),
    ),
    'POST tradesum.find': takes([...SUMS, 'page', 'size', 'pay_type_list'], ({ body, account }, world) => ({
      content: numberedPage(daysOf(found(account, world, { ...body, pay_types: body.pay_type_list })), body),
    })),
    'POST settlement.query': takes(['channel_name', 'date', 'sub_app_id'], ({ body }, world) =>
      daysOf(payLogs(world))
        .filter(({ date, sub_app_id }) => date === body.date && sub_app_id === Number(body.sub_app_id))
        .filter(({ date }) => settledOn(date!) <= world.time())
        .map(({ income }) => ({
          channel_name: body.channel_name,
          settlement_channel_name: '汇付',
          merchant_no: '6666000100020003',
          status: 'SUCCESS',
          status_desc: '已到账',
          settle_amount: String(income),
        })),
    ),
  },
});
