import { checkDataQuery } from '#/services/dates/earliestDate';
import { bindPlainSession } from '#test/wire';

test('a user sees nothing before their first day', () => {
  bindPlainSession({ user: { dateFrom: '2023-05-10 14:00:00' } });
  expect(() => checkDataQuery('2023-05-10')).not.toThrow();
  expect(() => checkDataQuery('2023-05-09')).toThrow('系统允许最早查询时间为2023-05-10');
});
