import { cents } from '../../amounts';
import { area, type Incoming, needs, numberedPage, takes } from '../../area';
import { before, DAY, stamp } from '../../clock';
import type { Fields } from '../../documents';
import { type Movement, movementsOn } from '../../movements';
import { accountOf, accountsOf } from '../../payers';
import { accountChannels } from '../../seed/fundAccounts';
import type { World } from '../../world';

/** Converts "20261224" and "20261224000000" to a day. */
const dayOf = (digits: string): string => digits.replace(/^(\d{4})-?(\d\d)-?(\d\d).*$/, '$1-$2-$3');
const digits = (text: string): string => text.replaceAll(/\D/g, '');

function daysBetween(start: string, end: string, { clock }: World): string[] {
  const days: string[] = [];
  const [last] = [dayOf(end), stamp(clock()).slice(0, 10)].sort();
  for (let at = Date.parse(`${last}T12:00:00`); stamp(at).slice(0, 10) >= dayOf(start); at -= DAY)
    days.push(stamp(at).slice(0, 10));
  return days;
}

const WHOSE = ['app_id', 'out_sub_id'] as const;
/** The days in which the documents of a movement are looked for. */
const MONTH = 30;
type Write = (movement: Movement, index: number) => Fields;

const between = ({ account, body }: Incoming, world: World, start: string, end: string): Movement[] => {
  const own = accountOf(account, world, body.out_sub_id);
  return daysBetween(start, end, world).flatMap((day) => movementsOn(world, own, day));
};
/** Returns a page of the flows of one day. */
const ofDay = (incoming: Incoming, world: World, day: string, size: number, write: Write): Fields[] =>
  numberedPage(between(incoming, world, day, day), { page: incoming.body.page, size }).map(write);

const citic: Write = ({ no, isIn, fen, balance, at }) => ({
  transaction_no: no,
  type: isIn ? '01' : '03',
  date_time: at,
  amount: (fen / 100).toFixed(2),
  balance: (balance / 100).toFixed(2),
  direction: isIn ? 'C' : 'D',
  trans_amt: (fen / 100).toFixed(2),
  target_name: isIn ? '鲜果汇' : '湖滨店',
  memo: isIn ? '货款' : '',
});

const history = takes(
  [...WHOSE, 'page', 'size', 'date_start', 'date_end', 'order_type'],
  ({ body, account }, world) => {
    const own = accountOf(account, world, body.out_sub_id);
    const days = daysBetween(body.date_start, body.date_end, world).map((order_date) => {
      const details = movementsOn(world, own, order_date)
        .map(({ kind, isIn, fen, balance, at }) => ({
          order_type: kind,
          order_time: at,
          total_amount: (isIn ? fen : -fen) / 100,
          balance: balance / 100,
          channel_name: accountChannels[body.out_sub_id] ?? '汇付',
          memo: isIn ? '货款' : null,
        }))
        .filter(({ order_type }) => !body.order_type || order_type === body.order_type);
      const sum = (sign: number) =>
        cents(details.reduce((total, { total_amount }) => total + Math.max(0, sign * total_amount), 0));
      return { order_date, in_amount: sum(1), out_amount: sum(-1), details };
    });
    const total = (field: 'in_amount' | 'out_amount') => cents(days.reduce((sum, day) => sum + day[field], 0));
    return {
      content: numberedPage(days, body),
      summary: { in_amount: total('in_amount'), out_amount: total('out_amount') },
    };
  },
);

