import { screen, waitFor } from '@testing-library/react';
import dayjs from 'dayjs';
import { type AbcClass, type AbcRow, classesOf, sortedAbcRows } from '#/screens/report/abc-report/abc';
import { axisText, scatterOption, thinned } from '#/screens/report/abc-report/scatter';
import { createBackOffice } from '#backoffice/backOffice';
import { costRights } from '#backoffice/seed/privileges';
import { arriveAt, press, pressButton, scanCode, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const DATA = 'report/abc-report/data';
const GOODS_COST = '数据字典/商品销售成本/查询';

const row = (itemNum: number, letters: string, ...values: [number, number]): AbcRow => ({
  itemNum,
  name: `商品${itemNum}`,
  itemName: `商品${itemNum}`,
  letters: [letters[0]!, letters[1]!],
  values,
});

test('large classes are thinned evenly, and amounts are shortened without rounding', () => {
  const counts = [99, 100, 150, 199, 200, 250].map(
    (length) => thinned(Array.from({ length }, () => row(1, 'AA', 1, 1))).length,
  );
  expect(counts).toEqual([99, 100, 150, 199, 100, 125]);
  expect([15_000, 2500, -20_000, 999, 12_345].map(axisText)).toEqual(['1.5万', '2.5千', '-2万', '999', '1.2345万']);
});

test('each product stands in the class of its two letters', () => {
  const classes = classesOf('inventoryABCReport', [row(1, 'AC', 9, 1), row(2, 'CC', 1, 1), row(3, 'AC', 8, 1)]);
  const filled = classes.filter(({ data }: AbcClass) => data.length);
  expect(classes.map(({ key }) => key).join()).toBe('AA,AB,AC,BA,BB,BC,CA,CB,CC');
  expect(filled.map(({ name, data }) => [name, data.length])).toEqual([
    ['高库存额低库存量', 2],
    ['低库存额低库存量', 1],
  ]);
});

test('a hidden profit is told neither by the axis, nor by the points, nor by the order', async () => {
  const option = scatterOption(classesOf('wholesaleABCReport', [row(1, 'AA', 5, 3)]), true);
  expect(option).toMatchObject({ tooltip: { show: false }, yAxis: { axisLabel: { show: false } } });

  const backOffice = createBackOffice();
  backOffice.world.endsToday = true;
  for (const account of backOffice.world.accounts)
    account.privileges = costRights.filter((name) => name !== GOODS_COST);
  const { requests } = await renderApp(DATA, { backOffice });
  expect(await screen.findByText('批发')).toBeTruthy();
  await waitFor(() => expect(screen.getAllByText(/^销售 [\d,]+\.\d\d$/)).not.toHaveLength(0));
  expect(screen.queryByText(/^毛利 /)).toBeNull();
  expect(requests.some(({ path }) => path.endsWith('/saleABCReport'))).toBe(false);
  await pressButton('筛选');
  await screen.findByText('ABC分析维度');
  expect(screen.queryByText('前台销售')).toBeNull();
  const rows = [row(1, 'AA', 5, 30), row(2, 'BA', 9, 10), row(3, 'CA', 7, 20)];
  const order = sortedAbcRows('wholesaleABCReport', rows, ['1A', 'DESC'], { words: '' });
  expect(order.map(({ itemNum }) => itemNum)).toEqual([2, 3, 1]);
});

test('stock is that of today in all branches, and its period stays as it is', async () => {
  const { requests } = await renderApp(DATA);
  const asked = () => requests.filter(({ path }) => path.endsWith('ABCReport')).map(({ body }) => body as object);
  await screen.findByText('前台销售');
  await press('月');
  await waitFor(() => expect(asked()).toHaveLength(2));
  expect(asked()[1]).toMatchObject({ branchNums: ['99', '11', '12', '21'] });
  await pressButton('筛选');
  await press('库存');
  await press('确定');
  const today = dayjs().format('YYYYMMDD');
  await waitFor(() => expect(asked()[2]).toMatchObject({ start: today, end: today }));
  expect(asked()[2]).toMatchObject({ branchNums: ['99', '2', '11', '12', '21'] });
  expect(screen.queryByText('自定义')).toBeNull();
});

test('a scanned product is looked for in the open class until something is typed or another class is opened', async () => {
  const backOffice = createBackOffice();
  await renderApp(DATA, { backOffice });
  await press('查看更多');
  await arriveAt('report/abc-report/detail');
  const names = () => screen.queryAllByRole('listitem').map(({ textContent }) => textContent ?? '');
  await waitFor(() => expect(names().length).toBeGreaterThan(3));
  expect(names().every((text) => text.includes('高销售'))).toBe(true);
  const [first, second] = names();
  const goods = backOffice.world.goods.find(({ itemName }) => second!.startsWith(itemName))!;
  await scanCode(goods.itemBarcode!);
  await waitFor(() => expect(names()).toEqual([second]));
  await press('低销售');
  await waitFor(() => expect(names().length).toBeGreaterThan(1));
  expect(names().every((text) => text.includes('低销售'))).toBe(true);
  await press('高销售');
  await scanCode(goods.itemBarcode!);
  await waitFor(() => expect(names()).toEqual([second]));
  const field = screen.getByPlaceholderText('输入商品名称搜索');
  await user.type(field, first!.slice(0, 3));
  await waitFor(() => expect(names()[0]).toBe(first));
  expect(names().every((text) => text.startsWith(first!.slice(0, 3)))).toBe(true);
  await user.clear(field);
  await waitFor(() => expect(names().slice(0, 2)).toEqual([first, second]));
});

test('of the preferences counts what the user may still see', async () => {
  const branches = [12, 77].map((value) => ({ value, label: `${value}号店` }));
  const preferring = (analysisAbc: object) => ({ state: { preferences: { filter: { analysisAbc } as never } } });
  const { requests } = await renderApp(DATA, preferring({ report: 'transferABCReport', branches }));
  expect(await screen.findByText('调出')).toBeTruthy();
  expect(requests.find(({ path }) => path.endsWith('/transferABCReport'))?.body).toMatchObject({ branchNums: '12' });
});
