import { formatBlocks, joinedCards, keyExtractor, placedCards } from '#/trade/report/dashboard/cards';
import type { DashboardDetail } from '#/trade/report/dashboard/dashboardService';
import { withCard, withFound } from '#/trade/report/dashboard/foundBlocks';
import { initDataBlocks } from '#/trade/report/dashboard/grantedBlocks';
import { dropped, layOut, normalised } from '#/trade/report/dashboard/grid';
import { relatedBlocks } from '#/trade/report/dashboard/relatedBlocks';
import { columnsOf, figureTableRows, underRegions } from '#/trade/report/dashboard/tableReport';
import { Request } from '#/trade/report/dashboard/valueBatch';
import { answerWith, bindPlainSession } from '#test/wire';

const block = (dataBlockKey: number, more: { parent?: number; group?: string; ofGoods?: boolean } = {}) => ({
  dataBlockKey,
  dataBlockName: `B${dataBlockKey}`,
  dataBlockGroup: more.group ?? 'sale',
  dataBlockParentKey: more.parent,
  supportItems: more.ofGoods,
  privilegeResourceName: 'seen',
});
beforeEach(() => {
  bindPlainSession({ unionUser: { auth: { VIO: new Set(['r/seen']) } } });
  initDataBlocks([
    block(1),
    block(2, { parent: 1 }),
    block(3, { parent: 1 }),
    block(4, { group: 'stock' }),
    block(5, { ofGoods: true }),
  ]);
});

const card = (dataBlockKey: number, rowNum: number, columnNum = 0) =>
  ({ dataBlockKey, rowNum, columnNum }) as DashboardDetail;
const keys = (rows: DashboardDetail[][]) => rows.map((row) => row.map(({ dataBlockKey }) => dataBlockKey));

test('cards that a user may not see leave no gap, and stay for the others', () => {
  const stored = [card(9, 0), card(2, 4, 1), card(1, 4), card(8, 5), card(3, 7)];
  const rows = formatBlocks(stored);
  expect(keys(rows)).toEqual([[1, 2], [3]]);
  const placed = placedCards([[rows[1]![0]!], rows[0]!], stored);
  expect(placed.map(({ dataBlockKey, rowNum, columnNum }) => [dataBlockKey, rowNum, columnNum])).toEqual([
    [3, 0, 0],
    [1, 1, 0],
    [2, 1, 1],
    [9, 2, 0],
    [8, 3, 0],
  ]);
  expect(placed.map(({ dashboardDetailNum }) => dashboardDetailNum)).toEqual([1, 2, 3, 4, 5]);
  expect(keyExtractor({ dataBlockKey: 5, itemNum: 7 })).not.toBe(keyExtractor({ dataBlockKey: 5, categoryCode: '7' }));
});

/** "12/3" stands for cards 1 and 2 in the first row and card 3 in the second. */
const cardsOf = (rows: string) =>
  rows.split('/').flatMap((row, rowNum) => [...row].map((key, columnNum) => card(Number(key), rowNum, columnNum)));
test.each([
  ['each adds a card', '1', '1/2', '1/3', '1/2/3'],
  ['both add the same one', '1', '1/2', '12', '1/2'],
  ['one adds a card beside another', '1/2', '13/2', '1/2/4', '13/2/4'],
  ['one removes a card, the other adds one', '1/2/3', '2/3', '1/2/3/4', '2/3/4'],
  ['each removes a card', '1/2/3', '2/3', '1/2', '2'],
  ['one moves cards, the other adds one', '1/2', '21', '1/2/3', '21/3'],
  ['one adds a card, the other moves some', '1/2', '1/2/3', '21', '1/2/3'],
  ['one moves cards, the other removes one', '1/2/3', '3/2/1', '1/2', '2/1'],
  ['both move cards', '1/2/3', '3/2/1', '21/3', '3/2/1'],
])('two devices keep what both have done to a dashboard: %s', (_, opened, held, now, joined) => {
  const cards = joinedCards({ opened: cardsOf(opened), held: cardsOf(held), now: cardsOf(now) });
  expect(
    keys(formatBlocks(cards))
      .map((row) => row.join(''))
      .join('/'),
  ).toBe(joined);
});

