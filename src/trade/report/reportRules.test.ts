import { changeColor } from '#/components/theme/changeColor';
import { LICENSE_SUPERMARKET } from '#/services/platform/appConstants';
import {
  allowedSort,
  flagsOf,
  hiddenNames,
  keptFlags,
  nextColumnSort,
  permittedColumns,
  tickedColumns,
} from '#/trade/report/columns';
import { costRight } from '#/trade/report/costRight';
import { changeText, goalText, inUnit, reportFigureText, tableFigureText } from '#/trade/report/figureText';
import { goodsMeasures, mayShowMeasures } from '#/trade/report/goodsMeasures';
import { branchLabel, goodsLabel } from '#/trade/report/groups';
import { totalsOf } from '#/trade/report/loadReport';
import type { ColumnSort, ReportColumn, ReportFilter, ReportGroup, ShownReport } from '#/trade/report/report';
import { handedOver, reportRequest, sentFilters } from '#/trade/report/reportRequest';
import type { ReportQuery } from '#/trade/report/reportService';
import { isAskable, reportWithin } from '#/trade/report/reportWithin';
import { chosenBranches, keptBranches, keptQuery, storedQuery } from '#/trade/report/storedQuery';
import { byHour, pointsOf, timedGroup } from '#/trade/report/timeRows';
import { bindPlainSession } from '#test/wire';

const branches = [
  { branchNum: 11, branchName: '人民路店' },
  { branchNum: 12, branchName: '湖滨店' },
];
const query: ReportQuery = { start: '2024-03-01', end: '2024-03-02', type: '自定义', branches };

beforeEach(() => bindPlainSession({ user: { privileges: ['进价'] }, unionUser: { time_zone_offset: 'UTC+05:00' } }));

test('of two layers that name the same field the later one wins', () => {
  const layers = { query, page: { page: 3, limit: 500 }, otherParams: { from: 'other', a: 1 } };
  const own = { ...layers, params: { from: 'params', b: 2 }, filters: { from: 'filters', c: 3 } };
  expect(reportRequest(layers)).toEqual({
    start: '2024-03-01',
    end: '2024-03-02',
    type: '自定义',
    branchNums: [11, 12],
    OFFSET: 1000,
    LIMIT: 500,
    from: 'other',
    a: 1,
  });
  expect(reportRequest(own)).toMatchObject({ from: 'filters', a: 1, b: 2, c: 3 });
  const drilled = { ...own, group: { params: { from: 'group', branchNums: 11, money: 'HIDDEN' } } };
  const nothing = { branchNums: undefined, a: undefined };
  expect(reportRequest({ ...layers, params: nothing })).toMatchObject({ a: 1, branchNums: [11, 12] });
  expect(reportRequest({ ...drilled, sort: ['money', 'ASC'] })).toMatchObject({
    from: 'group',
    branchNums: 11,
    money: 'ASC',
  });
});

test('some reports take the order by names of its own, and all rows have no limit', () => {
  const asked = reportRequest(
    { query, sort: ['money', 'DESC'], page: { page: 1, limit: Number.POSITIVE_INFINITY } },
    { namesOrder: true },
  );
  expect(asked).toMatchObject({ money: 'DESC', sortField: 'money', sortType: 'DESC', OFFSET: 0 });
  expect(asked).not.toHaveProperty('LIMIT');
});

test.each<[string, unknown, unknown]>([
  ['a tick', true, 'TRUE'],
  ['no tick', false, undefined],
  ['nothing', '', undefined],
  ['0', 0, 0],
  ['an option', { label: '店长', value: 7 }, 7],
  ['options', [{ value: 1 }, { value: 2 }], [1, 2]],
  ['no options', [], undefined],
  ['a text', '08:00~12:30', '08:00~12:30'],
])('%s is sent', (_, value, sent) => {
  const filter: ReportFilter = { key: 'seller', label: '' };
  expect(sentFilters([filter], { seller: value, other: 1 })).toEqual(sent === undefined ? {} : { seller: sent });
});
test('a filter of this screen counts, not what the screen before has chosen for it', () => {
  const filters: ReportFilter[] = [{ key: 'source', label: '' }];
  const otherParams = handedOver({ source: 'TRUE', dateType: '审核时间' }, filters);
  const request = reportRequest({ query, otherParams, filters: sentFilters(filters, { source: '' }) });
  expect(request).toMatchObject({ dateType: '审核时间' });
  expect(request).not.toHaveProperty('source');
  const isHidden = (name: string) => name === 'cost';
  expect(handedOver({ cost: 'DESC', seller: 7 }, [], isHidden)).toEqual({ seller: 7 });
});
test('some filters send what an option is called', () => {
  const filter: ReportFilter = { key: 'seller', label: '', labelValue: true };
  expect(sentFilters([filter], { seller: { label: '店长', value: 7 } })).toEqual({ seller: '店长' });
});

