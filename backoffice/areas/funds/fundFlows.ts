import { cents } from '../../amounts';
import { area, needs, takes } from '../../area';
import { before, DAY, stamp } from '../../clock';
import type { Fields } from '../../documents';
import { accountChannels } from '../../seed/fundAccounts';
import type { World } from '../../world';
import { pageOf } from './fundPage';

/** A movement of money before a channel has put it into words of its own. Amounts are in fen. */
interface Movement {
  no: string;
  isIn: boolean;
  fen: number;
  balance: number;
  /** "YYYY-MM-DD HH:mm:ss" */
  at: string;
}

const PER_DAY = 23;

/** The same movements whenever a day is asked for, the last one first. */
const movementsOf = (account: string, day: string): Movement[] =>
  Array.from({ length: PER_DAY }, (_, i) => {
    const place = PER_DAY - i;
    const isIn = place % 3 !== 0;
    return {
      no: `${account.slice(-2)}${day.replaceAll('-', '')}${String(place).padStart(3, '0')}`,
      isIn,
      fen: place * 1050 + (place % 7) * 33,
      balance: 520_000 + place * 815,
      at: `${day} ${String(8 + Math.floor(place / 2)).padStart(2, '0')}:${place % 2 ? '47' : '12'}:05`,
    };
  });

/** "20261224", and "20261224000000", as days. */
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
type Write = (movement: Movement, index: number) => Fields;

/** A page of one day. */
const ofDay = (body: Fields, day: string, { page, size }: { page: number; size: number }, write: Write): Fields[] =>
  pageOf(movementsOf(body.out_sub_id, dayOf(day)), { page, size }).map(write);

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

