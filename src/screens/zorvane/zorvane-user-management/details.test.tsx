import { screen, waitFor } from '@testing-library/react';
import { validityOf } from '#/trade/mall/userStore';
import { createBackOffice } from '#backoffice/backOffice';
import { arriveAt, press, pressButton } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

const SETTINGS = 'zorvane/zorvane-user-management/details';

async function open(own: object, rights?: string[]) {
  const backOffice = createBackOffice();
  backOffice.world.kept.set('mall-branch/7001', own);
  backOffice.world.kept.set('pick-up-code/912', { code: '880912', deadline: '2020-01-01' });
  return renderApp(SETTINGS, { backOffice, state: mallUser(rights) });
}

test.each([
  ['2026-12-24', 'today'],
  ['2026-12-23', 'over'],
  ['2026-12-25', 'forever'],
  [undefined, 'forever'],
])('a code with the deadline %s is valid: %s', (deadline, validity) => {
  expect(validityOf({ code: '1', deadline }, '2026-12-24')).toBe(validity);
});

test('another store brings its code, which can be made anew', async () => {
  const { backOffice } = await open({ id: 911, name: '人民路店', all_branch: false });
  backOffice.faults.push({ path: 'appuserbranch.save', drop: 'request', times: 1 });
  for (const isLost of [true, false]) {
    await press('人民路店');
    await arriveAt('common/multi-select');
    await press('湖滨店');
    await press('确定');
    await arriveAt(SETTINGS);
    if (isLost) await pressButton('关闭弹窗');
  }
  await screen.findByText('880912');
  await screen.findByText('已过期');
  await pressButton('重新生成');
  await press('当天有效');
  await waitFor(() => expect(screen.queryByText('880912')).toBeNull());
  await screen.findByText('当天有效');
  await pressButton('查看二维码');
  await screen.findByRole('img', { name: '提货码' });
});

test('a user without a store has no code, and one without the right chooses none', async () => {
  const { requests } = await open({}, []);
  await press('核销门店');
  await screen.findByText('--');
  expect(requests.filter(({ path }) => path.includes('selfshippedcode') || path.includes('branch.page'))).toEqual([]);
});
