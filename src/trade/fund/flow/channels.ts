import dayjs from 'dayjs';
import {
  type AbcFlow,
  type CiticFlow,
  type DayFlow,
  getAccountsRecord,
  getCiticRecord,
  getCiticRecordTL,
  getHFZXRealtimebillQuery,
  getHfDataNew,
  getNyData,
  getPabRealtimebillQuery,
  getPaDataNew,
  getRealtimebillQuery,
  getRealtimebillQueryYZTZX,
  getYLSWData,
  type HuifuCiticFlow,
  type HuifuFlow,
  type PabDaySummary,
  type PabFlow,
  type PingAnFlow,
  type SaobeiFlow,
  type UnionPayFlow,
  type UnitFlow,
} from '#/services/fund/fundFlowService';
import { type Fen, less, money, plain, signOf, type Told, toYuan, unchanged, type Yuan } from '#/services/fund/money';
import { $t } from '#/services/text/intl';
import type { Channel, Flow, FlowPage, FlowQuestion, FlowSource, FlowTotal, UsualFlow } from '#/trade/fund/flow/flow';
import {
  getCiticType,
  getHfZxType,
  getPinanType,
  getTradeType,
  getZxType,
  PAB_TYPES,
  PING_AN_TYPES,
  YLSW_TRANS_TYPE_MAP,
} from '#/trade/fund/flow/flowTypes';
import { withRowKeys } from '#/trade/fund/rowKeys';

// Days and times

/** "2026-12-24" as channels write it. */
const compact = (day: string): string => day.replaceAll('-', '');

/** "20261224", and "20261224101500". Texts of another length stay as they are. */
const writtenDay = (digits: string): string => digits.replace(/^(\d{4})(\d\d)(\d\d)$/, '$1-$2-$3');
const written = (digits: string): string =>
  digits.replace(/^(\d{4})(\d\d)(\d\d)(\d\d)(\d\d)(\d\d)$/, '$1-$2-$3 $4:$5:$6');
const moment = (day?: string, time?: string): string | undefined => (day && time ? written(day + time) : undefined);

// Money

const balanceOf = (amount: string): string => $t({ defaultMessage: '余额 {amount}' }, { amount });

/** What a flag puts before an amount. Others than these two put nothing. */
const signBy = (flag: string | undefined, { plus, minus }: Pick<Signs, 'plus' | 'minus'>): string =>
  flag === plus ? '+' : flag === minus ? '-' : '';

interface Signs {
  plus: string;
  minus: string;
  /** The flag of an amount in red. */
  red: string;
  write: (amount: Yuan) => string;
}
const byCredit = { plus: 'C', minus: 'D', red: 'D' };

/** An amount whose sign is told by a flag. Only a missing one is "-": null and an empty text are 0. */
function flagged(
  amount: Told<Fen>,
  flag: string | undefined,
  { red, write, ...signs }: Signs,
): Pick<Flow, 'amount' | 'color'> {
  return {
    amount: amount === undefined ? '-' : `${signBy(flag, signs)}${write(toYuan(amount))}`,
    color: flag === red ? 'out' : 'in',
  };
}

/** A flow with what its details tell of it. */
const recorded = (flow: Flow, told: Pick<UsualFlow, 'amount' | 'flow_no' | 'transaction_no'>): Flow => ({
  ...flow,
  record: { usual: { create_date: flow.time, trade_type: flow.title, memo: flow.memo, ...told } },
});

// Rows

const saobeiFlow = (flow: SaobeiFlow): Flow => {
  const isIn = flow.direction === '1';
  const trade_type = getTradeType(flow.trade_type);
  return {
    title: trade_type,
    time: flow.create_date,
    balance: balanceOf(unchanged(flow.balance)),
    amount: isIn ? unchanged(flow.amount) : money(less(null, flow.amount)),
    color: isIn ? 'in' : 'out',
    record: { usual: { ...flow, trade_type, direction: isIn ? '入账' : '出账' } },
  };
};

const citicFlow = (flow: CiticFlow): Flow => ({
  title: getCiticType(flow.type),
  time: flow.date_time,
  balance: balanceOf(unchanged(flow.balance)),
  amount: `${signBy(flow.direction, byCredit)}${unchanged(flow.amount)}`,
  color: flow.direction === 'D' ? 'out' : 'in',
  memo: flow.memo ?? undefined,
  record: { citic: flow },
});

const unitFlow = (flow: UnitFlow): Flow =>
  recorded(
    {
      title: getZxType(flow.trans_type),
      time: moment(flow.trans_day, flow.trans_time) ?? '-',
      ...flagged(flow.trans_amt, flow.c_d_flag, { ...byCredit, write: plain }),
      memo: flow.digest ?? undefined,
    },
    { amount: toYuan(flow.trans_amt), flow_no: flow.mch_order_no, transaction_no: flow.channel_order_no },
  );