// Two rows of 100 points each, with A beside B, and C alone.
const rows = [['A', 'B'], ['C']];
const layout = layOut(rows, { width: 200, columns: 2, heightOf: () => 100 });
test.each([
  ['beside the first of a full row', 'C', { x: 20, y: 50 }, [['C', 'A'], ['B']]],
  ['behind it', 'C', { x: 80, y: 50 }, [['A', 'C'], ['B']]],
  ['at the upper edge', 'C', { x: 20, y: 5 }, [['C'], ['A', 'B']]],
  ['at the lower edge', 'A', { x: 150, y: 95 }, [['B'], ['A'], ['C']]],
  ['at the foot of the grid', 'A', { x: 20, y: 195 }, [['B'], ['C'], ['A']]],
  ['on itself', 'A', { x: 50, y: 50 }, rows],
  ['above the grid', 'A', { x: 50, y: -20 }, rows],
])('a card dropped %s', (_, card, point, expected) =>
  expect(normalised(dropped(rows, layout, card, point, 10), 2)).toEqual(expected),
);

test('cards that are drawn together share a request for each group, and all get an answer', async () => {
  const requests = answerWith(({ url, body }) =>
    String(body).includes('dataBlockKey=4')
      ? { status: 500, body: {} }
      : { body: { code: 0, content: [{ dataBlockKey: 1, dataBlockIntValue: url.includes('Item') ? 9 : 7 }] } },
  );
  const query = { dateFrom: '2026-05-08', dateTo: '2026-05-08', dateRange: '天' as const, branchNums: '1,2' };
  const ask = (dataBlockKey: number, more = {}) => Request.get({ ...query, ...more, dataBlockKey });
  const answers = await Promise.allSettled([ask(1), ask(4), ask(2), ask(5, { itemNum: 3 })]);
  expect(answers.map((answer) => (answer.status === 'fulfilled' ? answer.value?.value : 'failed'))).toEqual([
    7,
    'failed',
    undefined,
    undefined,
  ]);
  expect(requests.map(({ url }) => url.split('/').at(-1))).toEqual([
    'findDataBlockSummaries',
    'findDataBlockSummaries',
    'findItemDataBlockSummariesV2',
  ]);
  expect(new URLSearchParams(String(requests[0]!.body)).get('refDataBlockKeys')).toBe('2');
});

test('beside a figure stand its family, or all of its kind', () => {
  expect([relatedBlocks(1), relatedBlocks(2), relatedBlocks(4), relatedBlocks(5)]).toEqual([
    [2, 3],
    [1, 3, 4],
    [1],
    [],
  ]);
});

test('an added card gets a number that no other has', () => {
  const cards = [2, 5].map((dashboardDetailNum) => ({ ...card(dashboardDetailNum, 0), dashboardDetailNum }));
  const added = withCard(cards, { dataBlockKey: 3, dataBlockName: 'B3' });
  expect(added.map(({ dashboardDetailNum }) => dashboardDetailNum)).toEqual([2, 5, 6]);
});

test('the history holds ten different finds, the newest first', () => {
  const finds = Array.from({ length: 12 }, (_, i) => ({ dataBlockKey: 5, dataBlockName: 'B5', name: `G${i % 11}` }));
  const history = finds.reduce<typeof finds>((before, found) => withFound(before, found) as typeof finds, []);
  expect(history.map(({ name }) => name)).toEqual(['G0', ...[10, 9, 8, 7, 6, 5, 4, 3, 2].map((i) => `G${i}`)]);
});

test('the sales of a dashboard have one column in its table, whichever name they go by', () => {
  initDataBlocks(['销售额', '营业额', '毛利'].map((name, i) => ({ ...block(i + 1), dataBlockName: name })));
  expect(columnsOf([card(1, 0), card(2, 1), card(3, 2)]).map(({ name }) => name)).toEqual(['销售额', '毛利']);
});

test('regions add up their branches, and average averages by their weight; a branch of an unknown region is shown too', () => {
  const branch = (key: string, region: number | string, ...values: number[]) => ({ key, name: key, region, values });
  const region = (branchRegionNum: number, parentRegionNum?: number) => ({
    branchRegionNum,
    branchRegionName: `R${branchRegionNum}`,
    parentRegionNum,
  });
  // The average sale of a region can't be worked out without the numbers of customers.
  const columns = ['totalMoney', 'profitRatio', 'orderPrice'];
  const tree = underRegions(
    [branch('a', 2, 30, 0.2, 9), branch('b', 1, 10, 0.1, 8), branch('c', 9, 1, 0.1234, 7)],
    [region(1), region(2, 1), region(3)] as never,
    columns,
  );
  const shown = figureTableRows(tree, columns, new Set(['region/1']));
  expect(shown.map(({ name, cells, level }) => [name, ...cells, level])).toEqual([
    ['c', '1.00', '12.34%', '7.00', 0],
    ['R1', '40.00', '17.50%', '--', 1],
    ['b', '10.00', '10.00%', '8.00', 2],
    ['R2', '30.00', '20.00%', '9.00', 0],
  ]);
});
