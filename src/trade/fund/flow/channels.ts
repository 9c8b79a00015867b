import {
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
  type PingAnFlow,
} from '#/services/fund/fundFlowService';
import { WHOLE_LIST } from '#/services/http/paging';
import type { Channel, Flow, FlowPage, FlowQuestion, FlowSource } from '#/trade/fund/flow/flow';
import {
  abcFlow,
  citicFlow,
  compact,
  dayFlow,
  huifuCiticFlow,
  huifuFlow,
  pabFlow,
  pabTotals,
  pingAnFlow,
  saobeiFlow,
  unionPayFlow,
  unitFlow,
} from '#/trade/fund/flow/flowRows';
import { PAB_TYPES, PING_AN_TYPES } from '#/trade/fund/flow/flowTypes';
import { withRowKeys } from '#/trade/fund/rowKeys';

/** `ask` gets the fields that every channel needs, and the whole query. */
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

/** The history of these channels ends yesterday. */
const byDays = { limit: 9, breakdown: true };
/** One page holds the whole history. */
const whole = { limit: WHOLE_LIST, kinds: true };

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
    // Amounts beside the title have no label.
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

/** Other channels only have the history. */
const other: Channel = { asks: 'range', history: { limit: 20, kinds: true }, balance: { history: 'small' } };

export const channelOf = (name = ''): Channel => channels[name] ?? other;
