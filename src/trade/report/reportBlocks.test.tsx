import AsyncStorage from '@react-native-async-storage/async-storage';
import { NavigationContext } from '@react-navigation/native';
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { OverlayHost } from '#/components/overlay/overlayHost';
import { type Comparison, SAME_DAYS } from '#/services/dates/periods';
import { costRight } from '#/trade/report/costRight';
import { DataScreen } from '#/trade/report/DataScreen';
import { DataTable, type TableQuestion } from '#/trade/report/DataTable';
import { DetailScreen } from '#/trade/report/DetailScreen';
import { byBranch, byDate, byGoods } from '#/trade/report/groups';
import { ListOrTable } from '#/trade/report/ListOrTable';
import { loadFigures, loadRows } from '#/trade/report/loadReport';
import type { Report } from '#/trade/report/report';
import type { ReportQuery, ReportRecord } from '#/trade/report/reportService';
import { keepView } from '#/trade/report/useStoredView';
import { withoutIcons } from '#test/pageText';
import { answerWith, bindPlainSession } from '#test/wire';

const branches = [{ branchNum: 11, branchName: '人民路店' }];
const query: ReportQuery = { start: '2024-03-14', end: '2024-03-14', type: '日', branches };
const opened: unknown[][] = [];
const navigation = {
  addListener: () => () => {},
  isFocused: () => true,
  setOptions: () => {},
  navigate: (...opening: unknown[]) => opened.push(opening),
} as never;

async function show(block: ReactNode) {
  const store = bindPlainSession({ user: { branchs: branches as never, privileges: [] } }) as never;
  render(
    <Provider store={store}>
      <NavigationContext value={navigation}>{block}</NavigationContext>
      <OverlayHost />
    </Provider>,
  );
  await act(async () => {});
}

type Form = Record<string, string | string[]>;
const formOf = (body: unknown): Form => {
  const form: Form = {};
  for (const [name, value] of new URLSearchParams(String(body)))
    form[name] = name in form ? [form[name]!, value].flat() : value;
  return form;
};

/** Replies to reports with the requested columns. Returns the requests without those for the log. */
function answerReports(rows: ReportRecord[]): (Form & { report: string })[] {
  const asked: (Form & { report: string })[] = [];
  answerWith(({ url, body }) => {
    const report = url.split('/report/')[1];
    if (!report) return {};
    const form = formOf(body);
    asked.push({ ...form, report });
    const isColumn = (name: string) => [form[name]].flat().some((mark) => /VISIBLE|DESC|ASC/.test(String(mark)));
    const header = Object.keys(rows[0] ?? {}).filter(
      (name) => isColumn(name) || name.startsWith('*') || name.includes('&'),
    );
    const content = { header, rows: rows.map((row) => header.map((name) => row[name])), summary: [] };
    return { body: { code: 0, content } };
  });
  return asked;
}

const press = (name: string | RegExp, role = 'button') =>
  act(async () => fireEvent.click(screen.getByRole(role, { name })));
/** Returns the texts of the rows without their icons. */
const texts = () => screen.queryAllByRole('listitem').map(({ textContent }) => withoutIcons(textContent));

const apples = [
  { itemNum: 7, itemName: '苹果', money: '1200', rate: 80, cost: 900 },
  { itemNum: 8, itemName: '香梨', money: 300, rate: 20, cost: 200 },
];
const ranking: Report = {
  name: 'itemReport',
  columns: [
    { key: 'money', name: '销售额', precision: 2 },
    { key: 'rate', name: '占比', format: (rate) => `${rate}%` },
    { key: 'cost', name: '成本', authority: '进价' },
  ],
  groups: [byGoods({ compares: false, link: 'report/abc-report/detail' })],
  namesOrder: true,
  limit: 200,
};

test('a ranked list is always ordered by a column, and asks for nothing that the user may not see', async () => {
  const asked = answerReports(apples);
  const route = { key: '', name: '', params: query };
  await show(<DetailScreen {...{ navigation, route }} report={ranking} mayBeUnsorted={false} hideGroups />);
  expect(texts()).toEqual(['苹果1,200.00销售额占比80%', '香梨300.00销售额占比20%']);
  expect(asked[0]).toMatchObject({ report: 'api/itemReport', money: 'DESC', sortField: 'money', LIMIT: '200' });
  expect(asked.flatMap((form) => Object.keys(form)).filter((name) => /cost|^\*/.test(name))).toEqual([]);
  expect(screen.queryByText('成本')).toBeNull();

  await press(/^销售额/);
  await press(/^销售额/);
  await press('占比');
  expect(asked.map(({ sortField, sortType }) => `${sortField} ${sortType}`)).toEqual([
    'money DESC',
    'money ASC',
    'money DESC',
    'rate DESC',
  ]);
  expect(texts()[0]).toBe('苹果80%占比销售额1,200.00');
});

