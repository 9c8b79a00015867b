import type { ReportTable } from '#/trade/report/reportService';
import { formatComparison, query, queryReport, summarise } from '#/trade/report/shaping';

const table: ReportTable = {
  header: ['shop', 'money', '*money', 'money&k=a&t=1'],
  rows: [
    ['一店', 10, 8, 4],
    ['二店', 5, null, ''],
  ],
  summary: ['', 15, 8, 4],
};

test('columns are taken by name, with their compared period, or once for each filter', () => {
  const filters = [
    { key: 'k', value: ['a', 'b'] },
    { key: 't', value: 1 },
  ];
  expect(query(table, ['shop', { key: 'money', compare: true }, { key: 'money', filter: true }], filters)).toEqual({
    header: ['shop', '*money', 'money&k=a&t=1', 'money&k=b&t=1'],
    rows: [
      ['一店', [10, 8], 4, undefined],
      ['二店', [5, 0], '', undefined],
    ],
  });
});

test('a column that the report lacks is filled in or left out', () => {
  expect(queryReport(table, ['money', 'gone'])).toMatchObject({ header: ['money'], rows: [[10], [5]], summary: [15] });
  expect(queryReport(table, ['*money', 'gone'], { fillColumn: true, defaultValue: 0 })).toEqual({
    header: ['*money', 'gone'],
    rows: [
      [8, 0],
      [0, 0],
    ],
    summary: [8, 0],
    summaryRow: { '*money': 8 },
  });
});

test('totals add numbers and pairs, and count texts', () => {
  expect(
    summarise([
      ['a', 1, [2, 3]],
      ['b', 4, [5, 6]],
    ]),
  ).toEqual([
    { curr: 2, prev: 0 },
    { curr: 5, prev: 0 },
    { curr: 7, prev: 9 },
  ]);
  const asTexts: ReportTable = {
    header: ['money', '*money'],
    rows: [
      ['0.1', '3'],
      ['0.2', null],
    ],
    summary: [],
  };
  expect(summarise(query(asTexts, ['*money']).rows)).toEqual([{ curr: 0.3, prev: 3 }]);
});

describe('two periods on one chart', () => {
  const dated = (...entries: [date: number | string, money: number][]) =>
    entries.map(([date, money]) => ({ date, money }));
  const chart = (
    type: string,
    now: [number | string, number][],
    before: [number | string, number][],
    start = '2024-05-06',
    end = '2024-05-12',
  ) =>
    formatComparison(
      ['money'],
      { money: 1, moneyMonth: 2, details: dated(...now), detailMonths: dated(...before) },
      start,
      end,
      type,
    )[0];

  test('weeks align by weekday, and gaps on either side stay gaps', () => {
    expect(
      chart(
        '周',
        [
          [20240508, 8],
          [20240509, 9],
        ],
        [
          [20240501, 1],
          [20240503, 3],
        ],
      ),
    ).toEqual({
      prev: 2,
      current: 1,
      source: [
        ['05-08', 1, 8],
        ['05-09', 0, 9],
        ['05-10', 3, 0],
      ],
    });
  });

  test('hours align with the same hours', () => {
    expect(
      chart(
        '日',
        [
          [9, 1],
          [10, 2],
        ],
        [
          ['9', 3],
          [11, 4],
        ],
      )?.source,
    ).toEqual([
      ['09', 3, 1],
      ['10', 0, 2],
      ['11', 4, 0],
    ]);
  });

  test('the last days of a long month are one point in a short one', () => {
    const source = chart(
      '月',
      [],
      [
        [20240129, 1],
        [20240130, 2],
        [20240131, 3],
      ],
      '2024-02-01',
      '2024-02-29',
    )?.source;
    expect(source).toEqual([['02-29', 1, 0]]);
  });
});
