import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { arriveAt, onDay, press, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const asked = ({ requests }: ReturnType<typeof createBackOffice>) =>
  requests.filter(({ path }) => path.endsWith('findV2')).map(({ query }) => query);

test('the bills of a franchise branch; after a failure no others stand under its name and dates', async () => {
  onDay('2026-12-24');
  const backOffice = createBackOffice();
  await renderApp('vio/bills/list', { below: ['dealer/home'], backOffice });
  await screen.findByText('大学城店');
  await press('月');
  await screen.findAllByText('调出单');
  expect(asked(backOffice).at(-1)).toMatchObject({ branchNum: '21', centerBranchNums: '', accountTypes: '' });

  backOffice.faults.push({ path: 'accountSettlement', drop: 'reply', times: 1 });
  await press('周');
  await screen.findByText('网络连接异常，请检查网络');
  expect(screen.queryByText('调出单')).toBeNull();
  expect(screen.getAllByText('--')).toHaveLength(4);

  await press('重试');
  await user.click((await screen.findAllByText('调出单'))[0]!);
  await arriveAt('vio/bills/detail');
  await screen.findByText('品项：');
});

test('some account sets settle with their own centre alone', async () => {
  const backOffice = createBackOffice();
  await renderApp('vio/bills/list', { backOffice, user: { bookCode: '4173' } });
  await waitFor(() => expect(asked(backOffice).at(-1)).toMatchObject({ centerBranchNums: '2' }));
  await user.click(await screen.findByRole('button', { name: '筛选' }));
  await screen.findByText('账款类型');
  expect(screen.queryByText('配送中心')).toBeNull();
});

test('without a franchise branch nothing is asked', async () => {
  const backOffice = createBackOffice();
  await renderApp('vio/bills/list', { backOffice, user: { branchs: [] } });
  await screen.findByText('上期余额');
  await screen.findByText('只有加盟门店才有往来账款');
  expect(screen.getByText('---')).toBeTruthy();
  expect(asked(backOffice)).toEqual([]);
});
