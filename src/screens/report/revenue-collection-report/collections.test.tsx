import { screen, waitFor } from '@testing-library/react';
import { summarizeCoupons } from '#/screens/report/revenue-collection-report/collections';
import { sum } from '#/services/numbers/round';
import { createBackOffice } from '#backoffice/backOffice';
import { arriveAt, press, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

const FOLDER = 'report/revenue-collection-report';

const amountOf = (text: string | null | undefined): number =>
  Number(/[\d,]+\.\d\d/.exec(text ?? '')![0].replaceAll(',', ''));
const card = (name: string) => screen.findByRole('button', { name: new RegExp(`^${name}\\s*[\\d,]+\\.`) });
/** Returns the rows of the screen on top as texts. */
const rows = async (text: RegExp) => {
  await screen.findAllByText(text);
  return screen.getAllByRole('listitem').map(({ textContent }) => textContent);
};

test('the branches behind a way to pay add up to its card, and are asked for with its filters', async () => {
  const { requests } = await renderApp(`${FOLDER}/data`);
  const sold = amountOf((await card('微信')).textContent);
  await pressButton('筛选');
  await press('会员储值');
  await press('确定');
  await waitFor(async () => expect(amountOf((await card('微信')).textContent)).not.toBe(sold));
  const whole = amountOf((await card('微信')).textContent);
  await press('查看更多');
  await arriveAt(`${FOLDER}/detail`);
  const branches = (await rows(/大学城店/)).filter((text) => /店/.test(text!));
  expect(sum(branches.map(amountOf))).toBe(whole);
  expect(requests.at(-1)?.body).toMatchObject({ queryType: '会员储值', filterPayType: '微信', payType: 'HIDDEN' });
});

test('a way to pay without a name has no list, which would be that of all ways', async () => {
  const backOffice = createBackOffice();
  const content = { header: ['date', 'money&payType=', 'money&payType=微信'], rows: [['20261224', 7, 5]] };
  backOffice.faults.push({ path: 'paymentNewReport', reply: { code: 0, content }, times: 1 });
  await renderApp(`${FOLDER}/data`, { backOffice });
  await card('未命名');
  expect(screen.queryByText('查看更多')).toBeNull();
  await pressButton(/^微信/);
  await screen.findByText('查看更多');
});

test('coupons lead to their platforms, and a platform to its coupons', async () => {
  await renderApp(`${FOLDER}/data`);
  const whole = amountOf((await card('消费券')).textContent);
  await pressButton(/^消费券/);
  await screen.findByText('双人水果餐');
  await press('查看更多');
  await arriveAt(`${FOLDER}/coupon-platform`);
  const platforms = (await rows(/未分组/)).filter((text) => /美团|抖音|未分组/.test(text!));
  expect(platforms).toHaveLength(3);
  expect(sum(platforms.map(amountOf))).toBe(whole);
  await press('未分组');
  await arriveAt(`${FOLDER}/detail`);
  expect(amountOf((await rows(/会员生日券/)).at(-1))).toBe(amountOf(platforms.find((text) => /未分组/.test(text!))));
});

test('coupons of one platform are added up exactly, in both periods', () => {
  const coupon = (couponPlatformType: string | null, totalMoney: number, before: number) => ({
    key: '',
    label: '',
    values: { couponPlatformType, totalMoney, '*totalMoney': before },
  });
  const coupons = [coupon('美团', 0.1, 1), coupon(null, 5, 0), coupon('美团', 0.2, 2)];
  expect(summarizeCoupons(coupons, [{ key: 'totalMoney', name: '' }])).toMatchObject([
    { key: '美团', label: '美团', values: { totalMoney: 0.3, '*totalMoney': 3 } },
    { key: '', label: '未分组', values: { totalMoney: 5, '*totalMoney': 0 } },
  ]);
});
