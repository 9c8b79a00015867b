import type { ColumnSort, GroupRow } from '#/trade/report/report';
import { allPages, sortedRows, together } from '#/trade/report/whole';

test('equal questions of one moment share a request, also when it fails', async () => {
  const ask = jest.fn(async ({ day }: { day: number }) => {
    if (day < 0) throw new Error('报表正在汇总');
    return day;
  });
  const asked = together(ask);
  expect(await Promise.all([asked({ day: 1 }), asked({ day: 1 }), asked({ day: 2 })])).toEqual([1, 1, 2]);
  expect(ask).toHaveBeenCalledTimes(2);
  const failed = await Promise.allSettled([asked({ day: -1 }), asked({ day: -1 })]);
  expect(failed.map(({ status }) => status)).toEqual(['rejected', 'rejected']);
  await asked({ day: 1 });
  expect(ask).toHaveBeenCalledTimes(4);
});

test('rows are ordered by the amount of a column, or stay as they are', () => {
  const row = (key: string, money: number | string): GroupRow => ({ key, label: key, values: { money } });
  const rows = [row('a', 5), row('b', '12'), row('c', 9)];
  const keys = (sort?: ColumnSort) =>
    sortedRows(rows, sort)
      .map(({ key }) => key)
      .join('');
  expect([keys(), keys(['money', 'DESC']), keys(['money', 'ASC'])]).toEqual(['abc', 'bca', 'acb']);
});

test('pages are read until one is short', async () => {
  const rows = Array.from({ length: 5 }, (_, i) => i);
  const fetch = jest.fn(async ({ page, limit }) => rows.slice((page - 1) * limit, page * limit));
  expect(await allPages(fetch, 2)).toEqual(rows);
  expect(fetch).toHaveBeenCalledTimes(3);
});