const fundServer = area({
  prefix: '/fund-server/quorix.fund.',
  payload: 'result',
  calls: {
    'GET accountbyappidandgroupid.find': needs(
      '资金账户流水',
      ({ account }, world) => accountsOf(account, world).map(({ id, name }) => ({ id, name })),
      'fundRights',
    ),
    'POST otherreportfund.page': needs(['资金账户流水', '资金账户'], history, 'fundRights'),
    'POST app.trelixallinquerybalance': takes([...WHOSE, 'page', 'date'], (incoming, world) =>
      ofDay(incoming, world, incoming.body.date, 20, citic),
    ),
    'POST app.trelixquerybalance': takes([...WHOSE, 'page', 'size', 'date_start', 'date_end'], (incoming, world) => ({
      details: numberedPage(
        between(incoming, world, incoming.body.date_start, incoming.body.date_end),
        incoming.body,
      ).map(({ no, isIn, fen, balance, at }) => ({
        flow_no: no,
        trade_type: isIn ? '1' : '3',
        create_date: at,
        amount: fen / 100,
        balance: balance / 100,
        direction: isIn ? '1' : '2',
        account_out_name: '鲜果汇',
        account_in_name: '湖滨店',
        memo: 'null',
      })),
    })),
    'GET other.readtransaction': takes(['out_id'], ({ query, account }, world) => {
      const today = world.time().slice(0, 10);
      const days = daysBetween(before(world.clock(), MONTH, '').trim(), today, world);
      const movement = accountsOf(account, world)
        .flatMap((own) => days.flatMap((day) => movementsOn(world, own, day)))
        .find(({ no }) => no === query.out_id);
      if (!movement) return {};
      const { no, isIn, at } = movement;
      const amount = movement.fen / 100;
      if (!isIn) return { transaction_withdraw: { amount, cost: 0, fee: 0, actual_amount: amount, operate_at: at } };
      const order = { id: `ZJ${no}`, order_type: '收款单', business_type: '商品', amount, unit_name: '湖滨店' };
      return { transaction_order: { ...order, create_at: at, audit_at: at } };
    }),
  },
});