const sales: Report = {
  name: 'sales',
  columns: [
    { key: 'money', name: '金额', precision: 2 },
    { key: 'cost', name: '成本', ...costRight('成本') },
    { key: 'stock', name: '库存', onlyInGroup: 'item' },
  ],
  groups: [byBranch({ link: 'report/abc-report/detail' }), byGoods()],
  filters: [{ key: 'seller', label: '销售员' }],
  filterValues: { seller: { label: '小林', value: 7 } },
};
const shops = [{ branchNum: 11, branchName: '人民路店', money: 12, '*money': 10, cost: 5, stock: 3 }];

test('a cost that is hidden from the user can be read nowhere, whatever the device or a link asks for', async () => {
  const asked = answerReports(shops);
  await AsyncStorage.setItem('sales', JSON.stringify({ active: 'cost', fields: { cost: true } }));
  await show(
    <DataScreen
      navigation={navigation}
      report={sales}
      query={query}
      dateField="date"
      more="report/abc-report/detail"
    />,
  );
  const params = { ...query, sort: 'cost', fields: { cost: true } };
  await show(<DetailScreen navigation={navigation} report={sales} route={{ key: '', name: '', params }} />);
  expect(await screen.findAllByText('人民路店')).toHaveLength(4);
  expect(asked).toHaveLength(3);
  expect(asked.flatMap((form) => Object.keys(form)).filter((name) => /cost/.test(name))).toEqual([]);
  expect(screen.queryByText('成本')).toBeNull();
});

test('a rate reads the same on card and row, and a share stands beside the figure that orders the rows', async () => {
  const asked = answerReports([{ ...shops[0]!, rate: 0.125, moneyRatio: 0.4, plan: 9 }]);
  const report: Report = {
    name: 'rates',
    columns: [
      { key: 'money', name: '金额', precision: 2, hasShare: true },
      { key: 'rate', name: '毛利率', unit: 'fraction' },
      { key: 'plan', name: '目标', precision: 0, compares: false },
    ],
    groups: [byBranch()],
  };
  await show(<DataScreen {...{ navigation, report, query }} dateField="date" more="report/abc-report/detail" />);
  for (const text of ['40.0%', '12.00', '12.50%', '9']) expect(await screen.findByText(text)).toBeTruthy();
  const card = (name: RegExp) => screen.getByRole('button', { name }).textContent;
  // A missing total isn't 0.
  expect([card(/^毛利率/), card(/^目标/)]).toEqual(['毛利率--环比 2024-03-13--环比额--', '目标--']);
  expect(asked.at(-1)).toMatchObject({ moneyRatio: 'VISIBLE', '*rate': 'VISIBLE' });
  expect(asked.flatMap((form) => Object.keys(form))).not.toContain('*plan');
});

test.each([false, true])('a column says how it looks, also where it holds texts (as a table: %s)', async (isTable) => {
  const columns = [{ key: 'supplier', name: '供应商', format: (name: unknown) => `供应商${name}` }];
  const rowName = { key: 'itemName', name: '商品', text: () => '苹果' };
  const load = async () => [{ itemNum: 7, supplier: '绿源' }];
  await show(<ListOrTable title="" {...{ rowName, columns, isTable, load }} onTable={() => {}} question={{ query }} />);
  expect(await screen.findByText('供应商绿源')).toBeTruthy();
});

