import { formatComparison, openAfterEnd, openFromNow, query, summarise } from '#/trade/report/shaping';

test('columns are taken by name, as pairs of both periods, and once for each filter', () => {
  const table = {
    header: ['shop', 'money', '*money', 'money&k=a&t=1'],
    rows: [
      ['一店', '0.1', 8, 4],
      ['二店', 0.2, null, 3],
    ],
  };
  const filters = [
    { key: 'k', value: ['a', 'b'] },
    { key: 't', value: 1 },
  ];
  const shaped = query(table, ['shop', { key: 'money', compare: true }, { key: 'money', filter: true }], filters);
  expect(shaped).toEqual({
    header: ['shop', '*money', 'money&k=a&t=1', 'money&k=b&t=1'],
    rows: [
      ['一店', [0.1, 8], 4, undefined],
      ['二店', [0.2, 0], 3, undefined],
    ],
  });
  expect(summarise(shaped.rows).slice(0, 3)).toEqual([
    { curr: 2, prev: 0 },
    { curr: 0.3, prev: 8 },
    { curr: 7, prev: 0 },
  ]);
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

  test('the last days of a long month stay on the chart of a short one', () => {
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
    expect(source).toEqual([
      ['02-29', 1, 0],
      ['01-30', 2, 0],
      ['01-31', 3, 0],
    ]);
  });

  test.each([
    ['2026-12-01', '2026-12-24', '12-24', 5],
    ['2026-12-01', '2026-12-24', '12-25', Number.NaN],
    ['2026-12-28', '2027-01-01', '12-30', 5],
    ['2026-12-28', '2027-01-01', '01-02', Number.NaN],
    // 30 January is compared with February.
    ['2026-02-01', '2026-02-28', '01-30', Number.NaN],
    ['2026-12-24', '2026-12-24', '09', 5],
  ])('from %s to %s the point %s stands at %p', (start, end, label, current) => {
    expect(openAfterEnd([[label, 3, 5]], { start, end })).toEqual([[label, 3, current]]);
  });

  test.each([
    ['2026-12-24', '10:00', 0, 0],
    ['2026-12-24', '11:00', 0, Number.NaN],
    ['2026-12-24', '11:00-12:00', 0, Number.NaN],
    // Another clock than that of this device.
    ['2026-12-24', '11', 5, 5],
    ['2026-12-24', '12-24', 0, 0],
    ['2026-12-23', '11:00', 0, 0],
  ])('at ten the hour %s %s with %p stands at %p', (end, label, sold, current) => {
    expect(openFromNow([[label, 3, sold]], { end })).toEqual([[label, 3, current]]);
  });
});
