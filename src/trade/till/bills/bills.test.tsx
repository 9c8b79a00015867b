import { screen, waitFor } from '@testing-library/react';
import dayjs from 'dayjs';
import { completeRange, paymentTexts } from '#/trade/till/bills/posBill';
import { checkDateWithinSixMonths } from '#/trade/till/bills/posOrderService';
import { createBackOffice } from '#backoffice/backOffice';
import { billsOn } from '#backoffice/seed/bills';
import { arriveAt, press, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

async function returnedOnly(): Promise<void> {
  await pressButton('筛选');
  await press('退货');
  await press('确定');
}

test('bills of a branch lead to their payments and goods', async () => {
  const backOffice = createBackOffice();
  await renderApp('retail/pos-bills-closed/list', { backOffice, user: { branchNum: 11, branchName: '人民路店' } });
  await returnedOnly();
  await waitFor(() => expect(backOffice.requests.at(-1)!.body).toMatchObject({ saleType: 'RETURN' }));
  await pressButton(/^\d{8}11/);
  await arriveAt('retail/pos-bills-closed/detail');
  await screen.findAllByText(/【退】/);
  const asked = backOffice.requests.find(({ path }) => path.endsWith('posorder.page'))!.body;
  expect(asked).toMatchObject({ branchNums: [11], posMachineTypes: [], orders: [{ direction: 'DESC' }] });
  for (const left of ['paymentMoney', 'state', 'paymentType']) expect(asked).not.toHaveProperty(left);
  await press(/【退】/);
  await arriveAt('vio/goods-search/detail');
});

test('head office, which has no tills, begins with a shop', async () => {
  const branch = (branchNum: number, branchRdc = false) => ({ branchNum, branchName: `${branchNum}号`, branchRdc });
  const { requests } = await renderApp('retail/pos-bills-closed/list', {
    user: { ...branch(99), branchs: [branch(99), branch(2, true), branch(12)] as never },
  });
  await screen.findByText('12号');
  await waitFor(() => expect(requests.at(-1)!.body).toMatchObject({ branchNums: [12] }));
});

test('a filter leaves the returned goods, and reset brings all back', async () => {
  const backOffice = createBackOffice();
  await renderApp('retail/pos-bills-closed/list', { backOffice, user: { branchNum: 11, branchName: '人民路店' } });
  const rows = () => screen.findAllByRole('button', { name: /^\d{8}11/ });
  const all = (await rows()).length;
  await returnedOnly();
  await waitFor(async () => expect((await rows()).length).toBeLessThan(all));
  await pressButton('筛选');
  await press('重置');
  await waitFor(async () => expect(await rows()).toHaveLength(all));
});

test('a single sale in a report opens its bill', async () => {
  const params = { branches: [{ branchNum: 11, branchName: '人民路店' }], isOneBranch: true, title: '人民路店' };
  const { itemNum } = billsOn(11, dayjs())[0]!.lines[0]!.item;
  await renderApp('report/goods-report/goods-deep', {
    params: { ...params, otherParams: { filterItemNum: String(itemNum) } },
  });
  await press(/ 00:00:00/);
  await arriveAt('retail/pos-bills-closed/detail');
  expect(await screen.findByText('结账时间')).toBeTruthy();
});

test.each([
  [[], undefined],
  [[1], undefined],
  [[undefined, 5], undefined],
  [
    [0, 5],
    [0, 5],
  ],
  [
    [100, 10],
    [10, 100],
  ],
] as const)('the prices %j ask for %j', (price, expected) => {
  expect(completeRange(price as readonly [number?, number?])).toEqual(expected);
});

test.each([
  [
    { payment_pay_by: '现金', payment_paid: 12.5 },
    { cash: '(收款¥0 找零¥0)', paid: '¥12.5', buyer: undefined },
  ],
  [
    { payment_pay_by: '签单', payment_paid: 3 },
    { name: '签单（买家实付）', cash: undefined },
  ],
  [{ payment_pay_by: '微信', payment_paid: 9, payment_buyer_money: 9 }, { buyer: undefined }],
  [
    { payment_pay_by: '微信', payment_paid: 9, payment_buyer_money: 7.9 },
    { buyer: { paid: '微信实付¥7.9', saved: '微信优惠¥0.6' } },
  ],
])('a payment of %j', (payment, expected) => {
  expect(paymentTexts(payment, { order_mgr_discount_money: 0.5 })).toMatchObject(expected);
});

test('older bills lie in the archive', () => {
  jest.useFakeTimers({ now: new Date('2026-12-24T10:00:00') });
  const places = ['20260601', '2026-06-01 00:00:00', '2026-05-31'].map(checkDateWithinSixMonths);
  expect(places).toEqual(['', '', 'ap']);
  expect(() => checkDateWithinSixMonths('24.12.2026')).toThrow('日期格式错误');
  jest.useRealTimers();
});