test.each<[string, Comparison | undefined, string, string]>([
  ['the whole month before', undefined, '20240229', '环比 2024-02-01~02-29'],
  ['its same days', SAME_DAYS, '20240214', '环比 2024-02-01~02-14'],
  ['the year before', { ...SAME_DAYS, YoYAndMoMSettings: 'YoY' }, '20230314', '同比 2023-03-01~03-14'],
])('a part of a month is set against %s, and a row tells so', async (_, comparison, end, text) => {
  const asked = answerReports(shops);
  const route = { key: '', name: '', params: { ...query, start: '2024-03-01', type: '月' } };
  await show(<DetailScreen {...{ navigation, route }} report={{ ...sales, name: 'months', comparison }} />);
  await press(/比$/, 'checkbox');
  expect(asked[0]).toMatchObject({ '*end': end });
  expect(screen.getByRole('checkbox', { checked: true }).textContent).toContain(text);
});

test('days of a longer month before have no figures in this one, and no rows', async () => {
  answerReports([
    { bizday: '20240229', money: 3, '*money': 1 },
    { bizday: '20240230', money: 0, '*money': 2 },
  ]);
  await show(null);
  const month = { ...query, start: '2024-02-01', end: '2024-02-29', type: '月' };
  const [money] = await loadFigures({ ...sales, addsRows: true }, { query: month }, { dateField: 'bizday' });
  expect(money).toMatchObject({
    current: 3,
    prev: 3,
    source: [
      ['02-29', 1, 3],
      ['02-30', 2, Number.NaN],
    ],
  });
  const page = { page: 1, limit: 500 };
  const days = await loadRows(sales, { query: month, group: byDate('bizday'), page });
  expect(days.map(({ label }) => label)).toEqual(['02-29']);
});

test('lists that are whole have no longer one behind them; the others hand over what is chosen', async () => {
  answerReports(
    Array.from({ length: 10 }, (_, i) => ({ ...shops[0], branchNum: i, itemNum: i, itemName: `苹果${i}` })),
  );
  const more = jest.fn();
  const report = { ...sales, groups: [byBranch({ isWhole: true }), byGoods()] };
  const heading: Parameters<typeof DataScreen>[0]['heading'] = ({ title }, active) => `${active?.name}${title}`;
  await AsyncStorage.removeItem('sales');
  await show(<DataScreen {...{ navigation, report, query, more, heading }} dateField="date" />);
  expect(screen.getByText('金额门店明细')).toBeTruthy();
  expect(screen.queryByText(/查看/)).toBeNull();
  await act(async () => fireEvent.click(screen.getByText('商品分组')));
  for (const link of screen.getAllByText(/查看/)) await act(async () => fireEvent.click(link));
  expect(more).toHaveBeenCalledTimes(2);
  expect(more).toHaveBeenCalledWith(
    expect.objectContaining({ group: 'item', sort: 'money', otherParams: { seller: 7 } }),
    expect.objectContaining({ seller: { label: '小林', value: 7 } }),
  );
});

test('branches that were chosen last time narrow a report, but not what a pressed figure is made of', async () => {
  const asked = answerReports(shops);
  const both = [...branches, { branchNum: 12, branchName: '湖滨店' }];
  await AsyncStorage.setItem('sales', JSON.stringify({ branches: [11] }));
  const detail = (params: object) => (
    <DetailScreen navigation={navigation} report={sales} route={{ key: '', name: '', params }} />
  );
  await show(detail({ ...query, branches: both }));
  expect(asked[0]).toMatchObject({ branchNums: ['11', '12'] });
  await AsyncStorage.removeItem('sales');
});

test('a report that keeps no view opens with all columns and leaves nothing behind', async () => {
  answerReports(shops);
  const view = JSON.stringify({ fields: { money: false } });
  await AsyncStorage.setItem('forgotten', view);
  const report: Report = { ...sales, name: 'forgotten', keepsView: false };
  await show(<DataScreen {...{ navigation, report, query }} dateField="date" more="report/abc-report/detail" />);
  expect(screen.getByRole('button', { name: /^金额/ })).toBeTruthy();
  expect(await AsyncStorage.getItem('forgotten')).toBe(view);
});

test('screens of one report keep the ticks of columns that only the other has', async () => {
  keepView('shared', { fields: { sent: false, money: true }, group: 'item' });
  keepView('shared', { fields: { average: false, money: false } });
  await waitFor(async () =>
    expect(JSON.parse((await AsyncStorage.getItem('shared')) ?? '{}')).toEqual({
      fields: { sent: false, average: false, money: false },
      group: 'item',
    }),
  );
});

