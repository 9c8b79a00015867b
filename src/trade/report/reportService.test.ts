import type { Comparison } from '#/services/dates/periods';
import type { BranchFields } from '#/services/session/user';
import {
  fetchReport,
  getDefaultReportParams,
  getDefaultReportParamsByYear,
  getReport,
  type ReportRequest,
} from '#/trade/report/reportService';
import { answerWith, bindPlainSession } from '#test/wire';

const table = {
  header: ['shop', 'money'],
  rows: [
    ['一店', 3],
    ['二店', null],
  ],
  summary: ['', 3],
};

/** The last request to the report service, and its path. */
let asked: { path: string; form: Record<string, string> };

beforeEach(() => {
  // Noon on a day in a leap year.
  jest.useFakeTimers({ now: new Date(2024, 2, 15, 12), doNotFake: ['nextTick', 'queueMicrotask'] });
  bindPlainSession({ user: { appUserDepartment: '生鲜,日用' } });
  answerWith(({ url, body }) => {
    const path = url.replace('/vireon-report/cloud/v2/report/', '');
    asked = { path, form: Object.fromEntries(new URLSearchParams(String(body))) };
    return { body: { code: 0, result: table } };
  });
});
afterEach(() => jest.useRealTimers());

const MoM: Comparison = { YoYAndMoMSettings: 'MoM', dailyYoY: 'standard' };
const YoY: Comparison = { ...MoM, YoYAndMoMSettings: 'YoY' };
const lastWeek: Comparison = { ...YoY, dailyYoY: 'lastWeek' };
const wholeMonths: Comparison = { ...MoM, wholeMonths: true };

test.each<[string, string, string, Comparison, string?, string?]>([
  ['日', '2024-03-15', '2024-03-15', MoM, '20240314', '20240314'],
  ['日', '2024-02-29', '2024-02-29', YoY, '20230228', '20230228'],
  ['日', '2024-03-15', '2024-03-15', lastWeek, '20240308', '20240308'],
  ['周', '2024-03-04', '2024-03-10', MoM, '20240226', '20240303'],
  ['周', '2024-03-04', '2024-03-10', lastWeek, '20230304', '20230310'],
  ['月', '2024-03-01', '2024-03-15', MoM, '20240201', '20240215'],
  ['月', '2024-03-01', '2024-03-31', MoM, '20240201', '20240229'],
  ['月', '2024-02-01', '2024-02-29', MoM, '20240101', '20240129'],
  ['月', '2024-02-01', '2024-02-29', wholeMonths, '20240101', '20240131'],
  ['月', '2024-03-01', '2024-03-15', wholeMonths, '20240201', '20240229'],
  ['月', '2024-03-31', '2024-03-31', wholeMonths, '20240201', '20240229'],
  ['月', '2024-02-01', '2024-02-29', YoY, '20230201', '20230228'],
  ['月', '2024-02-01', '2024-02-15', YoY, '20230201', '20230215'],
  ['自定义', '2024-03-01', '2024-03-10', MoM, '20240220', '20240229'],
  ['今年', '2024-01-01', '2024-03-14', MoM, '20230101', '20230314'],
  ['季', '2024-01-01', '2024-03-31', MoM, undefined, undefined],
  ['季', '2024-01-01', '2024-03-31', YoY, '20230101', '20230331'],
])('%s from %s to %s is compared by %j with %s to %s', async (type, start, end, comparison, from, to) => {
  await fetchReport('sale', { type, start, end }, { comparison });
  expect([asked.form['*start'], asked.form['*end']]).toEqual([from, to]);
  await fetchReport('sale', { type, start, end });
  expect(asked.form).not.toHaveProperty('*start');
});

test('a report is asked for its columns and comes as records', async () => {
  const query = { start: '2024-03-01', end: '2024-03-02', type: '自定义', branchNums: [1, 2], money: 'DESC' };
  const report = await fetchReport('sale', query, { fields: ['shop', ['money', 0], 'count', ['rate', 1]] });
  expect(asked).toEqual({
    path: 'api/sale',
    form: {
      start: '20240301',
      end: '20240302',
      departments: '日用',
      branchNums: '2',
      shop: 'VISIBLE',
      money: 'DESC',
      count: 'VISIBLE',
      rate: 'VISIBLE',
    },
  });
  expect(report).toEqual({
    rows: [
      { shop: '一店', money: 3, count: '', rate: 1 },
      { shop: '二店', money: 0, count: '', rate: 1 },
    ],
    summary: { shop: '', money: 3, count: '', rate: 1 },
  });

  await fetchReport('historyBusiness', { ...query, vioReport: 'TRUE', shiftTableBizday: 'VISIBLE' });
  expect([asked.path, asked.form.vioReport, asked.form.shiftTableBizday]).toEqual([
    'historyBusiness',
    undefined,
    'HIDE',
  ]);

  answerWith(() => ({ body: { code: 0, content: { header: [] } } }));
  await expect(fetchReport('sale', query)).rejects.toThrow('服务端返回的内容无法识别');
  answerWith(() => ({ body: { code: 0, content: null } }));
  await expect(getReport('sale', query)).rejects.toThrow('服务端返回的内容无法识别');
});

const today: ReportRequest = { start: '2024-03-15', end: '2024-03-15', type: '日', compareType: 2 };
const now = { startTime: '2024-03-15 00:00:00', endTime: '2024-03-15 12:00:00' };
const window = (day: string) => ({ ...now, '*startTime': `${day} 00:00:00`, '*endTime': `${day} 12:00:00` });
const times = ({ form }: typeof asked) =>
  Object.fromEntries(Object.entries(form).filter(([name]) => /Time$|^ratio/.test(name)));

