import { type ChartKind, chartOption, markText } from '#/components/chart/chartOption';
import { type ChartSource, currentShares, runningSums } from '#/components/chart/chartSource';

const legend = ['', '昨日', '本日'];
const day: ChartSource = [legend, ['08:00', 0.1, 10.126], ['09:00', 0.2, 5]];

test('sums run on without the noise of binary fractions, and shares are those of the current period', () => {
  expect(runningSums(day)).toEqual([legend, ['08:00', 0.1, 10.13], ['09:00', 0.3, 15.13]]);
  expect(currentShares(day)).toEqual([
    ['08:00', 10.126],
    ['09:00', 5],
  ]);
  expect(runningSums([...day, ['10:00', 1, Number.NaN]]).at(-1)).toEqual(['10:00', 1.3, Number.NaN]);
  expect(runningSums([])).toEqual([]);
});

interface Drawn {
  type: string;
  name?: string;
  yAxisIndex?: number;
  markPoint?: object;
}
const drawn = (type: ChartKind, source: ChartSource, more: object = {}) =>
  [chartOption({ type, source, ...more }).series].flat() as Drawn[];

test.each<[string, ChartKind, ChartSource, object, unknown[]]>([
  [
    'bars with marks',
    'bar',
    day,
    { showMarkPoint: true },
    [
      ['昨日', true],
      ['本日', true],
    ],
  ],
  [
    'one category without marks',
    'bar',
    day.slice(0, 2),
    { showMarkPoint: true },
    [
      ['昨日', false],
      ['本日', false],
    ],
  ],
  [
    'no category at all',
    'bar',
    day.slice(0, 1),
    {},
    [
      ['昨日', false],
      ['本日', false],
    ],
  ],
  [
    'a line for a single name',
    'line',
    [
      ['', '本日'],
      ['08:00', 1],
    ],
    {},
    [['本日', false]],
  ],
  [
    'at most two lines',
    'line',
    [['', 'A', 'B', 'C']],
    {},
    [
      ['A', false],
      ['B', false],
    ],
  ],
])('a comparison is drawn as %s', (_, type, source, more, expected) => {
  expect(drawn(type, source, more).map(({ name, markPoint }) => [name, !!markPoint])).toEqual(expected);
});

// L and R say where the marks on the highest and the lowest bar lean.
test.each([
  ['both periods peak in neighbouring hours', [3, 9], [9, 3], ['RL', 'LR']],
  ['one period is highest where the other is lowest', [3, 4, 5], [9, 8, 7], ['LL', 'RR']],
  ['nothing was sold in the first hour', [0, 1, 0], [0, 0, 1], ['RL', 'RR']],
])('marks lean apart where %s', (_, previous, current, leans) => {
  const source = [legend, ...previous.map((value, hour) => [String(hour), value, current[hour]])];
  const shown = drawn('bar', source, { showMarkPoint: true }).map(({ markPoint }) => {
    const { data } = markPoint as { data: { symbolRotate: number }[] };
    return data.map(({ symbolRotate }) => (symbolRotate > 0 ? 'L' : 'R')).join('');
  });
  expect(shown).toEqual(leans);
});

test('a chart keeps as many decimals as it is told to', () => {
  const cells = (digits?: number) => {
    const { dataset } = chartOption({ type: 'line', source: [legend, ['08:00', 0.8523, 1]], digits });
    return (dataset as { source: unknown[][] }).source[1];
  };
  expect([cells(), cells(4)]).toEqual([
    ['08:00', 0.85, 1],
    ['08:00', 0.8523, 1],
  ]);
});

test('a pie of nothing has no slices, which would look like equal shares', () => {
  const slices = (cash: number) => {
    const { series } = chartOption({
      type: 'pie',
      source: [
        ['微信', 0],
        ['现金', cash],
      ],
    });
    return (series as { data: unknown[] }).data.length;
  };
  expect([slices(0), slices(1)]).toEqual([0, 2]);
});

test('a single category lies on its side, and lines may have an axis each', () => {
  expect(chartOption({ type: 'bar', source: day.slice(0, 2) })).toMatchObject({ yAxis: { type: 'category' } });
  expect(chartOption({ type: 'bar', source: day })).toMatchObject({
    xAxis: { type: 'category' },
    dataset: { source: [legend, ['08:00', 0.1, 10.13], ['09:00', 0.2, 5]] },
  });
  expect(drawn('line', day, { multiYAxis: true }).map(({ yAxisIndex }) => yAxisIndex)).toEqual([0, 1]);
});

test.each([
  [0, '0'],
  [0.036, '0.04'],
  [5.26, '5.3'],
  [2491.66, '2492'],
  [61_932.56, '6.2万'],
  [-308_641.95, '-31万'],
  [123_456_789, '1.2亿'],
])('the mark of %d says %s', (value, text) => expect(markText(value)).toBe(text));