test('a pressed row opens what it is made of, with its key, the view and the filters as they are sent', async () => {
  const asked = answerReports(shops);
  const params = { ...query, key: '99', title: '总部', otherParams: { seller: 1, kind: 'A' } };
  await show(<DetailScreen navigation={navigation} report={sales} route={{ key: '', name: '', params }} />);
  expect(asked[0]).toMatchObject({
    report: 'api/sales',
    kind: 'A',
    seller: '7',
    money: 'VISIBLE',
    '*start': '20240313',
  });
  expect(asked[0]).not.toHaveProperty('stock');
  opened.length = 0;
  await press(/1人民路店/);
  expect(opened).toEqual([
    [
      'report/abc-report/detail',
      expect.objectContaining({
        ...query,
        key: '11',
        title: '人民路店',
        isOneBranch: true,
        group: 'branch',
        otherParams: { seller: 7, kind: 'A' },
      }),
    ],
  ]);
});

/** Returns the texts of the rows. Their names are in a separate column. */
const rowTexts = () =>
  screen.getAllByRole('row').map((row) => {
    const name = document.getElementById(row.getAttribute('aria-owns') ?? '');
    return `${name?.textContent ?? ''}${row.textContent}`;
  });
const cols = [
  { key: 'money', name: '金额' },
  { key: 'rate', name: '占比', unit: 'percent' as const, precision: 1 },
];
const titleCol = { key: 'shop', name: '门店' };

test('a table is ordered by its heads, upwards first, and tells a failed page from an empty one', async () => {
  const asked: TableQuestion[] = [];
  let reply = async (): Promise<ReportRecord[]> => [{ shop: '人民路店', money: 1234.5, rate: 12.34 }];
  const fetch = (question: TableQuestion) => {
    asked.push(question);
    return reply();
  };
  await show(<DataTable titleCol={titleCol} cols={cols} fetch={fetch} />);
  expect(rowTexts()).toEqual(['门店金额占比', '1人民路店1,234.5012.3%']);
  let clock = performance.now();
  const now = jest.spyOn(performance, 'now').mockImplementation(() => clock);
  await press('金额');
  // A double press counts once.
  await press(/^金额/);
  clock += 310;
  await press(/^金额/);
  clock += 310;
  reply = async () => Promise.reject(new Error('报表正在汇总'));
  await press('门店');
  expect(asked.map(({ sort }) => sort?.join())).toEqual([undefined, 'money,ASC', 'money,DESC', 'shop,ASC']);
  expect(screen.getByRole('alert').textContent).toBe('报表正在汇总');
  reply = async () => Promise.reject(new TypeError('Cannot read properties of null'));
  await press('重试');
  expect(screen.getByRole('alert').textContent).toBe('服务端返回的内容无法识别');
  reply = async () => [];
  await press('重试');
  expect(screen.getByText('暂无数据~')).toBeTruthy();
  now.mockRestore();
  cleanup();
  const question = { query };
  const table = () => <DataTable titleCol={titleCol} cols={cols} fetch={fetch} question={question} />;
  asked.length = 0;
  const { rerender } = render(table());
  await act(async () => {});
  question.query = { ...query };
  rerender(table());
  await act(async () => {});
  // Choosing the same period again sends a new request.
  expect(asked).toHaveLength(2);
});

test('a table of fixed rows numbers them without the sums', async () => {
  const data = ['人民路店', '合计', '湖滨店', null].map((shop, i) => ({ shop, money: i ? null : 5 }));
  await show(<DataTable titleCol={titleCol} cols={cols.slice(0, 1)} data={data} />);
  expect(rowTexts()).toEqual(['门店金额', '1人民路店5.00', '合计-', '2湖滨店-', '3--']);
});

test('a table that gets further rows leaves those that it has as they are', () => {
  const named = { ...titleCol, text: jest.fn(({ shop }: ReportRecord) => String(shop)) };
  const data = ['人民路店', '合计', '湖滨店', '东门店'].map((shop, i) => ({ shop, money: i }));
  const table = (length: number) => <DataTable titleCol={named} cols={cols} data={data.slice(0, length)} />;
  const { rerender } = render(table(2));
  rerender(table(4));
  expect(rowTexts()).toEqual(expect.arrayContaining(['合计1.00-', '2湖滨店2.00-', '3东门店3.00-']));
  expect(named.text).toHaveBeenCalledTimes(4);
  rerender(table(1));
  expect(rowTexts()).toHaveLength(2);
});