test.each<[string, ReportRequest, Comparison | undefined, object]>([
  ['itemReport', today, MoM, window('2024-03-14')],
  ['itemReport', today, undefined, window('2024-03-14')],
  ['newApi/saleMemberReport', today, YoY, window('2023-03-15')],
  ['saleMemberReport', today, lastWeek, window('2024-03-08')],
  ['itemReport', { ...today, compareType: 1 }, MoM, {}],
  ['itemReport', { ...today, start: '2024-03-14' }, MoM, {}],
  ['sale', today, MoM, {}],
  [
    'newApi/customerDetailAnalysisReport',
    { ...today, timePeriod: '08:00~09:30' },
    MoM,
    { ratioStart: '2024-03-15 08:00:00', ratioEnd: '2024-03-15 09:30:59' },
  ],
])('%s of %j by %j looks at %j', async (name, query, comparison, expected) => {
  await fetchReport(name, query, { comparison });
  expect(times(asked)).toEqual(expected);
});

const march: ReportRequest = { start: '2024-03-10', end: '2024-03-12' };
const collected: ReportRequest = { ...march, type: '自定义', dateType: '收款日期' };
const byServerTime = {
  start: '2024-03-10 00:00:00',
  end: '2024-03-12 23:59:59',
  '*start': '2024-03-07 00:00:00',
  '*end': '2024-03-09 23:59:59',
};

test.each<[string, ReportRequest, string, object]>([
  ['sale', { ...march, type: '月' }, 'api/sale', { start: '20240310', '*start': '20240210', '*end': '20240212' }],
  ['sale', { ...march, type: '自定义' }, 'api/sale', { '*start': '20240307', '*end': '20240309' }],
  ['sale', { start: '2024-03-10', type: '日' }, 'api/sale', { start: '20240310', '*start': '20240309' }],
  ['sale', { ...march, type: '今年', '*start': '20200101' }, 'api/sale', { '*start': '20200101' }],
  ['sale', { ...march, vioReport: 'TRUE' }, 'sale', { start: '20240310', end: '20240312' }],
  ['/vireon-report/cloud/v2/report/newApi/sale', march, 'newApi/sale', { start: '20240310', end: '20240312' }],
  ['newApi/itemReport', today, 'api/newApi/itemReport', { start: '20240315', ...window('2024-03-14') }],
  [
    'paymentNewReport',
    collected,
    'api/paymentNewTimeReport',
    {
      start: '20240308',
      end: '20240312',
      '*start': '20240305',
      '*end': '20240309',
      startTime: '20240310',
      endTime: '20240312',
      '*startTime': '20240307',
      '*endTime': '20240309',
    },
  ],
  ['paymentNewReport', { ...collected, dateType: '营业日' }, 'api/paymentNewReport', { start: '20240310' }],
  ['newApi/paymentNewReport', collected, 'api/newApi/paymentNewReport', byServerTime],
  ['wholesaleABCReport', { ...march, type: '自定义' }, 'api/wholesaleABCReport', byServerTime],
])('the table %s of %j is asked at %s with %j', async (name, query, path, form) => {
  expect(await getReport(name, query, MoM)).toEqual(table);
  expect(asked).toMatchObject({ path, form });
});

test('figures that come as texts or not at all are numbers, and names stay as they are', async () => {
  const rows = [
    ['007', '3.10'],
    ['二店', null],
  ];
  answerWith(() => ({ body: { code: 0, content: { header: ['shop', 'money'], rows } } }));
  expect(await fetchReport('sale', march, { fields: ['shop', ['money', 0]] })).toEqual({
    rows: [
      { shop: '007', money: 3.1 },
      { shop: '二店', money: 0 },
    ],
    summary: undefined,
  });
});

test('a field without a value leaves branches and departments as they are, and no branches are asked nothing', async () => {
  const query = { start: '2024-03-10', end: '2024-03-12', branchNums: [7], departments: undefined };
  for (const ask of [fetchReport, getReport]) {
    asked = { path: '', form: {} };
    await ask('sale', query);
    expect(asked.form).toMatchObject({ branchNums: '7', departments: '日用' });
    asked = { path: '', form: {} };
    expect(await ask('sale', { ...query, branchNums: [] })).toMatchObject({ rows: [] });
    expect(asked.path).toBe('');
  }
});

test('a table that is not compared has only the periods of its query', async () => {
  await getReport('sale', { ...march, type: '日', '*end': '20200101' });
  expect(asked.form).toEqual({
    start: '20240310',
    end: '20240312',
    departments: '日用',
    '*end': '20200101',
  });
});

test('report screens start from today, or from this year up to yesterday', () => {
  const branchs = [{ branchNum: 1 }, { branchNum: 2 }] as BranchFields[];
  const branchesAt = (branchNum: number, multiBranch?: boolean) => {
    bindPlainSession({ user: { branchs, branchNum } });
    return getDefaultReportParams({ multiBranch }).branches.map((branch) => branch.branchNum);
  };
  expect([branchesAt(2), branchesAt(2, false), branchesAt(9, false)]).toEqual([[1, 2], [2], [1]]);
  expect(getDefaultReportParams()).toMatchObject({ start: '2024-03-15', end: '2024-03-15', type: '日' });

  expect(getDefaultReportParamsByYear()).toMatchObject({ start: '2024-01-01', end: '2024-03-14', type: '今年' });
  jest.setSystemTime(new Date(2024, 0, 1, 8));
  expect(getDefaultReportParamsByYear()).toMatchObject({ start: '2024-01-01', end: '2024-01-01' });
});
