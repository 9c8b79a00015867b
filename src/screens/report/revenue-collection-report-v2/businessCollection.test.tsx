import AsyncStorage from '@react-native-async-storage/async-storage';
import { screen, waitFor } from '@testing-library/react';
import { round, sum } from '#/services/numbers/round';
import { createBackOffice } from '#backoffice/backOffice';
import { press, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

const ROUTE = 'report/revenue-collection-report-v2/data';
const VIEW = 'revenue-collection-report-v2';

const amounts = (text: string | null | undefined): number[] =>
  (text?.match(/-?[\d,]+\.\d\d/g) ?? []).map((amount) => Number(amount.replaceAll(',', '')));

test('the parts of each total add up to it, with the sales below the coupons, and members have one row for all ways to pay', async () => {
  await renderApp(ROUTE);
  for (const tab of ['线下', '线上-新零售']) {
    await press(tab);
    const heads = await screen.findAllByText(/^营业额\(|^其他收支$/);
    const cards = heads.map(({ textContent, parentElement }) => {
      const [total, ...parts] = amounts(parentElement!.parentElement!.textContent!.replace(/运费[\d,.]+/, ''));
      return { name: textContent!, total: total!, sum: sum(parts) };
    });
    // Coupons come on top of the sales.
    const sales = cards[0]!.total;
    for (const { name, total, sum: parts } of cards)
      expect([name, round(name === '营业额(含券售价)' ? parts + sales : parts, 2)]).toEqual([name, total]);
  }
  await press('会员');
  const [total, ...ways] = (await screen.findAllByRole('row'))
    .slice(1, 5)
    .map(({ textContent }) => amounts(textContent));
  expect(total!.map((_, column) => sum(ways.map((row) => row[column])))).toEqual(total);
});

test('the view that was left comes back, without branches that the user has lost', async () => {
  const getItem = AsyncStorage.getItem.bind(AsyncStorage);
  const left = {
    state: { dateType: '收款日期', countType: '商家实收', onlyThirdCoupon: true },
    dateBranchParams: {
      ...{ start: '2026-05-01', end: '2026-05-15', type: '自定义' },
      branches: [11, 77].map((branchNum) => ({ branchNum, branchName: '' })),
    },
  };
  const stored = jest
    .spyOn(AsyncStorage, 'getItem')
    .mockImplementation(async (key) => (key === VIEW ? JSON.stringify(left) : getItem(key)));
  const { requests } = await renderApp(ROUTE);
  await screen.findByText('券售价(实收)构成');
  stored.mockRestore();
  expect(requests.find(({ path }) => path.endsWith('businesscollection.offline'))?.body).toEqual({
    ...left.state,
    dateFrom: '2026-05-01 00:00:00',
    dateTo: '2026-05-15 23:59:59',
    branchNums: [11],
  });
});

test('a channel that fails says so, and never reads 0', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'businesscollection.online', reply: { code: 1, msg: '报表正在汇总' }, times: 1 });
  await renderApp(ROUTE, { backOffice });
  await press('线上-新零售');
  await screen.findByText('报表正在汇总');
  expect(screen.queryByText('0.00')).toBeNull();
  await pressButton('重试');
  await waitFor(() => expect(screen.getByText('券明细构成')).toBeTruthy());
});
