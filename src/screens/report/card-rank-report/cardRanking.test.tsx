import { screen, waitFor } from '@testing-library/react';
import dayjs from 'dayjs';
import { createBackOffice } from '#backoffice/backOffice';
import { press, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

const ROUTE = 'report/card-rank-report/index';
/** Returns the rows of one page. Both pages are drawn, and one is hidden. */
const rowsOf = (tab: string) =>
  [...document.querySelectorAll(`[role=tabpanel][aria-label="${tab}"] [role=listitem]`)].map(
    ({ textContent }) => textContent,
  );

test('the first ten branches stand beside all those that the user works for', async () => {
  const backOffice = createBackOffice();
  const content = Array.from({ length: 25 }, (_, i) => ({ branchName: `${i + 1}号店`, count: 90 - i }));
  content[22]!.branchName = '湖滨店';
  backOffice.faults.push({ path: 'findDeliverCardRank', times: 1, reply: { code: 0, content } });
  const { requests } = await renderApp(ROUTE, { backOffice });
  expect(await screen.findByText('10号店')).toBeTruthy();
  expect(rowsOf('门店排行(TOP10)')).toHaveLength(10);
  expect(rowsOf('分组排行')).toEqual(['1湖滨店68']);

  const asked = () => requests.filter(({ path }) => path.endsWith('findDeliverCardRank')).map(({ body }) => body);
  const yesterday = dayjs().subtract(1, 'day').format('YYYY-MM-DD');
  expect(asked()).toEqual([{ dateFrom: `${yesterday} 00:00:00`, dateTo: `${yesterday} 23:59:59` }]);
  await pressButton('筛选');
  await press('本月');
  await press('确定');
  const first = dayjs().startOf('month').format('YYYY-MM-DD');
  await waitFor(() => expect(asked()[1]).toMatchObject({ dateFrom: `${first} 00:00:00` }));
  await waitFor(() => expect(rowsOf('分组排行')[0]).toMatch(/^1人民路店/));
});
