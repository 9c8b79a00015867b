import { screen, waitFor, within } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { arriveAt, press, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

const FOLDER = 'report/ai-recognition-report';

test('terminals are ordered here, and one is followed day by day in the chosen channel', async () => {
  const { requests } = await renderApp(`${FOLDER}/data`);
  const asked = (call: string) => requests.findLast(({ path }) => path.endsWith(call))?.body;
  const terminals = () => screen.getAllByRole('listitem').map((row) => row.textContent?.match(/\d号|自助/)?.[0]);
  await screen.findByText('自助收银台');
  expect(terminals()).toEqual(['1号', '2号', '自助']);
  // The third press restores the order of the back office.
  for (const order of [
    ['1号', '2号', '自助'],
    ['自助', '2号', '1号'],
    ['1号', '2号', '自助'],
  ]) {
    await pressButton(/^首位识别率/);
    await waitFor(() => expect(terminals()).toEqual(order));
  }
  const last = screen.getAllByRole('listitem').at(-1)!;
  expect(within(last).getByText('0.00%')).toBeTruthy();

  await pressButton('筛选');
  await press('支付宝AI');
  await press('确定');
  await waitFor(() => expect(asked('find')).toMatchObject({ posAiChannel: '支付宝AI' }));
  await screen.findByText('生鲜收银台');
  const [only, ...others] = screen.getAllByRole('listitem');
  expect(others).toEqual([]);
  const rate = /\d\d\.\d\d%/.exec(only!.textContent!)![0];
  await press('生鲜收银台');
  await arriveAt(`${FOLDER}/detail`);
  expect(await screen.findByRole('button', { name: new RegExp(`首位识别率\\s*${rate}`) })).toBeTruthy();
  expect(asked('find')).toMatchObject({ posAiChannel: '支付宝AI', posAiSerialNum: '99-4' });
  expect(Object.keys(asked('finddetail') as object)).toEqual(['date', 'posAiSerialNum']);
});

test('the figures of a terminal are shown, also when there are no days to chart', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'useinfo.finddetail', reply: { code: 0, result: null } });
  await renderApp(`${FOLDER}/data`, { backOffice });
  await press('1号收银台');
  await arriveAt(`${FOLDER}/detail`);
  expect(await screen.findByRole('button', { name: /首位识别率\s*[1-9]\d\.\d\d%/ })).toBeTruthy();
});
