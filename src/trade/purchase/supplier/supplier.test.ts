import { supplierProblem } from '#/trade/purchase/supplier/supplier';

const NO_NUMBER = '结算日期不是正常数字或者逗号隔开的数字';
const TOO_LATE = '结算日期不可以超过31';

test.each([
  ['1,15,31', undefined],
  ['5,', undefined],
  ['', undefined],
  ['1,32', TOO_LATE],
  ['a,40', NO_NUMBER],
  ['40,a', TOO_LATE],
])('settle days %j', (supplierSettleDays, problem) => {
  expect(supplierProblem({ supplierSettleDays })).toBe(problem);
});

test('a settlement period has an end', () => {
  expect(supplierProblem({ supplierSettlePeriod: 9999 })).toBeUndefined();
  expect(supplierProblem({ supplierSettlePeriod: 10000 })).toBe('结算周期不可以超过9999');
});
