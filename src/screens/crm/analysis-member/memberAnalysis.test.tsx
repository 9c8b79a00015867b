import { screen, waitFor } from '@testing-library/react';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { balancesOf } from '#backoffice/areas/members/cards';
import { createBackOffice } from '#backoffice/backOffice';
import { pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

const DATA = 'crm/analysis-member/data';
const branchs = [{ branchNum: 12, branchName: '湖滨店', branchUserCenterId: 912 }] as never;

test('the totals of all members are for those who may see them, and say when they have failed', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'card.sumbalance', reply: { code: 500, msg: '余额读取失败' }, times: 1 });
  const { requests } = await renderApp(DATA, { user: { branchs }, backOffice });
  await screen.findByText('余额读取失败');
  await pressButton('重试');
  const { cards, members } = balancesOf([12], backOffice.world);
  expect(await screen.findByText(formatNumberWithCommas(cards, 2))).toBeTruthy();
  expect(screen.getByText(formatNumberWithCommas(members, 0))).toBeTruthy();
  expect(requests.findLast(({ path }) => path.endsWith('sumtotal'))?.body).toEqual({ branchIds: [912] });
});

test.each([
  ['without the right to the totals', { user: { branchs, privileges: [] } }, /statistic/],
  ['without the right to the report', { state: { unionUser: { auth: { VIO: new Set() } } } }, /dorvik|memberAnalysis/],
])('%s nothing is asked for', async (_, options, refused) => {
  const { requests } = await renderApp(DATA, options as never);
  await waitFor(() => expect(screen.queryAllByText(/查看明细|当前用户无权限/)).not.toHaveLength(0));
  expect(requests.filter(({ path }) => refused.test(path))).toEqual([]);
});
