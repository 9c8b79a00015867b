import { screen } from '@testing-library/react';
import dayjs from 'dayjs';
import { byName, pairTotal } from '#/screens/report/branch-operation-report/amounts';
import { operationPeriod, type PeriodGroup } from '#/screens/report/branch-operation-report/operationPeriod';
import { sum } from '#/services/numbers/round';
import { createBackOffice } from '#backoffice/backOffice';
import { WAYS } from '#backoffice/bill';
import { arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const FOLDER = 'report/branch-operation-report';

test.each<[PeriodGroup, today: string, now: string, before: string]>([
  [1, '2024-03-15', '2024-03-15~2024-03-15', '2024-03-14~2024-03-14'],
  [2, '2024-03-01', '2024-02-29~2024-02-29', '2024-02-28~2024-02-28'],
  [3, '2024-03-11', '2024-03-11~2024-03-11', '2024-03-04~2024-03-04'],
  [4, '2024-03-17', '2024-03-04~2024-03-10', '2024-02-26~2024-03-03'],
  [5, '2023-03-31', '2023-03-01~2023-03-31', '2023-02-01~2023-02-28'],
  [6, '2024-03-31', '2024-02-01~2024-02-29', '2024-01-01~2024-01-29'],
])('period %s on %s is %s and is compared with %s', (group, today, ...expected) => {
  const { now, before } = operationPeriod(group, dayjs(today));
  expect([now, before].map(({ start, end }) => `${start}~${end}`)).toEqual(expected);
});

test('what only one period or only the coupons have counts too', () => {
  const paid = [[['现金', 0.1] as const, ['微信', '0.2'] as const], [['支票', 5] as const]] as const;
  const coupons = [[['消费券', 0.3] as const], []] as const;
  const ways = byName([paid, coupons]);
  expect(ways.map(({ name, current, previous }) => [name, current, previous])).toEqual([
    ['现金', 0.1, 0],
    ['微信', 0.2, 0],
    ['消费券', 0.3, 0],
    ['支票', 0, 5],
  ]);
  expect(pairTotal(ways)).toEqual({ current: 0.6, previous: 5 });
});

/** Returns the figures of the rows with this name, for the period and the one before it. */
async function figures(label: string): Promise<[now: number, before: number][]> {
  const rows = await screen.findAllByRole('button', { name: new RegExp(`${label}\\s*上期：`) });
  return rows.map((row) => {
    const [now, before] = row.textContent.match(/[\d,]+\.\d\d/g)!;
    return [now!, before!].map((text) => Number(text.replaceAll(',', ''))) as [number, number];
  });
}
const added = (rows: [number, number][]) => [0, 1].map((place) => sum(rows.map((row) => row[place])));

test('receipts lead to the ways to pay, to the branches behind one, and to what its cashiers did', async () => {
  const { requests } = await renderApp(`${FOLDER}/data`);
  await pressButton('筛选');
  await press('上周');
  await press('确定');
  const [received] = await figures('营业收款');
  await pressButton(/营业收款\s*上期/);
  await arriveAt(`${FOLDER}/payment`);
  expect(await figures('营业收款总额')).toEqual([received]);
  expect(added(await figures(`(${Object.keys(WAYS).join('|')}|消费券)`))).toEqual(received);

  const [paid] = await figures('微信');
  await pressButton(/微信\s*上期/);
  await arriveAt(`${FOLDER}/branch-data`);
  expect(added(await figures('微信'))).toEqual(paid);
  expect(requests.slice(-2)).toMatchObject([{ body: { paymentMoney: 'DESC' } }, { body: { paymentMoney: 'VISIBLE' } }]);
  expect(screen.getByText(/^No\.1 /).textContent).toContain('人民路店');
  await user.type(screen.getByPlaceholderText('输入门店名称，代码查询'), '湖滨');
  await screen.findByText(/^No\.1 .*湖滨店/);

  const [own] = await figures('微信');
  await pressButton(/微信\s*上期/);
  await arriveAt(`${FOLDER}/branch-detail`);
  await screen.findByText('异动数据分析');
  const text = own![0].toLocaleString('en', { minimumFractionDigits: 2 });
  expect(screen.getAllByText(text)).toHaveLength(2);
  await press('退货');
  await arriveAt('report/abnormal-report/detail');
  expect(requests.at(-1)?.body).toMatchObject({ branchNums: '12', type: '退货' });
});

test('a way to pay without a name opens no ranking, which would be that of all ways', async () => {
  const backOffice = createBackOffice();
  const content = {
    header: ['paymentPayBy', 'paymentMoney'],
    rows: [
      ['', 5],
      ['微信', 7],
    ],
  };
  backOffice.faults.push({ path: 'mobileBusinessPayment', reply: { code: 0, content }, times: 2 });
  await renderApp(`${FOLDER}/payment`, { backOffice, params: { date: 1 } });
  await screen.findByText('未命名');
  expect(screen.queryByRole('button', { name: /未命名/ })).toBeNull();
  expect(screen.getByRole('button', { name: /微信/ })).toBeTruthy();
});

test('a failure stands in the place of the figures', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'mobileBusiness', reply: { code: 1, msg: '报表正在汇总' }, times: 1 });
  await renderApp(`${FOLDER}/data`, { backOffice });
  await screen.findByText('报表正在汇总');
  expect(screen.queryByText('0.00')).toBeNull();
  await pressButton('重试');
  await screen.findByText('储值卡消费占比');
});
