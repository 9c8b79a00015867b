import { channelOf } from '#/trade/fund/flow/channels';
import type { Flow, FlowQuestion } from '#/trade/fund/flow/flow';
import { answerWith, bindPlainSession, speakChinese } from '#test/wire';

speakChinese();
bindPlainSession();

const question: FlowQuestion = {
  app_id: 'A1',
  out_sub_id: 'F1',
  page: 2,
  limit: 20,
  start: '2026-12-24',
  end: '2026-12-24',
};
const whose = { app_id: 'A1', out_sub_id: 'F1' };

interface Case {
  channel: string;
  /** Today's flows in the details of an account. */
  today?: true;
  kind?: string;
  path: string;
  sent: object;
  /** Wraps rows as the channel answers them. */
  answer: (rows: object[]) => object;
  /** An answer of the channel, and its row: title, time, balance, amount, colour, memo. */
  rows: [
    said: object,
    title: string,
    time: string,
    balance: string | undefined,
    amount: string,
    color: Flow['color'],
    memo?: string,
  ][];
}

const cases: Case[] = [
  {
    channel: '扫呗',
    path: '/fund-server/quorix.fund.app.trelixquerybalance',
    sent: { ...whose, page: 2, size: 20, date_start: '2026-12-24 00:00:00', date_end: '2026-12-24 00:00:00' },
    answer: (details) => ({ result: { details } }),
    rows: [
      [
        { trade_type: '2', create_date: '2026-12-24T10:15:00', amount: '1050.10', balance: 2000.5, direction: '1' },
        '转账',
        '2026-12-24 10:15:00',
        '余额 2000.5',
        '1050.10',
        'in',
      ],
      [
        { trade_type: '转出', create_date: '昨天', amount: 1050.1, balance: 0, direction: '2' },
        '转出',
        '昨天',
        '余额 0',
        '-1,050.10',
        'out',
      ],
    ],
  },
  {
    channel: '中信银行',
    path: '/trelix/fund/zx/quorix.trelix.zx.querybalance',
    sent: { ...whose, page: 2, date: '2026-12-24 00:00:00' },
    answer: (data) => ({ data }),
    rows: [
      [
        {
          type: '01',
          date_time: '2026-12-24 10:15:00',
          amount: '10.50',
          balance: '99.00',
          direction: 'C',
          memo: '货款',
        },
        '充值',
        '2026-12-24 10:15:00',
        '余额 99.00',
        '+10.50',
        'in',
        '货款',
      ],
      [{ type: '07', date_time: '-', amount: 3, balance: 96, direction: 'D' }, '', '-', '余额 96', '-3', 'out'],
    ],
  },
  {
    channel: '通联支付',
    path: '/fund-server/quorix.fund.app.trelixallinquerybalance',
    sent: { ...whose, page: 2, date: '2026-12-24 00:00:00' },
    answer: (result) => ({ result }),
    rows: [
      [
        { type: '05', date_time: '10:15', amount: 3, balance: 96, direction: 'X' },
        '提现',
        '10:15',
        '余额 96',
        '3',
        'in',
      ],
    ],
  },
  {
    channel: '一账通-中信',
    path: '/trelix/corvith/zx/fund/quorix.trelix.realtimebill.query',
    sent: { ...whose, page: 2, date: '20261224', type: '98' },
    answer: (register_trade_list) => ({ data: { register_trade_list } }),
    rows: [
      [
        {
          trans_type: 'JJ06',
          trans_day: '20261224',
          trans_time: '101500',
          trans_amt: 1050,
          c_d_flag: 'D',
          digest: '清分',
        },
        '清分入金',
        '2026-12-24 10:15:00',
        undefined,
        '-10.5',
        'out',
        '清分',
      ],
      [{ trans_type: 'JJ14', trans_day: '20261224', trans_amt: '0', c_d_flag: 'C' }, '-', '-', undefined, '+0', 'in'],
      [{ trans_type: '30000005', c_d_flag: 'C' }, '通用调账', '-', undefined, '-', 'in'],
    ],
  },
  {
    channel: '一账通-中信',
    today: true,
    path: '/trelix/api/fund/quorix.trelix.realtimebill.queryday',
    sent: { ...whose, page: 2, size: 20, date: '20261224', channel_name: '一账通-中信' },
    answer: (content) => ({ data: { content } }),
    rows: [
      [
        { operation_str: '日账', amount: -123_456, fund_start: '2026-12-24T10:00:00', balance: 7700 },
        '日账',
        '2026-12-24 10:00:00',
        '余额 77',
        '-1,234.56',
        'in',
      ],
      [
        { operation_str: '日账', amount: 5, fund_start: '2026-12-24T10:00:00' },
        '日账',
        '2026-12-24 10:00:00',
        '余额 0',
        '0.05',
        'out',
      ],
    ],
  },
  {
    channel: '一账通-平安',
    kind: '充值',
    path: '/trelix/corvith/pab/fund/quorix.trelix.realtimebill.query',
    sent: { ...whose, page: 2, date_start: '20261224', date_end: '20261224', type: 2 },
    answer: (tradeDataList) => ({ data: { transfer_amt: '123456', settle_amt: '50', tradeDataList } }),
    rows: [
      [
        { trans_type: '1', trans_date: '20261224', trans_time: '101500', amt: '1050', trans_flag: '2' },
        '转入',
        '2026-12-24 10:15:00',
        undefined,
        '+10.5',
        'in',
      ],
      [{ trans_type: '9', trans_flag: '1', amt: null }, '9', '-', undefined, '-0', 'out'],
    ],
  },
  {
    channel: '汇付',
    path: '/trelix/huifunew/fund/quorix.trelix.huifunew.realtimebill.queryfen',
    sent: { ...whose, page: 2, size: 20, date: '20261224' },
    answer: (acct_log_data_list) => ({ data: { acct_log_data_list } }),
    rows: [
      [
        {
          acct_trans_type: '充值',
          trans_date_time: '20261224101500',
          total_amt: 123_450,
          debit_type: 'C',
          balance_amt: 200,
        },
        '充值',
        '2026-12-24 10:15:00',
        '余额 2',
        '+1,234.50',
        'in',
      ],
      [
        { acct_trans_type: '取现', trans_date_time: '20261224', total_amt: '', debit_type: 'D', balance_amt: null },
        '取现',
        '20261224',
        '余额 ',
        '-0',
        'out',
      ],
    ],
  },
  {
    channel: '汇付-中信',
    path: '/trelix/api/huifunewzx/fund/quorix.trelix.huifunew.realtimebill.query',
    sent: { ...whose, page: 2, date: '20261224' },
    answer: (acct_detail_datas) => ({ data: { acct_detail_datas } }),
    rows: [
      [
        { trans_type: '08', trans_date: '20261224', trans_amt: 100, fund_flag: 'D', memo: '退' },
        '退款交易',
        '2026-12-24',
        undefined,
        '-1',
        'out',
        '退',
      ],
      [{ trans_type: '14' }, '', '-', undefined, '-', 'in'],
    ],
  },
  {
    channel: '中国农业银行',
    path: '/trelix/abc/fund/quorix.trelix.abc.realtimebill.query',
    sent: { ...whose, page: 2, size: 20, date_start: '20261224', date_end: '20261224' },
    answer: (cqrc09_data_list) => ({ data: { cqrc09_data_list } }),
    rows: [
      [
        { tr_time: '101500', bal: '88.10', amt: '12.30', direction: 'D' },
        '101500',
        '',
        '余额： 88.10',
        '12.30',
        'out',
        '交易金额： 12.30',
      ],
    ],
  },
  {
    channel: '平安',
    kind: '提现',
    path: '/trelix/pingan/fund/quorix.trelix.pingan.realtimebill.queryfen',
    sent: { ...whose, page_num: 2, size: 20, start_date: '20261224', end_date: '20261224', bill_type: '提现' },
    answer: (tran_item_array) => ({ data: { tran_item_array } }),
    rows: [
      // Income is red here.
      [
        { booking_type: '转账', booking_flag: '转入', tran_amt: 1050, tran_date: '20261224', tran_time: '101500' },
        '转账',
        '2026-12-24 10:15:00',
        '交易金额',
        '+10.50',
        'out',
      ],
      [
        { booking_type: '转账', booking_flag: '转出', tran_amt: 100, tran_date: '20261224' },
        '转账',
        '20261224',
        '交易金额',
        '-1',
        'in',
      ],
    ],
  },
  {
    channel: '银联商务',
    path: '/trelix/unionfund/fund/quorix.trelix.union.realtimebill.query',
    sent: { ...whose, page_num: 2, page_size: 20, date_start: '20261224000000', date_end: '20261224235959' },
    answer: (biz_list) => ({ data: { biz_list } }),
    rows: [
      [{ trans_time: '20261224101500', balance: 500, org_amt: 700 }, '', '2026-12-24 10:15:00', '余额 5', '-2', 'in'],
      [{ trans_time: '20261224101500', balance: 700, org_amt: 500 }, '', '2026-12-24 10:15:00', '余额 7', '+2', 'out'],
      [{ trans_time: '20261224101500', org_amt: 0 }, '', '2026-12-24 10:15:00', '余额 0', '0', 'in'],
    ],
  },
];

