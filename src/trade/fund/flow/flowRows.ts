import dayjs from 'dayjs';
import type {
  AbcFlow,
  CiticFlow,
  DayFlow,
  HuifuCiticFlow,
  HuifuFlow,
  PabDaySummary,
  PabFlow,
  PingAnFlow,
  SaobeiFlow,
  UnionPayFlow,
  UnitFlow,
} from '#/services/fund/fundFlowService';
import { type Fen, less, money, plain, signOf, type Told, toYuan, unchanged, type Yuan } from '#/services/fund/money';
import { $t } from '#/services/text/intl';
import type { Flow, FlowTotal, UsualFlow } from '#/trade/fund/flow/flow';
import {
  getCiticType,
  getHfZxType,
  getPinanType,
  getTradeType,
  getZxType,
  YLSW_TRANS_TYPE_MAP,
} from '#/trade/fund/flow/flowTypes';

// How each payment channel's flows are shown

// Days and times

/** Writes a day as channels do: "20261224". */
export const compact = (day: string): string => day.replaceAll('-', '');

/** Converts "20261224" and "20261224101500". Texts of another length stay as they are. */
const writtenDay = (digits: string): string => digits.replace(/^(\d{4})(\d\d)(\d\d)$/, '$1-$2-$3');
const written = (digits: string): string =>
  digits.replace(/^(\d{4})(\d\d)(\d\d)(\d\d)(\d\d)(\d\d)$/, '$1-$2-$3 $4:$5:$6');
const moment = (day?: string, time?: string): string | undefined => (day && time ? written(day + time) : undefined);
/** Converts a time to the app's format. Other texts stay as they are. */
export function flowTime(told: string | null | undefined): string {
  const time = dayjs(told ?? '');
  return time.isValid() ? time.format('YYYY-MM-DD HH:mm:ss') : (told ?? '');
}

// Money

const balanceOf = (amount: string): string => $t({ defaultMessage: '余额 {amount}' }, { amount });

/** Returns the sign for a flag. */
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

/** Writes an amount with the sign of its flag. A missing amount is "-"; null and an empty text are 0. */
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

/** Adds the details of a flow. */
const recorded = (flow: Flow, told: Pick<UsualFlow, 'amount' | 'flow_no' | 'transaction_no'>): Flow => ({
  ...flow,
  record: { usual: { create_date: flow.time, trade_type: flow.title, memo: flow.memo, ...told } },
});

// Rows

export const saobeiFlow = (flow: SaobeiFlow): Flow => {
  const isIn = flow.direction === '1';
  const trade_type = getTradeType(flow.trade_type);
  return {
    title: trade_type,
    time: flowTime(flow.create_date),
    balance: balanceOf(unchanged(flow.balance)),
    amount: isIn ? unchanged(flow.amount) : money(less(null, flow.amount)),
    color: isIn ? 'in' : 'out',
    record: { usual: { ...flow, trade_type, direction: isIn ? '入账' : '出账' } },
  };
};

export const citicFlow = (flow: CiticFlow): Flow => ({
  title: getCiticType(flow.type),
  time: flow.date_time,
  balance: balanceOf(unchanged(flow.balance)),
  amount: `${signBy(flow.direction, byCredit)}${unchanged(flow.amount)}`,
  color: flow.direction === 'D' ? 'out' : 'in',
  memo: flow.memo ?? undefined,
  record: { citic: flow },
});

export const unitFlow = (flow: UnitFlow): Flow =>
  recorded(
    {
      title: getZxType(flow.trans_type),
      time: moment(flow.trans_day, flow.trans_time) ?? '-',
      ...flagged(flow.trans_amt, flow.c_d_flag, { ...byCredit, write: plain }),
      memo: flow.digest ?? undefined,
    },
    { amount: toYuan(flow.trans_amt), flow_no: flow.mch_order_no, transaction_no: flow.channel_order_no },
  );

export const huifuCiticFlow = (flow: HuifuCiticFlow): Flow =>
  recorded(
    {
      title: getHfZxType(flow.trans_type) ?? '',
      time: flow.trans_date ? writtenDay(flow.trans_date) : '-',
      ...flagged(flow.trans_amt, flow.fund_flag, { ...byCredit, write: plain }),
      memo: flow.memo ?? undefined,
    },
    { amount: toYuan(flow.trans_amt), flow_no: flow.sys_ord_no, transaction_no: flow.bank_trans_ord_no },
  );

export const pabFlow = (flow: PabFlow): Flow =>
  recorded(
    {
      title: getPinanType(flow.trans_type),
      time: moment(flow.trans_date, flow.trans_time) ?? '-',
      ...flagged(flow.amt, flow.trans_flag, { plus: '2', minus: '1', red: '1', write: plain }),
    },
    { amount: toYuan(flow.amt), flow_no: flow.out_trade_no, transaction_no: flow.channel_trade_no },
  );

export const pabTotals = (day: PabDaySummary = {}): FlowTotal[] => [
  [$t({ defaultMessage: '转入汇总金额：' }), toYuan(day.transfer_amt), 'in'],
  [$t({ defaultMessage: '清分汇总金额：' }), toYuan(day.settle_amt), 'out'],
  [$t({ defaultMessage: '充值汇总金额：' }), toYuan(day.recharge_amt), 'in'],
];

export const huifuFlow = (flow: HuifuFlow): Flow =>
  recorded(
    {
      title: flow.acct_trans_type,
      time: written(flow.trans_date_time ?? ''),
      balance: balanceOf(flow.balance_amt === null ? '' : money(toYuan(flow.balance_amt))),
      ...flagged(flow.total_amt, flow.debit_type, { ...byCredit, write: money }),
    },
    { amount: toYuan(flow.total_amt), flow_no: flow.acct_product_req_seq_id, transaction_no: flow.hf_seq_id },
  );

/** A flow at 农业银行. The bank sends no details, so the row can't be opened. */
export const abcFlow = (flow: AbcFlow): Flow => ({
  title: flow.tr_time,
  time: '',
  balance: $t({ defaultMessage: '余额： {amount}' }, { amount: unchanged(flow.bal) }),
  amount: unchanged(flow.amt),
  color: flow.direction === 'D' ? 'out' : 'in',
  memo: $t({ defaultMessage: '交易金额： {amount}' }, { amount: unchanged(flow.amt) }),
});

/** 平安 and 银联商务 show income in red. */
export const pingAnFlow = (flow: PingAnFlow): Flow =>
  recorded(
    {
      title: flow.booking_type,
      time: moment(flow.tran_date, flow.tran_time) ?? flow.tran_date ?? '',
      balance: $t({ defaultMessage: '交易金额' }),
      ...flagged(flow.tran_amt, flow.booking_flag, { plus: '转入', minus: '转出', red: '转入', write: money }),
    },
    { amount: toYuan(flow.tran_amt), transaction_no: flow.front_seq_no },
  );

export const unionPayFlow = (flow: UnionPayFlow): Flow => {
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

export const dayFlow = (flow: DayFlow): Flow =>
  recorded(
    {
      title: flow.operation_str,
      time: flowTime(flow.fund_start),
      balance: balanceOf(money(toYuan(flow.balance))),
      amount: money(toYuan(flow.amount)),
      color: signOf(flow.amount) > 0 ? 'out' : 'in',
    },
    { amount: toYuan(flow.amount) },
  );
