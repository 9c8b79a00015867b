import { groupBy } from '#/services/platform/groupBy';
import { type Account, area, Refusal, takes, worksAt } from '../../area';
import { before, stamp } from '../../clock';
import type { Fields } from '../../documents';
import { keptList } from '../../keptList';
import { seeded } from '../../seed/random';
import type { World } from '../../world';

/** A payment, or a refund of one. Money is in fen; states are 0 for done, 1 for under way, 2 for failed. */
interface Log extends Fields {
  pay_id_str: string;
  sub_app_id: number;
  amount: number;
  pay_end: string;
  refunds: { refund_no: string; refund_amount: number; refund_fee: number; refund_state: number }[];
}

/** The shops of the merchants, whose ids are counted from 1. */
const SHOPS = [
  { branchNum: 11, name: '人民路店' },
  { branchNum: 12, name: '湖滨店' },
];
const PAY_TYPES = ['微信支付', '支付宝', '云闪付', '数字人民币'];
const DAYS = 20;
const PER_DAY = 9;
const feeOf = (amount: number): number => Math.round(amount * 0.006);

const MINUTE = 60_000;

/** The payments of the last weeks, the newest first. Those of today have just been made. */
export const payLogs = (world: World): Log[] =>
  keptList(world, 'payLogs', () => {
    const { between, pick } = seeded(46);
    return Array.from({ length: DAYS * PER_DAY }, (_, i): Log => {
      const day = Math.floor(i / PER_DAY);
      const hour = 20 - (i % PER_DAY);
      return {
        pay_id_str: `7326140020000${String(9000 - i)}`,
        sub_app_id: 1 + (i % 2),
        pay_type: pick(PAY_TYPES),
        amount: between(300, 60_000),
        pay_end: day
          ? before(world.clock(), day, `${String(hour).padStart(2, '0')}:${between(10, 59)}:07`)
          : stamp(world.clock() - (i + 1) * MINUTE),
        settlement_date: day > 1 ? before(world.clock(), day - 1, '09:00:00') : null,
        pay_state: i % 23 === 5 ? 1 : 0,
        reverse_state: -1,
        refunded_state: -1,
        refunds: [],
      };
    });
  });

const FILTER = [
  'date_from',
  'date_to',
  'sub_app_ids',
  'pay_types',
  'pay_states',
  'reverse_states',
  'refunded_states',
  'realtime',
  'settlement_flag',
  'key',
] as const;

const within = (list: unknown, value: unknown): boolean => !Array.isArray(list) || !list.length || list.includes(value);

/** Returns the payments of the user's shops. Payments of other shops are only found by their number. */
const found = (account: Account, world: World, query: Fields): Log[] =>
  payLogs(world).filter(
    (log) =>
      (query.key === log.pay_id_str || worksAt(account, SHOPS[log.sub_app_id - 1]!.branchNum)) &&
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

function totals(logs: readonly Log[]) {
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
      sub_app_name: SHOPS[Number(shop) - 1]!.name,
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
    'POST paylog.find': takes([...FILTER, 'offset', 'limit', 'sort_field', 'sort_type'], ({ body, account }, world) => {
      const { offset = 0, limit = 20 } = body;
      const logs = found(account, world, body).slice(offset, offset + limit);
      return { content: logs.map(({ refunds: _, sub_app_id: __, ...log }) => log) };
    }),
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
    'GET meta.type': () => PAY_TYPES.map((name) => ({ name })),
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
      log.refunds.push({
        refund_no: `TK${200_000 + world.issue()}`,
        refund_amount,
        refund_fee: feeOf(refund_amount),
        refund_state: 0,
      });
      log.refunded_state = 0;
    }),
    'POST tradesum.sum': takes([...SUMS, 'pay_type'], ({ body, account }, world) =>
      totals(found(account, world, body)),
    ),
    'POST tradesum.find': takes([...SUMS, 'page', 'size', 'pay_type_list'], ({ body, account }, world) => ({
      content: daysOf(found(account, world, { ...body, pay_types: body.pay_type_list })).slice(
        (body.page - 1) * body.size,
        body.page * body.size,
      ),
    })),
    'POST settlement.query': takes(['channel_name', 'date', 'sub_app_id'], ({ body }, world) =>
      daysOf(payLogs(world))
        .filter(({ date, sub_app_id }) => date === body.date && sub_app_id === Number(body.sub_app_id))
        .filter(({ date }) => date! < world.time().slice(0, 10))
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
