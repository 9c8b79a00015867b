import { screen, waitFor } from '@testing-library/react';
import dayjs from 'dayjs';
import { getDefaultReportParamsByYear } from '#/trade/report/reportService';
import { answer, arriveAt, press, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

const DATA = 'report/history-report/data';
const day = (date: dayjs.Dayjs) => date.format('YYYYMMDD');
const marked = () => screen.getAllByRole('radio', { checked: true }).map(({ textContent }) => textContent);

test('a month is compared with the whole one before, and leaving its choice keeps the year', async () => {
  const { requests } = await renderApp(DATA);
  const asked = () => requests.filter(({ path }) => path.endsWith('historyBusiness')).map(({ body }) => body);
  await waitFor(() => expect(asked()).toHaveLength(2));
  const { end } = getDefaultReportParamsByYear();
  expect(asked()[0]).toMatchObject({
    start: day(dayjs().startOf('year')),
    '*end': day(dayjs(end).subtract(1, 'year')),
  });

  await press('月自定义');
  await arriveAt('common/month-picker');
  await pressButton('返回');
  await arriveAt(DATA);
  await waitFor(() => expect(marked()).toEqual(['今年']));
  expect(asked()).toHaveLength(2);

  await press('月自定义');
  await arriveAt('common/month-picker');
  await press('确定');
  await waitFor(() => expect(asked()).toHaveLength(4));
  const first = dayjs().startOf('year');
  expect(asked().at(-1)).toMatchObject({
    start: day(first),
    end: day(first.endOf('month')),
    '*start': day(first.subtract(1, 'month')),
    '*end': day(first.subtract(1, 'day')),
  });
  expect(marked()).toEqual(['月自定义']);
});

test('a year that begins before the earliest day is refused, and the bar stays as it is', async () => {
  const { requests } = await renderApp(DATA, {
    user: { dateFrom: dayjs().startOf('year').add(1, 'day').toISOString() },
  });
  await screen.findByText('人民路店');
  await press('去年');
  await answer(/系统允许最早查询时间为/);
  expect(marked()).toEqual(['今年']);
  expect(requests.filter(({ path }) => path.endsWith('historyBusiness'))).toHaveLength(2);
});