const huifuCiticFlow = (flow: HuifuCiticFlow): Flow =>
  recorded(
    {
      title: getHfZxType(flow.trans_type) ?? '',
      time: flow.trans_date ? writtenDay(flow.trans_date) : '-',
      ...flagged(flow.trans_amt, flow.fund_flag, { ...byCredit, write: plain }),
      memo: flow.memo ?? undefined,
    },
    { amount: toYuan(flow.trans_amt), flow_no: flow.sys_ord_no, transaction_no: flow.bank_trans_ord_no },
  );

const pabFlow = (flow: PabFlow): Flow =>
  recorded(
    {
      title: getPinanType(flow.trans_type),
      time: moment(flow.trans_date, flow.trans_time) ?? '-',
      ...flagged(flow.amt, flow.trans_flag, { plus: '2', minus: '1', red: '1', write: plain }),
    },
    { amount: toYuan(flow.amt), flow_no: flow.out_trade_no, transaction_no: flow.channel_trade_no },
  );

const pabTotals = (day: PabDaySummary = {}): FlowTotal[] => [
  [$t({ defaultMessage: '转入汇总金额：' }), toYuan(day.transfer_amt), 'in'],
  [$t({ defaultMessage: '清分汇总金额：' }), toYuan(day.settle_amt), 'out'],
  [$t({ defaultMessage: '充值汇总金额：' }), toYuan(day.recharge_amt), 'in'],
];

const huifuFlow = (flow: HuifuFlow): Flow =>
  recorded(
    {
      title: flow.acct_trans_type,
      time: written(flow.trans_date_time ?? ''),
      balance: balanceOf(flow.balance_amt === null ? '' : money(toYuan(flow.balance_amt))),
      ...flagged(flow.total_amt, flow.debit_type, { ...byCredit, write: money }),
    },
    { amount: toYuan(flow.total_amt), flow_no: flow.acct_product_req_seq_id, transaction_no: flow.hf_seq_id },
  );

/** The bank tells nothing more of it, so it can't be opened. */
const abcFlow = (flow: AbcFlow): Flow => ({
  title: flow.tr_time,
  time: '',
  balance: $t({ defaultMessage: '余额： {amount}' }, { amount: unchanged(flow.bal) }),
  amount: unchanged(flow.amt),
  color: flow.direction === 'D' ? 'out' : 'in',
  memo: $t({ defaultMessage: '交易金额： {amount}' }, { amount: unchanged(flow.amt) }),
});

/** 平安 and 银联商务 show income in red. */
const pingAnFlow = (flow: PingAnFlow): Flow =>
  recorded(
    {
      title: flow.booking_type,
      time: moment(flow.tran_date, flow.tran_time) ?? flow.tran_date ?? '',
      balance: $t({ defaultMessage: '交易金额' }),
      ...flagged(flow.tran_amt, flow.booking_flag, { plus: '转入', minus: '转出', red: '转入', write: money }),
    },
    { amount: toYuan(flow.tran_amt), transaction_no: flow.front_seq_no },
  );

const unionPayFlow = (flow: UnionPayFlow): Flow => {
  const change = less(flow.balance, flow.org_amt);
  const isMore = signOf(change) > 0;
  return recorded(
    {
      title: YLSW_TRANS_TYPE_MAP()[flow.trans_type ?? ''] ?? '',
      time: written(flow.trans_time ?? ''),
      balance: balanceOf(money(toYuan(flow.balance))),
      amount: `${isMore ? '+' : ''}${money(toYuan(change))}`,
      color: isMore ? 'out' : 'in',
    },
    { amount: toYuan(change), transaction_no: flow.trans_no },
  );
};

const dayFlow = (flow: DayFlow): Flow =>
  recorded(
    {
      title: flow.operation_str,
      time: flow.fund_start ? dayjs(flow.fund_start).format('YYYY-MM-DD HH:mm:ss') : '',
      balance: balanceOf(money(toYuan(flow.balance))),
      amount: money(toYuan(flow.amount)),
      color: signOf(flow.amount) > 0 ? 'out' : 'in',
    },
    { amount: toYuan(flow.amount) },
  );

// Where they come from

/** `ask` gets what every channel is asked with, and the rest of the question. */
function source<Row extends object>(
  limit: number,
  ask: (whose: Pick<FlowQuestion, 'app_id' | 'out_sub_id'>, question: FlowQuestion) => Promise<readonly Row[]>,
  flowOf: (row: Row) => Flow,
): FlowSource {
  return {
    limit,
    fetch: async (question) => {
      const { app_id, out_sub_id } = question;
      return { flows: flowsOf(await ask({ app_id, out_sub_id }, question), flowOf) };
    },
  };
}