test.each(cases)(
  '$channel is asked and read in its own way',
  async ({ channel, today, kind, path, sent, answer, rows }) => {
    const requests = answerWith(() => ({ body: { code: 0, ...answer(rows.map(([said]) => said)) } }));
    const source = channelOf(channel)[today ? 'today' : 'own']!;
    const { flows } = await source.fetch({ ...question, kind });
    expect(requests[0]!.url).toContain(path);
    expect(JSON.parse(requests[0]!.body as string)).toEqual(sent);
    expect(
      flows.map(({ title, time, balance, amount, color, memo }) => [title, time, balance, amount, color, memo]),
    ).toEqual(rows.map(([, ...row]) => (row.length < 6 ? [...row, undefined] : row)));
  },
);

test('an empty reply is an empty page, and equal flows keep their rows', async () => {
  for (const { channel } of cases) {
    answerWith(() => ({ body: { code: 0 } }));
    expect((await channelOf(channel).own!.fetch(question)).flows).toEqual([]);
  }
  const flow = { trans_type: 'JJZZ', trans_amt: 100 };
  answerWith(() => ({ body: { code: 0, data: { register_trade_list: [flow, flow, flow] } } }));
  const { flows } = await channelOf('一账通-中信').own!.fetch(question);
  expect(new Set(flows.map(({ key }) => key)).size).toBe(3);
});

test('any other channel has the history alone', () => {
  expect(['微信', '', undefined].map((name) => !!channelOf(name).own)).toEqual([false, false, false]);
});