const history = takes([...WHOSE, 'page', 'size', 'date_start', 'date_end', 'order_type'], ({ body }, world) => {
  const days = daysBetween(body.date_start, body.date_end, world).map((order_date) => {
    const details = movementsOf(body.out_sub_id, order_date)
      .map(({ isIn, fen, balance, at }) => ({
        order_type: isIn ? '转账' : '提现',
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
    content: pageOf(days, body),
    summary: { in_amount: total('in_amount'), out_amount: total('out_amount') },
  };
});

const fundServer = area({
  prefix: '/fund-server/quorix.fund.',
  payload: 'result',
  calls: {
    'GET accountbyappidandgroupid.find': needs(
      '资金账户流水',
      (_, { fundAccounts }) => fundAccounts.map(({ id, name }) => ({ id, name })),
      'fundRights',
    ),
    'POST otherreportfund.page': needs(['资金账户流水', '资金账户'], history, 'fundRights'),
    'POST app.trelixallinquerybalance': takes([...WHOSE, 'page', 'date'], ({ body }) =>
      ofDay(body, body.date, { page: body.page, size: 20 }, citic),
    ),
    'POST app.trelixquerybalance': takes([...WHOSE, 'page', 'size', 'date_start', 'date_end'], ({ body }, world) => ({
      details: pageOf(
        daysBetween(body.date_start, body.date_end, world).flatMap((day) => movementsOf(body.out_sub_id, day)),
        body,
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
    'GET other.readtransaction': takes(['out_id'], ({ query }, world) => ({
      transaction_order: {
        id: `ZJ${query.out_id}`,
        order_type: '收款单',
        business_type: '商品',
        amount: 1234.5,
        unit_name: '湖滨店',
        create_at: before(world.clock(), 1, '09:00:00'),
        audit_at: before(world.clock(), 1, '09:05:00'),
      },
    })),
  },
});

const paymentService = area({
  prefix: '/trelix/',
  payload: 'data',
  calls: {
    'POST fund/record/quorix.trelix.fundrecord.summary.detail': takes(
      [...WHOSE, 'date_from', 'date_to', 'direction'],
      ({ body }, world) => {
        const isIncome = body.direction === '入账';
        const flows = daysBetween(body.date_from, body.date_to, world).flatMap((day) =>
          movementsOf(body.out_sub_id, day).filter(({ isIn }) => isIn === isIncome),
        );
        return {
          order_type_summary: { [isIncome ? '转账' : '提现']: flows.reduce((sum, { fen }) => sum + fen, 0) },
        };
      },
    ),
    'POST quorix.trelix.report.fund.record.export.web': takes(
      [...WHOSE, 'date_start', 'date_end', 'order_type', 'status'],
      (_, world) => `${world.url}/out/statement.xlsx`,
    ),
    'POST fund/zx/quorix.trelix.zx.querybalance': takes([...WHOSE, 'page', 'date'], ({ body }) =>
      ofDay(body, body.date, { page: body.page, size: 20 }, citic),
    ),
    'POST api/fund/quorix.trelix.realtimebill.queryday': takes(
      [...WHOSE, 'date', 'page', 'size', 'channel_name'],
      ({ body }) =>
        ofDay(body, body.date, body as { page: number; size: number }, ({ isIn, fen, balance, at }) => ({
          operation_str: isIn ? '来账' : '提现',
          amount: isIn ? fen : -fen,
          fund_start: at,
          balance,
        })),
    ),
    'POST corvith/zx/fund/quorix.trelix.realtimebill.query': takes([...WHOSE, 'date', 'page', 'type'], ({ body }) => ({
      register_trade_list: ofDay(body, body.date, { page: body.page, size: 50 }, ({ no, isIn, fen, at }) => ({
        trans_type: isIn ? 'JJ06' : 'JJ02',
        trans_day: digits(at).slice(0, 8),
        trans_time: digits(at).slice(8),
        c_d_flag: isIn ? 'C' : 'D',
        trans_amt: fen,
        channel_order_no: no,
      })),
    })),
    'POST corvith/pab/fund/quorix.trelix.realtimebill.query': takes(
      [...WHOSE, 'date_start', 'date_end', 'page', 'type'],
      ({ body }) => ({
        transfer_amt: '1250050',
        recharge_amt: '30000',
        settle_amt: '88000',
        tradeDataList: ofDay(body, body.date_start, { page: body.page, size: 20 }, ({ no, isIn, fen, at }) => ({
          trans_type: String(body.type),
          trans_date: digits(at).slice(0, 8),
          trans_time: digits(at).slice(8),
          trans_flag: isIn ? '2' : '1',
          amt: fen,
          channel_trade_no: no,
        })),
      }),
    ),
    'POST huifunew/fund/quorix.trelix.huifunew.realtimebill.queryfen': takes(
      [...WHOSE, 'date', 'page', 'size'],
      ({ body }) => ({
        acct_log_data_list: ofDay(body, body.date, body as { page: number; size: number }, (movement) => ({
          hf_seq_id: movement.no,
          acct_trans_type: movement.isIn ? '充值' : '取现',
          trans_date_time: digits(movement.at),
          debit_type: movement.isIn ? 'C' : 'D',
          total_amt: movement.fen,
          balance_amt: movement.balance,
        })),
      }),
    ),
    'POST api/huifunewzx/fund/quorix.trelix.huifunew.realtimebill.query': takes(
      [...WHOSE, 'date', 'page'],
      ({ body }) => ({
        acct_detail_datas: ofDay(body, body.date, { page: body.page, size: 50 }, ({ no, isIn, fen, at }) => ({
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
      ({ body }, world) => ({
        tran_item_array: pageOf(
          daysBetween(body.start_date, body.end_date, world).flatMap((day) => movementsOf(body.out_sub_id, day)),
          { page: body.page_num, size: body.size },
        ).map(({ no, isIn, fen, at }) => ({
          front_seq_no: no,
          booking_type: body.bill_type,
          booking_flag: isIn ? '转入' : '转出',
          tran_amt: fen,
          tran_date: digits(at).slice(0, 8),
          tran_time: digits(at).slice(8),
        })),
      }),
    ),
    'POST unionfund/fund/quorix.trelix.union.realtimebill.query': takes(
      [...WHOSE, 'page_num', 'page_size', 'date_start', 'date_end'],
      ({ body }) => ({
        biz_list: ofDay(body, body.date_start, { page: body.page_num, size: body.page_size }, (movement) => ({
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
      ({ body }) => ({
        cqrc09_data_list: ofDay(body, body.date_start, body as { page: number; size: number }, (movement) => ({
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

/** How the money of fund accounts moves, as each payment channel tells it. */
export const fundFlows = [fundServer, paymentService];
