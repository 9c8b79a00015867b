import dayjs from 'dayjs';
import { branchFeeTotal, openMonths, withOpenMonths } from '#/trade/branch/fee/branchFee';

test.each([
  ['2026-12-19 23:59:59', ['202612', '202611']],
  ['2026-12-20 00:00:00', ['202612']],
  ['2027-01-05 08:00:00', ['202701', '202612']],
  ['2026-03-19 08:00:00', ['202603', '202602']],
])('at %s the costs of %j can be changed', (now, months) => {
  expect(openMonths(dayjs(now))).toEqual(months);
});

test('an open month is there once, with its costs where it has some', () => {
  const november = { archive_date: '202611', rent_cost: 800 };
  const october = { archive_date: '202610' };
  expect(withOpenMonths([november, october], ['202612', '202611'])).toEqual([
    { archive_date: '202612' },
    november,
    october,
  ]);
});

test.each([
  [{}, 0],
  [{ rent_cost: 0.1, salary_cost: 0.2, other_cost: null }, 0.3],
  [{ rent_cost: 1, adjust_option: { options: [{ option_cost: -0.4 }, { option_cost: null }] } }, 0.6],
  [{ rent_cost: 1, adjust_option: { options: null } }, 1],
])('%j costs %d', (costs, total) => {
  expect(branchFeeTotal({ archive_date: '202612', ...costs })).toBe(total);
});