const paymentService = area({
  prefix: '/trelix/',
  payload: 'data',
  calls: {
    'POST fund/record/quorix.trelix.fundrecord.summary.detail': takes(
      [...WHOSE, 'date_from', 'date_to', 'direction'],
      (incoming, world) => {
        const { date_from, date_to, direction } = incoming.body;
        const order_type_summary: Record<string, number> = {};
        for (const { kind, isIn, fen } of between(incoming, world, date_from, date_to))
          if (isIn === (direction === '入账')) order_type_summary[kind] = (order_type_summary[kind] ?? 0) + fen;
        return { order_type_summary };
      },
    ),
    'POST quorix.trelix.report.fund.record.export.web': takes(
      [...WHOSE, 'date_start', 'date_end', 'order_type', 'status'],
      (_, world) => `${world.url}/out/statement.xlsx`,
    ),
    'POST fund/zx/quorix.trelix.zx.querybalance': takes([...WHOSE, 'page', 'date'], (incoming, world) =>
      ofDay(incoming, world, incoming.body.date, 20, citic),
    ),
    'POST api/fund/quorix.trelix.realtimebill.queryday': takes(
      [...WHOSE, 'date', 'page', 'size', 'channel_name'],
      (incoming, world) =>
        ofDay(incoming, world, incoming.body.date, incoming.body.size, ({ isIn, fen, balance, at }) => ({
          operation_str: isIn ? '来账' : '提现',
          amount: isIn ? fen : -fen,
          fund_start: at,
          balance,
        })),
    ),
    'POST corvith/zx/fund/quorix.trelix.realtimebill.query': takes(
      [...WHOSE, 'date', 'page', 'type'],
      (incoming, world) => ({
        register_trade_list: ofDay(incoming, world, incoming.body.date, 50, ({ no, isIn, fen, at }) => ({
          trans_type: isIn ? 'JJ06' : 'JJ02',
          trans_day: digits(at).slice(0, 8),
          trans_time: digits(at).slice(8),
          c_d_flag: isIn ? 'C' : 'D',
          trans_amt: fen,
          channel_order_no: no,
        })),
      }),
    ),
    'POST corvith/pab/fund/quorix.trelix.realtimebill.query': takes(
      [...WHOSE, 'date_start', 'date_end', 'page', 'type'],
      (incoming, world) => {
        const { date_start, date_end, page, type } = incoming.body;
        const all = between(incoming, world, date_start, date_end);
        const came = all.filter(({ isIn }) => isIn);
        const settled = all.filter(({ isIn }) => !isIn);
        const sum = (flows: Movement[]) => String(flows.reduce((total, { fen }) => total + fen, 0));
        return {
          transfer_amt: sum(came),
          recharge_amt: '0',
          settle_amt: sum(settled),
          // The tabs 转入, 充值 and 清分.
          tradeDataList: numberedPage([came, [], settled][type - 1] ?? [], { page }).map(({ no, isIn, fen, at }) => ({
            trans_type: String(type),
            trans_date: digits(at).slice(0, 8),
            trans_time: digits(at).slice(8),
            trans_flag: isIn ? '2' : '1',
            amt: fen,
            channel_trade_no: no,
          })),
        };
      },
    ),
    'POST huifunew/fund/quorix.trelix.huifunew.realtimebill.queryfen': takes(
      [...WHOSE, 'date', 'page', 'size'],
      (incoming, world) => ({
        acct_log_data_list: ofDay(incoming, world, incoming.body.date, incoming.body.size, (movement) => ({
          hf_seq_id: movement.no,
          acct_trans_type: movement.kind,
          trans_date_time: digits(movement.at),
          debit_type: movement.isIn ? 'C' : 'D',
          total_amt: movement.fen,
          balance_amt: movement.balance,
        })),
      }),
    ),
    'POST api/huifunewzx/fund/quorix.trelix.huifunew.realtimebill.query': takes(
      [...WHOSE, 'date', 'page'],
      (incoming, world) => ({
        acct_detail_datas: ofDay(incoming, world, incoming.body.date, 50, ({ no, isIn, fen, at }) => ({
          trans_type: isIn ? '01' : '03',
          trans_date: digits(at).slice(0, 8),
          fund_flag: isIn ? 'C' : 'D',
          trans_amt: fen,
          bank_trans_ord_no: no,
        })),
      }),
    ),
    'POST pingan/fund/quorix.trelix.pingan.realtimebill.queryfen': takes(
      [...WHOSE, 'page_num', 'size', 'start_date', 'end_date', 'bill_type'],
      (incoming, world) => {
        const { start_date, end_date, bill_type, page_num: page, size } = incoming.body;
        const asked = between(incoming, world, start_date, end_date).filter(({ kind }) => kind === bill_type);
        const tran_item_array = numberedPage(asked, { page, size }).map(({ no, kind, isIn, fen, at }) => ({
          front_seq_no: no,
          booking_type: kind,
          booking_flag: isIn ? '转入' : '转出',
          tran_amt: fen,
          tran_date: digits(at).slice(0, 8),
          tran_time: digits(at).slice(8),
        }));
        return { tran_item_array };
      },
    ),
    'POST unionfund/fund/quorix.trelix.union.realtimebill.query': takes(
      [...WHOSE, 'page_num', 'page_size', 'date_start', 'date_end'],
      (incoming, world) => ({
        biz_list: numberedPage(between(incoming, world, incoming.body.date_start, incoming.body.date_end), {
          page: incoming.body.page_num,
          size: incoming.body.page_size,
        }).map((movement) => ({
          trans_no: movement.no,
          trans_type: movement.isIn ? '01' : '03',
          trans_time: digits(movement.at),
          balance: movement.balance,
          org_amt: movement.balance - (movement.isIn ? movement.fen : -movement.fen),
        })),
      }),
    ),
    'POST abc/fund/quorix.trelix.abc.realtimebill.query': takes(
      [...WHOSE, 'date_start', 'date_end', 'page', 'size'],
      (incoming, world) => ({
        cqrc09_data_list: ofDay(incoming, world, incoming.body.date_start, incoming.body.size, (movement) => ({
          req_seq_no: movement.no,
          tr_time: movement.at,
          bal: (movement.balance / 100).toFixed(2),
          amt: (movement.fen / 100).toFixed(2),
          direction: movement.isIn ? 'C' : 'D',
        })),
      }),
    ),
  },
});

/** The flows of fund accounts, in the form of each payment channel. */
export const fundFlows = [fundServer, paymentService];