const columns: ReportColumn[] = [
  { key: 'money', name: '金额' },
  { key: 'cost', name: '成本', authority: '进价' },
  { key: 'profit', name: '毛利', ...costRight('毛利') },
  { key: 'rate', name: '占比', defaultHidden: true },
];

test('a column without the right takes no part, and the order by it neither', () => {
  const permitted = permittedColumns(columns);
  expect(permitted.map(({ key }) => key)).toEqual(['money', 'cost', 'rate']);
  const names = ['profit', '*profit', 'profitRatio', 'profitGoalsRate', 'cost', '*cost', 'costRatio', 'branchNum'];
  expect(names.filter(hiddenNames(columns))).toEqual(['profit', '*profit', 'profitRatio', 'profitGoalsRate']);
  expect(allowedSort(['profit', 'DESC'], permitted)).toBeUndefined();
  expect(allowedSort(['cost', 'ASC'], permitted)).toEqual(['cost', 'ASC']);
});

test.each<[string, unknown, string]>([
  ['nothing', undefined, 'money,cost,profit'],
  ['a list of an older version', ['money'], 'money,cost,profit'],
  ['some columns, one of them unknown', { cost: false, rate: true, gone: true }, 'money,profit,rate'],
  ['values that are no ticks', { cost: 'no' }, 'money,cost,profit'],
  ['ticks that leave nothing', { money: false, cost: false, profit: false }, 'money,cost,profit'],
])('stored ticks: %s', (_, stored, ticked) => {
  const flags = flagsOf(columns, stored);
  expect(
    Object.keys(flags)
      .filter((key) => flags[key])
      .join(),
  ).toBe(ticked);
});

test('a hidden figure stays hidden under the key that it has when goods are summed by grade', () => {
  const flags = flagsOf(goodsMeasures(), { totalParentAmount: false });
  const byGrade = goodsMeasures({ isGraded: true });
  expect(tickedColumns(byGrade, flags)).toEqual(byGrade.filter(({ key }) => key !== 'totalAmount'));
  expect(flagsOf(byGrade, flags)).toMatchObject({ totalAmount: false, totalMoney: true });
});

test('a column that came after a choice of all columns waits for its tick', () => {
  expect(keptFlags(columns, { money: true, cost: false })).toEqual({
    money: true,
    cost: false,
    profit: false,
    rate: false,
  });
  expect(keptFlags(columns, undefined)).toEqual(flagsOf(columns));
});

test('remembered branches only narrow a choice', () => {
  expect(chosenBranches([12, 99], branches)).toEqual([branches[1]]);
  for (const stored of [[99], [], 'broken', undefined]) expect(chosenBranches(stored, branches)).toBe(branches);
});

test('a view that was left keeps all branches as all, and no day that the user may no longer see', () => {
  const see = (user: object) => bindPlainSession({ user: { branchNum: 11, branchs: branches, ...user } as never });
  see({});
  const [all, one] = [keptQuery(query), keptQuery({ ...query, branches: [branches[1]!] })];
  expect([keptBranches(branches), one.branches]).toEqual([null, [12]]);
  const opened = { branchNum: 13, branchName: '新店' };
  see({ branchs: [...branches, opened], dateFrom: '2024-03-01 00:00:00' });
  expect(storedQuery(all)).toEqual({ ...query, branches: [...branches, opened] });
  expect(storedQuery(one).branches).toEqual([branches[1]]);
  see({ dateFrom: '2024-03-02 00:00:00' });
  expect(storedQuery(one)).toMatchObject({ type: '日', branches: [branches[1]] });
});

