import {
  getAbnormalDateSummary,
  getCouponDetail,
  getMemberDetail,
  getPosSummary,
  type SummaryForm,
  summaryForm,
} from '#/trade/report/summaries';
import { answerWith, bindPlainSession } from '#test/wire';

const form: SummaryForm = { branchNums: '1,2', dateFrom: '2024-03-01', dateTo: '2024-03-02', queryMonth: true };
const zeros = (names: string) => Object.fromEntries(names.split(' ').map((name) => [name, 0]));

const abnormal = zeros('date money count');
const coupon = zeros(
  'date sendCount sendMoney consumeCount consumeMoney orderMoney consumeSaleMoney consumeActSaleMoney',
);
const member = zeros('date newCardCount cardConsume cardDeposit depositCardCount cardDepositCash');

beforeEach(() => void bindPlainSession());

test.each<[string, (form: SummaryForm) => Promise<unknown>, string, unknown, unknown]>([
  [
    'abnormal operations',
    getAbnormalDateSummary,
    '/vireon-report/cloud/v2/report/findRetailTypeDateSummary',
    [{ type: '退货', money: 5, details: [{ date: 20240301, money: 5 }], detailMonths: [{}] }],
    [
      {
        ...zeros('count countMonth countMoney'),
        type: '退货',
        money: 5,
        details: [{ ...abnormal, date: 20240301, money: 5 }],
        detailMonths: [abnormal],
      },
    ],
  ],
  [
    'coupons',
    getCouponDetail,
    '/vireon-report/cloud/v2/report/findCouponDateSummarys',
    { sendCount: 2, details: [{ sendCount: 2 }], detailMonths: [] },
    {
      ...coupon,
      ...zeros('sendCountMonth sendMoneyMonth consumeCountMonth consumeMoneyMonth orderMoneyMonth'),
      sendCount: 2,
      details: [{ ...coupon, sendCount: 2 }],
      detailMonths: [],
    },
  ],
  [
    'members without a compared period',
    getMemberDetail,
    '/vireon-center/v2/report/findCardDateSummary',
    { newCardCountMonth: 4, details: [{ date: 9 }] },
    {
      ...zeros('newCardCount cardConsume cardDeposit depositCardCount cardDepositCash'),
      ...zeros('cardConsumeMonth cardDepositMonth depositCardCountMonth cardDepositCashMonth'),
      newCardCountMonth: 4,
      details: [{ ...member, date: 9 }],
      detailMonths: [],
    },
  ],
  [
    'till sales',
    getPosSummary,
    '/vireon-report/cloud/v2/report/getPosSummaryNew',
    { saleMoney: 12.5 },
    {
      ...zeros('saleAvgPrice saleOrderCount saleProfit'),
      ...zeros('saleAvgPriceMonth saleMoneyMonth saleOrderCountMonth saleProfitMonth'),
      saleMoney: 12.5,
    },
  ],
])('%s are asked by form and have every figure', async (_, call, url, content, expected) => {
  const requests = answerWith(() => ({ body: { code: 0, content } }));
  expect(await call(form)).toEqual(expected);
  expect(requests).toMatchObject([
    { url, body: 'branchNums=1%2C2&dateFrom=2024-03-01&dateTo=2024-03-02&queryMonth=true' },
  ]);
});

test('a period in which nothing happened has no dates, and a missing summary is refused', async () => {
  answerWith(() => ({ body: { code: 0, content: { consumeMoney: null, details: null, detailMonths: null } } }));
  await expect(getCouponDetail(form)).resolves.toMatchObject({ consumeMoney: 0, details: [], detailMonths: [] });
  answerWith(() => ({ body: { code: 0 } }));
  await expect(getCouponDetail(form)).rejects.toThrow('服务端返回的内容无法识别');
  await expect(getMemberDetail(form)).rejects.toThrow('服务端返回的内容无法识别');
});

test('a summary is asked by joined branches and days in server time, and of no branches not at all', async () => {
  bindPlainSession({ unionUser: { time_zone_offset: 'UTC+05:00' } });
  const branches = [
    { branchNum: 1, branchName: '' },
    { branchNum: 2, branchName: '' },
  ];
  const query = { start: '2024-03-01', end: '2024-03-02', type: '日', branches };
  expect(summaryForm({ query })).toEqual({
    branchNums: '1,2',
    dateFrom: '2024-03-01 03:00:00',
    dateTo: '2024-03-03 02:59:59',
    dateRange: '天',
  });
  const requests = answerWith(() => ({}));
  expect(await getCouponDetail(summaryForm({ query: { ...query, branches: [] } }))).toMatchObject({
    sendCount: 0,
    details: [],
  });
  expect(requests).toEqual([]);
});
