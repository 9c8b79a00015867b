import { screen, waitFor } from '@testing-library/react';
import { sum } from '#/services/numbers/round';
import { createBackOffice } from '#backoffice/backOffice';
import { arriveAt, press, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

const COLLECTION = 'report/bi-reports/funds-collection-summary-report';
const FUNDS = 'report/bi-reports/funds-income-summary-report';
const PROFIT = 'report/bi-reports/receivable-report';

/** Returns the amount after the name of a row. */
const amountIn = async (name: RegExp) =>
  (await screen.findAllByRole('button', { name })).at(-1)!.textContent!.match(/-?[\d,]+\.\d\d/)![0];

test('what a branch collected is made of the items behind it', async () => {
  const { requests } = await renderApp(`${COLLECTION}/data`);
  await press('月');
  await waitFor(() => expect(requests.at(-1)?.body).toMatchObject({ dtFrom: expect.stringMatching(/-01 00:00:00$/) }));
  const received = await amountIn(/人民路店/);
  await pressButton(/人民路店/);
  const due = await amountIn(/^应收金额/);
  await pressButton(/^应收金额/);
  await arriveAt(`${COLLECTION}/list`);
  const total = (await screen.findByRole('rowheader', { name: '合计' })).parentElement!;
  expect(total.textContent).toContain(`合计${due}${received}`);
  expect(requests.at(-1)!.body).toMatchObject({ branchNums: [11] });
});

test('branches that share an account lie in its card, and lead to their days', async () => {
  await renderApp(`${FUNDS}/index`);
  await screen.findByText('人民路店');
  expect(screen.queryByText('湖滨店')).toBeNull();
  await pressButton(/^城西资金组/);
  const numberOf = (text: string) => Number(text.replaceAll(',', ''));
  const shared = (name: string) => numberOf(screen.getByText(name).parentElement!.nextElementSibling!.textContent!);
  const [held, ...ofBranches] = (await Promise.all([/^城西资金组/, /湖滨店/, /大学城店/].map(amountIn))).map(numberOf);
  expect(sum([...ofBranches, shared('充值'), -shared('提现')])).toBe(held);
  await pressButton(/湖滨店/);
  // Top-ups and withdrawals belong to the account.
  expect(screen.getAllByText('充值')).toHaveLength(1);
  const paid = await amountIn(/^支出金额/);
  await pressButton(/^支出金额/);
  await arriveAt(`${FUNDS}/field-detail`);
  await screen.findByText('合计');
  // With a single day its amount equals the total.
  const sums = screen.getAllByText('支出金额(合计)').map((name) => name.parentElement!.textContent);
  expect(sums).toEqual(Array(2).fill(`支出金额(合计)${paid}`));
});

test.each([
  { rights: [], seen: ['当前用户无权限，请联系管理员'], unseen: ['概况'] },
  { rights: ['不含券'], seen: ['总门店净利润(不含券)', '利润率', '毛利率不含券'], unseen: ['含券', '券消费'] },
  { rights: ['含券', '不含券'], seen: ['总门店净利润(含券)', '利润率', '券消费'], unseen: ['毛利率不含券'] },
])('who may see profits $rights reads no others', async ({ rights, seen, unseen }) => {
  const VIO = new Set(rights.map((view) => `报表/Tamblo零售APP/BI报表/门店应收/查询（${view}）`));
  const { requests } = await renderApp(PROFIT, { state: { unionUser: { auth: { VIO } } } });
  if (rights.length) await pressButton(/人民路店/);
  for (const text of seen) expect(await screen.findByText(text)).toBeTruthy();
  for (const text of unseen) expect(screen.queryByText(text)).toBeNull();
  expect(requests.filter(({ path }) => path.endsWith('tovrang.receive'))).toHaveLength(Math.min(1, rights.length));
});

test('the chosen view of profits stays when the period changes', async () => {
  const { requests } = await renderApp(PROFIT);
  await press('不含券');
  await screen.findByText('总门店净利润(不含券)');
  await press('月');
  await waitFor(() => expect(requests.at(-1)?.body).toMatchObject({ dtFrom: expect.stringMatching(/-01 00/) }));
  expect(await screen.findByText('总门店净利润(不含券)')).toBeTruthy();
  expect(screen.getByRole('radio', { name: '不含券' }).getAttribute('aria-checked')).toBe('true');
});

test('shops are ranked by the profit that is shown', async () => {
  const backOffice = createBackOffice();
  const content = [
    { branchNum: 11, branchName: '人民路店', branchCouponProfit: 5, branchProfit: 90 },
    { branchNum: 12, branchName: '湖滨店', branchCouponProfit: 70, branchProfit: 8 },
  ];
  backOffice.faults.push({ path: 'tovrang.receive', reply: { code: 0, data: { content } }, times: 1 });
  await renderApp(PROFIT, { backOffice });
  const ranked = async () => (await screen.findAllByText(/^(人民路|湖滨)店$/)).map(({ textContent }) => textContent);
  expect(await ranked()).toEqual(['湖滨店', '人民路店']);
  await press('不含券');
  expect(await ranked()).toEqual(['人民路店', '湖滨店']);
});

test('a failed request says so in place of the figures of the period before', async () => {
  const backOffice = createBackOffice();
  await renderApp('report/bi-reports/actual-revenue-report', { backOffice });
  await screen.findByText('人民路店');
  backOffice.faults.push({ path: 'tovrang.receive', drop: 'reply', times: 1 });
  await press('月');
  expect(await screen.findByRole('alert')).toBeTruthy();
  expect(screen.queryByText('人民路店')).toBeNull();
  await pressButton('重试');
  expect(await screen.findByText('人民路店')).toBeTruthy();
});

test.each([
  ['0.00', {}],
  ['0.00', { content: [], summary: { paymentMoneySum: null } }],
  ['--', { content: [{ id: 1, branchNum: 11, branchName: '人民路店', paymentReceive: 5 }] }],
])('a missing sum reads %s beside %j', async (text, data) => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'tovrang.receive', reply: { code: 0, data }, times: 1 });
  await renderApp('report/bi-reports/actual-revenue-report', { backOffice });
  expect((await screen.findByText('总应收金额')).parentElement!.textContent).toBe(`总应收金额${text}`);
  expect(screen.queryAllByText('暂无数据~')).toHaveLength(text === '--' ? 0 : 1);
});
