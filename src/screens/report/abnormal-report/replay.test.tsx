import { screen } from '@testing-library/react';
import { playerAddress, timesOf, windowAround, windowProblem } from '#/screens/report/abnormal-report/replay';
import { arriveAt, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

test.each([
  ['2026-12-20 10:15:42', '2026-12-20 10:14:00', '2026-12-20 10:16:00'],
  ['2026-12-20 00:00:30', '2026-12-19 23:59:00', '2026-12-20 00:01:00'],
  ['2026-12-31 23:59:10', '2026-12-31 23:58:00', '2027-01-01 00:00:00'],
])('the minutes around %s can be watched', (date, start, end) => {
  expect(timesOf(windowAround(date))).toEqual({ start, end });
  expect(windowProblem(windowAround(date))).toBeUndefined();
});

test.each([
  ['10:00', '10:00', undefined],
  ['10:00', '11:00', undefined],
  ['10:00', '11:01', '时间间隔不能超过一个小时'],
  ['10:01', '10:00', '开始时间不可以大于结束时间'],
])('from %s to %s: %s', (time_from, time_to, problem) => {
  expect(windowProblem({ date_from: '2026-12-20', date_to: '2026-12-20', time_from, time_to })).toBe(problem);
});

test('each platform has a page of its own, which gets the address as it was recorded', () => {
  const recorded = { branchNum: 12, bookCode: '10001', terminal: '2号机', window: windowAround('2026-12-20 10:15:42') };
  const url = 'ezopen%3A%2F%2Fa%2F1.rec';
  expect(playerAddress({ url, token: 'T', type: '' }, recorded)).toBe(
    '/invoice/ezuikitLive?url=ezopen://a/1.rec&token=T',
  );
  expect(playerAddress({ url: 'https://a/100%.flv', type: '万店掌' }, recorded)).toBe(
    '/invoice/jessibucaLive?url=https://a/100%.flv&branchNum=12&systemBookCode=10001' +
      '&startTime=2026-12-20%2010%3A14%3A00&endTime=2026-12-20%2010%3A16%3A00&terminalId=2%E5%8F%B7%E6%9C%BA',
  );
});

test('an operation of the past is watched, and its till is named by its id where it has one', async () => {
  const { requests } = await renderApp('report/abnormal-report/video-preselect', {
    params: { item: { date: '2026-05-01 09:00:10', branchNum: 12 }, posMachineTerminalId: '', orderMachine: '1号机' },
  });
  await pressButton('视频回放');
  await arriveAt('report/abnormal-report/video-player');
  expect(requests.find(({ path }) => /readezopenurl/.test(path))?.body).toMatchObject({
    terminalId: '1号机',
    startTime: '2026-05-01 08:59:00',
  });
  expect((await screen.findByTitle('视频详情')).getAttribute('src')).toContain('/invoice/ezuikitLive?url=ezopen:');
});