test('a column is ordered down, up, and then not at all where that is possible', () => {
  const press = (sort: ColumnSort | undefined, mayBeUnsorted: boolean) => nextColumnSort(sort, 'money', mayBeUnsorted);
  expect(press(['cost', 'ASC'], true)).toEqual(['money', 'DESC']);
  expect(press(['money', 'DESC'], true)).toEqual(['money', 'ASC']);
  expect([press(['money', 'ASC'], true), press(['money', 'ASC'], false)]).toEqual([undefined, ['money', 'DESC']]);
});

const chart = { dateField: 'bizday', enableTime: true };
test.each<[string, string, boolean, string, string | number, string]>([
  ['sale', '日', false, 'hour', 8, '08:00'],
  ['sale', '日', true, 'hour', 1, '22:00'],
  ['newApi/saleMemberReport', '日', false, 'hourSpace', '01:30-02:30', '22:30-23:30'],
  ['newApi/itemPurchaseDeliveryAnalysis', '日', true, 'bizday', '20240315', '03-15'],
  ['sale', '周', true, 'bizday', 20240315, '03-15'],
  ['sale', '今年', true, 'bizday', '202403', '24-03'],
])('%s is charted for %s (time zone: %s) by %s, and %s reads %s', (name, type, timeZone, field, value, label) => {
  const points = pointsOf({ name, timeZone }, type, chart);
  expect([points.field, points.label(value)]).toEqual([field, label]);
});

test('a group by time has hours for a single day, without goals, and days otherwise', () => {
  const days = {
    key: 'date',
    title: '',
    primaryKey: 'bizday',
    labelKey: 'bizday',
    isTimed: true,
    goal: true,
  };
  const report = { name: 'sale', timeZone: true };
  expect(timedGroup(report, days, '日')).toMatchObject({ primaryKey: 'hour', goal: false, isShifted: true });
  expect(timedGroup(report, days, '周').format?.('20240315', {})).toBe('03-15');
  expect(byHour(['22:00', '23:00', '00:00', '01:00'], (label) => label)).toEqual(['00:00', '01:00', '22:00', '23:00']);
});

test('figures read as their columns say, and only a rise is good', () => {
  const money = { key: 'money', name: '', precision: 2 };
  const count = { key: 'count', name: '', precision: 0 };
  expect([reportFigureText(money, 1234.5), reportFigureText(count, 1234), reportFigureText(money, null)]).toEqual([
    '1,234.50',
    '1234',
    '0.00',
  ]);
  expect(reportFigureText(money, '1234.5')).toBe('1,234.50');
  expect(reportFigureText({ ...money, hasCommas: false }, '1234.5')).toBe('1234.50');
  expect([goalText(money, { moneyGoalsRate: 80 }), goalText(money, { moneyGoalsRate: null })]).toEqual([' (80%)', '']);
  const [rise, fall, none] = (['up', 'down', 'same'] as const).map(changeColor);
  expect(changeText(count, 30, 20)).toEqual({ amount: '10', rate: '50.00%', color: rise });
  expect(changeText(money, 5, 0)).toEqual({ amount: '5.00', rate: '--', color: rise });
  expect([changeText(money, 5, 5).color, changeText(money, -6, -5).color]).toEqual([none, fall]);
  expect(new Set([rise, fall, none]).size).toBe(3);
});

test('where the compared figure has not arrived, nothing is said of a change', () => {
  const money = { key: 'money', name: '', precision: 2 };
  expect(changeText(money, 5, undefined)).toMatchObject({ amount: '--', rate: '--' });
  expect(changeText(money, 5, null)).toMatchObject({ amount: '5.00', rate: '--' });
});

test('what doesn’t add up follows from the sums of its parts, or isn’t known', () => {
  const days = [
    { money: 300, profit: 90, rate: 0.3, '*profit': 20, '*rate': 0.4 },
    { money: '100', profit: 10, rate: 0.1, '*money': null },
  ];
  const money = { key: 'money', name: '' };
  const rate: ReportColumn = { key: 'rate', name: '', unit: 'fraction', quotientOf: ['profit', 'money'] };
  const totals = totalsOf([money, rate, { key: 'price', name: '', unit: 'average' }], days);
  expect(totals).toEqual({ money: 400, '*money': 0, rate: 0.25, '*rate': 0, price: Number.NaN, '*price': Number.NaN });
});

