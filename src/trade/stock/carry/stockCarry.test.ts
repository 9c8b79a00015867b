import { carryProblem } from '#/trade/stock/carry/stockCarry';
import { speakChinese } from '#test/wire';

beforeAll(speakChinese);

test.each([
  ['2026-12-01', undefined, '门店人民路店未产生上次结算时间'],
  ['2026-12-01', '2026-12-01 10:00:00', '结转日期必须大于最近结转日期'],
  ['2026-12-01', '2026-09-30 23:59:59', undefined],
  ['2026-12-01', '2026-09-29 00:00:00', '结转周期不能超过62天'],
])('up to %s, last carried on %s: %s', (date, last, problem) =>
  expect(carryProblem(date, last, '人民路店')).toBe(problem),
);
