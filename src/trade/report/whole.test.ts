import type { GroupRow, Report } from '#/trade/report/report';
import { allPages, wholeList, withPlaces } from '#/trade/report/whole';

const row = (key: string, money: number | string): GroupRow => ({ key, label: key, values: { money } });
const few = [row('a', 5), row('b', '12'), row('c', 9)];

test('the places of rows go on from page to page', () => {
  const places = (page: number) => withPlaces(few, { page, limit: 3 }).map(({ place }) => place);
  expect([places(1), places(3)]).toEqual([
    [1, 2, 3],
    [7, 8, 9],
  ]);
});

test('an answer that holds all rows is ordered here, and has no second page', async () => {
  const load = wholeList(async () => few);
  const keys = async (page: number, sort?: readonly [string, 'DESC' | 'ASC']) =>
    (await load({} as Report, { page: { page, limit: 2 }, sort } as never)).map(({ key }) => key).join('');
  expect([await keys(1), await keys(1, ['money', 'DESC']), await keys(1, ['money', 'ASC'])]).toEqual([
    'abc',
    'bca',
    'acb',
  ]);
  expect(await keys(2, ['money', 'ASC'])).toBe('');
});

test('pages are read until one is short', async () => {
  const rows = Array.from({ length: 5 }, (_, i) => i);
  const fetch = jest.fn(async ({ page, limit }) => rows.slice((page - 1) * limit, page * limit));
  expect(await allPages(fetch, 2)).toEqual(rows);
  expect(fetch).toHaveBeenCalledTimes(3);
});
