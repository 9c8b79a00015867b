import { isNotQzBranchCenter, marginText, purchasePriceText, transferPriceText } from '#/trade/till/priceTexts';
import { bindPlainSession } from '#test/wire';

const signIn = (bookCode: string, branchNum: number, privileges = ['商品档案配送价查询', '商品档案进货价格查看']) =>
  bindPlainSession({ user: { bookCode, branchNum, privileges }, unionUser: { company: {} } } as never);

test.each([
  ['99658', 99, false],
  ['99658', 11, true],
  ['10001', 11, false],
])('account set %s hides costs from branch %s: %s', (bookCode, branchNum, isHidden) => {
  signIn(bookCode, branchNum);
  expect(isNotQzBranchCenter()).toBe(isHidden);
  expect([transferPriceText(9), purchasePriceText(8.5)]).toEqual(isHidden ? ['***', '***'] : ['9.00', '8.50']);
  expect(marginText(12, 9)).toBe(isHidden ? '***' : '25.00%');
});

test('a margin tells nothing that a missing right hides, and may be a loss', () => {
  signIn('10001', 11);
  expect([marginText(8, 10), marginText(0, 9), marginText(12, undefined)]).toEqual(['-25.00%', '--', '--']);
  signIn('10001', 11, ['商品档案进货价格查看']);
  expect([marginText(12, 9), transferPriceText(9), purchasePriceText(undefined)]).toEqual(['***', '***', '--']);
});