const flowsOf = <Row extends object>(rows: readonly Row[], flowOf: (row: Row) => Flow): FlowPage['flows'] =>
  withRowKeys(rows).map(({ key, ...row }) => ({ ...flowOf(row as unknown as Row), key }));

/** The history of these ends yesterday. */
const byDays = { limit: 9, breakdown: true };
/** One page holds all. */
const whole = { limit: 1_000_000_000, kinds: true };

const citic = (getFlows: typeof getCiticRecord): Channel => ({
  asks: 'todayOrYesterday',
  own: source(20, (whose, { page, start }) => getFlows({ ...whose, page, date: `${start} 00:00:00` }), citicFlow),
  history: whole,
  balance: { own: 'large', history: 'small' },
});

const pingAn = (flowOf: (flow: PingAnFlow) => Flow): FlowSource =>
  source(
    20,
    (whose, { page, limit, start, end, kind = '转账' }) =>
      getPaDataNew({
        ...whose,
        page_num: page,
        size: limit,
        start_date: compact(start),
        end_date: compact(end),
        bill_type: kind,
      }),
    flowOf,
  );

const channels: Record<string, Channel> = {
  扫呗: {
    asks: 'range',
    own: source(
      10,
      (whose, { page, limit, start, end }) =>
        getAccountsRecord({
          ...whose,
          page,
          size: limit,
          date_start: `${start} 00:00:00`,
          date_end: `${end} 00:00:00`,
        }),
      saobeiFlow,
    ),
    balance: { own: 'small' },
  },
  中信银行: citic(getCiticRecord),
  通联支付: citic(getCiticRecordTL),
  '一账通-中信': {
    asks: 'day',
    own: source(
      50,
      (whose, { page, start }) => getRealtimebillQuery({ ...whose, page, date: compact(start), type: '98' }),
      unitFlow,
    ),
    today: source(
      20,
      (whose, { page, limit, start }) =>
        getRealtimebillQueryYZTZX({
          ...whose,
          page,
          size: limit,
          date: compact(start),
          channel_name: '一账通-中信',
        }),
      dayFlow,
    ),
    history: byDays,
    balance: { history: 'small' },
  },
  '一账通-平安': {
    asks: 'day',
    own: {
      limit: 20,
      fetch: async ({ app_id, out_sub_id, page, start, kind = '' }) => {
        const day = compact(start);
        const type = PAB_TYPES.indexOf(kind) + 1;
        const found = await getPabRealtimebillQuery({
          app_id,
          out_sub_id,
          page,
          date_start: day,
          date_end: day,
          type,
        });
        return { flows: flowsOf(found?.tradeDataList ?? [], pabFlow), totals: pabTotals(found ?? {}) };
      },
    },
    kinds: PAB_TYPES,
    history: byDays,
    balance: { history: 'small' },
  },
  汇付: {
    asks: 'day',
    own: source(
      10,
      (whose, { page, limit, start }) => getHfDataNew({ ...whose, page, size: limit, date: compact(start) }),
      huifuFlow,
    ),
    history: byDays,
    balance: { own: 'large' },
    span: 31,
    months: 5,
  },
  '汇付-中信': {
    asks: 'day',
    own: source(
      50,
      (whose, { page, start }) => getHFZXRealtimebillQuery({ ...whose, page, date: compact(start) }),
      huifuCiticFlow,
    ),
    history: byDays,
    balance: {},
  },
  中国农业银行: {
    asks: 'day',
    own: source(
      10,
      (whose, { page, limit, start }) =>
        getNyData({ ...whose, page, size: limit, date_start: compact(start), date_end: compact(start) }),
      abcFlow,
    ),
    balance: { own: 'small' },
  },
  平安: {
    asks: 'range',
    own: pingAn(pingAnFlow),
    // Beside the title an amount needs no label.
    today: pingAn((flow) => ({ ...pingAnFlow(flow), balance: undefined })),
    kinds: PING_AN_TYPES,
    history: byDays,
    balance: {},
  },
  银联商务: {
    asks: 'day',
    own: source(
      20,
      (whose, { page, limit, start }) =>
        getYLSWData({
          ...whose,
          page_num: page,
          page_size: limit,
          date_start: `${compact(start)}000000`,
          date_end: `${compact(start)}235959`,
        }),
      unionPayFlow,
    ),
    history: byDays,
    balance: { own: 'large', history: 'small' },
  },
};

/** Any other channel has the history alone. */
const other: Channel = { asks: 'range', history: { limit: 20, kinds: true }, balance: { history: 'small' } };

export const channelOf = (name = ''): Channel => channels[name] ?? other;
