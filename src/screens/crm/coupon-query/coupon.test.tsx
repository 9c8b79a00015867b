import { screen, waitFor } from '@testing-library/react';
import { couponRows, usableBranches } from '#/screens/crm/coupon-query/couponRows';
import { LogoutReason, logout } from '#/services/session/appActions';
import { dispatch, stateOf } from '#/services/session/session';
import { type CouponRecord, couponQuerySlice } from '#/trade/till/couponQuery';
import { answer, pressButton, scanCode, user } from '#test/hands';
import { renderApp } from '#test/renderApp';
import { bindPlainSession } from '#test/wire';

const barcode = 'Q1';
const type = (coupon_type: CouponRecord['coupon_type'], value = 1_234_567.5): CouponRecord => ({
  barcode,
  coupon_type,
  value,
});

test.each<[string, CouponRecord, kind: string, worth: string]>([
  ['money', type({ category: 'MONEY' }), '面值券', '1,234,567.50'],
  ['a random value', type({ category: 'MONEY', random_value_flag: true }), '随机面值券', '1,234,567.50'],
  ['a discount', type({ category: 'DISCOUNT', discount: 8.5 }), '折扣券', '8.5'],
  ['a discount of 0', type({ category: 'DISCOUNT', discount: 0 }), '折扣券', ''],
  ['goods with a discount', type({ category: 'ITEM', item_coupon_discount: 7 }), '商品券', '7'],
  ['goods without one', type({ category: 'ITEM', item_coupon_discount: 0 }, 5), '商品券', '5.00'],
  ['an unknown kind', type({ category: 'NEW' }, 5), '', '5.00'],
  ['no coupon', {}, '', ''],
])('%s', (_, coupon, kind, worth) => {
  bindPlainSession();
  const rows = Object.fromEntries(couponRows(coupon).above);
  expect([rows.优惠券种类, rows['券面值/折扣率']]).toEqual([kind, worth]);
});

test('a coupon is good everywhere, in some branches, or in all but some', () => {
  bindPlainSession();
  const branches = [{ name: '甲店' }, { name: '乙店' }];
  expect([{}, { branches }, { branches: [], exception_branches: branches }].map(usableBranches)).toEqual([
    '全部门店',
    '甲店,乙店',
    '全部门店(除甲店,乙店)',
  ]);
});

test('a scan takes the place of the shown coupon, a failed one leaves it, and a sign-out clears it', async () => {
  await renderApp('crm/coupon-query/detail');
  await scanCode('YHQ20260001');
  await screen.findByText('满50减10');
  await scanCode('unknown');
  await answer('优惠券不存在');
  expect(screen.getByText('满50减10')).toBeTruthy();
  await scanCode('YHQ20260002');
  await screen.findByText('水果八折');
  expect(screen.queryByText('满50减10')).toBeNull();

  await pressButton(/^优惠券条码/);
  const field = await screen.findByRole('textbox', { name: '输入条码' });
  await user.clear(field);
  await user.type(field, 'YHQ20260001');
  await answer('输入条码');
  await screen.findByText('13800138000');
  await pressButton('重置查询');
  await answer('确认重置查询吗？重置后可重新输入或扫码查询');
  await waitFor(() => expect(screen.queryByText('13800138000')).toBeNull());

  await scanCode('YHQ20260001');
  await waitFor(() => expect(stateOf(couponQuerySlice).order?.phone).toBe('13800138000'));
  dispatch(logout(LogoutReason.account));
  expect(stateOf(couponQuerySlice)).toEqual({});
});
