import AsyncStorage from '@react-native-async-storage/async-storage';
import { screen, waitFor, within } from '@testing-library/react';
import dayjs from 'dayjs';
import { createBackOffice, type LoggedRequest } from '#backoffice/backOffice';
import { arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';
import { turnsPass } from '#test/turns';

const REPORT = 'newApi/saleMemberReport';
const DATA = 'report/business-report/data';
const day = (ago: number) => dayjs().subtract(ago, 'day').format('YYYYMMDD');

const reportsIn = (requests: LoggedRequest[]) => {
  const asked = requests.filter(({ path }) => path.endsWith(REPORT)).map(({ body }) => body as Record<string, unknown>);
  const [totals, rows] = [asked.filter(({ LIMIT }) => !LIMIT), asked.filter(({ LIMIT }) => LIMIT)];
  return { totals, rows, count: asked.length };
};
/** Returns a row of the whole list. */
const rowOf = async (name: string) =>
  within((await screen.findAllByRole('listitem')).find((row) => within(row).queryByText(name))!);
const kept = async () => JSON.parse((await AsyncStorage.getItem(REPORT)) ?? 'null');

test('a report asks for its totals once, and for the first rows by the active figure', async () => {
  const { requests } = await renderApp(DATA);
  await screen.findByText('人民路店');
  const { totals, rows, count } = reportsIn(requests);
  expect(count).toBe(2);
  expect(totals[0]).toMatchObject({
    start: day(0),
    end: day(0),
    '*start': day(1),
    hourSpace: 'VISIBLE',
    interval: '60',
  });
  expect(rows[0]).toMatchObject({
    branchNum: 'VISIBLE',
    actualMoney: 'DESC',
    actualMoneyGoalsRate: 'VISIBLE',
    LIMIT: '10',
  });
  expect(totals[0]).toMatchObject({ compareType: '1' });
  expect(totals[0]).not.toHaveProperty('filterOffline');
  expect(requests.find(({ path }) => path.endsWith('webLog/save'))?.body).toMatchObject({ action: '查看' });

  await press('日期明细');
  await screen.findByText('08:00-09:00');
  expect(reportsIn(requests).rows[1]).toMatchObject({ hourSpace: 'VISIBLE', actualMoney: 'VISIBLE' });
  expect(reportsIn(requests).totals).toHaveLength(1);
});

test('of two changes in a row the newer one counts, whatever arrives last', async () => {
  const backOffice = createBackOffice();
  const { requests } = await renderApp(DATA, { backOffice });
  await screen.findByText('人民路店');
  let release = () => {};
  const until = new Promise<void>((resolve) => {
    release = resolve;
  });
  backOffice.faults.push({ path: REPORT, until, times: 2 });
  await pressButton('上一期');
  await pressButton('上一期');
  await waitFor(() => expect(reportsIn(requests).count).toBe(4));
  const figure = () => screen.queryByRole('button', { name: /^营业额[\d,]/ })?.textContent;
  await waitFor(() => expect(figure()).toBeTruthy());
  const shown = figure();
  release();
  await waitFor(() => expect(reportsIn(requests).count).toBe(6));
  await turnsPass();
  expect(figure()).toBe(shown);
});

test('a failed list says so in place of the old rows, and can be tried again', async () => {
  const backOffice = createBackOffice();
  await renderApp(DATA, { backOffice });
  await screen.findByText('人民路店');
  backOffice.faults.push({ path: REPORT, reply: { code: 1, msg: '报表正在汇总' }, times: 2 });
  await pressButton('上一期');
  expect(await screen.findAllByText('报表正在汇总')).toHaveLength(2);
  expect(screen.queryByText('人民路店')).toBeNull();
  for (const again of screen.getAllByText('重试')) await user.click(again);
  await screen.findByText('人民路店');
});

test('the whole lists keep period, filters, columns and order, and both screens remember the view', async () => {
  const { requests } = await renderApp(DATA);
  await pressButton(/^线上营业额[\d,]/);
  await pressButton('筛选');
  await user.click(screen.getByRole('radio', { name: '线上' }));
  await user.click(screen.getByRole('checkbox', { name: '其他收支' }));
  await press('确定');
  await waitFor(() => expect(reportsIn(requests).totals.at(-1)).toMatchObject({ filterOffline: 'FALSE' }));
  await press('查看明细');
  await arriveAt('report/business-report/detail');
  const row = await rowOf('人民路店');
  expect(row.queryByText('其他收支')).toBeNull();
  expect(reportsIn(requests).rows.at(-1)).toMatchObject({
    LIMIT: '500',
    filterOffline: 'FALSE',
    onlineActualMoney: 'DESC',
    start: day(0),
  });

  await user.click(row.getByRole('checkbox', { name: '环比' }));
  expect(row.getAllByText('环比额')).not.toHaveLength(0);
  await pressButton('线上营业额 ↓');
  await waitFor(() => expect(reportsIn(requests).rows.at(-1)).toMatchObject({ onlineActualMoney: 'ASC' }));
  await waitFor(async () =>
    expect(await kept()).toMatchObject({
      active: 'onlineActualMoney',
      group: 'branch',
      fields: { otherInoutMoney: false },
    }),
  );
});

test('opened by itself the whole lists show every column, and ask by the preferences', async () => {
  const { requests } = await renderApp('report/business-report/detail');
  const row = await rowOf('人民路店');
  for (const name of ['营业额', '客单价(含券售价)', '连带率']) expect(row.getByText(name)).toBeTruthy();
  expect(reportsIn(requests).rows[0]).toMatchObject({ compareType: '1', relatRate: 'VISIBLE' });
});

test('a remembered view that is broken counts as none', async () => {
  const clear = jest.spyOn(AsyncStorage, 'clear').mockResolvedValue();
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  await AsyncStorage.setItem(REPORT, '{"fields":');
  await renderApp(DATA);
  await screen.findByText('人民路店');
  clear.mockRestore();
});