test('a rate reads the same wherever it stands, whether it comes as percent or as a fraction', () => {
  const percent = { key: 'rate', name: '', unit: 'percent' as const };
  const fraction = { ...percent, unit: 'fraction' as const };
  for (const [column, now, before] of [
    [percent, 5.23, 4.01],
    [fraction, 0.0523, 0.0401],
  ] as const) {
    expect([reportFigureText(column, now), tableFigureText(column, now)]).toEqual(['5.23%', '5.23%']);
    expect(changeText(column, now, before)).toMatchObject({ amount: '1.22%', rate: '30.42%' });
    expect(inUnit(column, now)).toBe(5.23);
  }
  expect([tableFigureText(percent, null), tableFigureText({ key: '', name: '' }, 1234)]).toEqual(['-', '1,234.00']);
});

const shown: ShownReport = { ...query, group: 'branch', otherParams: { seller: 7, departments: ['生鲜'] } };
test.each<[string, Partial<ReportGroup>, string, object]>([
  ['a branch', { primaryKey: 'branchNum' }, '12', { branches: [branches[1]], isOneBranch: true }],
  ['a branch of another list', { primaryKey: 'branchNum' }, '13', { branches: [{ branchNum: 13, branchName: '行' }] }],
  ['a product', { narrows: 'itemNums' }, '7', { branches, otherParams: { ...shown.otherParams, itemNums: '7' } }],
  ['a department', { narrows: 'departments' }, '百货', { otherParams: { seller: 7, departments: '百货' } }],
  ['a category', { narrows: async (key) => ({ codes: [key, '21'] }) }, '2', { otherParams: { codes: ['2', '21'] } }],
  ['what has none', { narrows: 'itemNums', withoutKey: { noCode: 'TRUE' } }, '', { otherParams: { noCode: 'TRUE' } }],
])('the screen behind a row is about the row alone: %s', async (_, group, key, opened) => {
  const all = { key: '', title: '', primaryKey: '', labelKey: '', ...group };
  const { otherParams, ...rest } = await reportWithin(shown, all, { key, label: '行' });
  expect({ ...rest, otherParams }).toMatchObject({ ...opened, start: '2024-03-01', key, title: '行' });
  expect(isAskable(all, { key, label: '' })).toBe(true);
  expect(isAskable({}, { key: '', label: '' })).toBe(false);
});

test('what is sold of goods is measured as product line and settings say', () => {
  const keys = (user: object, options?: Parameters<typeof goodsMeasures>[0]) => {
    bindPlainSession({ user, setting: { enableDiscountShare: true } });
    return goodsMeasures(options).map(({ key }) => key);
  };
  const supermarket = { branchProduct: LICENSE_SUPERMARKET };
  expect(keys({})).toEqual(expect.arrayContaining(['totalParentAmount', 'avgSalePrice', 'shareDiscountMoney']));
  expect(keys(supermarket, { isGraded: true, hasRelatRate: true })).toEqual(
    expect.arrayContaining(['totalAmount', 'avgParentSalePrice', 'parentRelatRate']),
  );
  expect(mayShowMeasures([{ key: 'parentRelatRate' }])).toBe(false);
  expect(keys({ enablePosOrderSummary: true })).not.toContain('shareDiscountMoney');
});

test('branches and goods have the names that the user prefers', () => {
  const shop = { branchName: '人民路店', outBranchName: 'A1' };
  const apple = { itemName: '苹果', itemEnName: 'Apple' };
  expect([branchLabel('人民路店', shop), goodsLabel('苹果', apple)]).toEqual(['人民路店', '苹果']);
  bindPlainSession({
    preferences: { showOutBranchName: true, filter: { allAnalysis: { showItemName: 'itemEnName' } } as never },
  });
  expect([branchLabel('人民路店', shop), branchLabel('湖滨店', {})]).toEqual(['人民路店 (A1)', '湖滨店']);
  expect([goodsLabel('苹果', apple), goodsLabel('梨', { itemName: '梨', itemEnName: '' })]).toEqual(['Apple', '梨']);
});
