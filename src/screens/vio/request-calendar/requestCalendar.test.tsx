import { screen, waitFor } from '@testing-library/react';
import dayjs from 'dayjs';
import { error_color } from '#/components/theme/themeTokens';
import { calendarDays, tileLook } from '#/screens/vio/request-calendar/calendarDays';
import type { RequestCalendarEntry } from '#/trade/requisition/requestCalendarService';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const shop = {
  branchNum: 11,
  branchName: '人民路店',
  centerBranchNum: 2,
  branchs: [{ branchNum: 11, branchName: '人民路店', centerBranchNum: 2 }] as never,
  privileges: ['要货单制单', '要货单审核', '配送价查看'],
};

/** Opens a calendar with one cycle and no order. */
async function openCalendar(more: object = {}) {
  const backOffice = createBackOffice();
  const today = dayjs().format('YYYY-MM-DD');
  const entry = {
    requestDate: today,
    requestOrderPurchaseDate: dayjs().add(1, 'day').format('YYYY-MM-DD'),
    deadTime: `${today} 23:59:59`,
    requestBatchId: 1,
    requestBatchName: '日配生鲜',
  };
  backOffice.faults.push({ path: 'requestordercalendar/find', reply: { code: 0, content: [entry] } });
  const app = await renderApp('vio/request-calendar/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { ...shop, ...more },
  });
  await press('日配生鲜');
  await arriveAt('vio/request-calendar/order');
  return { ...app, orders: backOffice.world.documents('request') };
}

test('a shop changes what the centre suggests, looks at its sales and submits it; its cart stays as it is', async () => {
  const { store, orders, requests } = await openCalendar();
  const cart = store.getState().cart;
  const before = orders.find({ limit: 1000 }).length;
  await user.click((await screen.findAllByLabelText('增加'))[0]!);
  await press(/^\S+苹果\d+#$/);
  await arriveAt('vio/request-calendar/detail');
  await screen.findByText('近7/14天平均：');
  await pressButton(/^返回/);
  await arriveAt('vio/request-calendar/order');

  await press('提交');
  await answer('请确认是否提交?');
  await arriveAt('vio/request-calendar/result');
  const saved = orders.find({ limit: 1000 });
  expect(saved).toHaveLength(before + 1);
  const sent = requests.find(({ path }) => path.endsWith('saveOrUpdateV2'))!.body as { details: object[] };
  expect(sent.details[0]).toMatchObject({ itemUseQty: 3 });
  expect(store.getState().cart).toBe(cart);
  await press('继续操作');
  await arriveAt('vio/request-calendar/orders');
});

test.each([
  ['要货单制单', '待审核', 1],
  ['要货单审核', '已审核', 2],
])('what somebody submits who only holds %s is %s', async (right, told, orderState) => {
  const { orders } = await openCalendar({ privileges: [right] });
  await press('提交');
  await answer('请确认是否提交?');
  const shown = await screen.findByText(new RegExp(`^要货单YH.* ${told}$`));
  const [, orderFid] = shown.textContent!.split(/要货单| /);
  expect(orders.read(orderFid!)).toMatchObject({ orderState });
});

test('somebody who may not order only looks', async () => {
  await openCalendar({ privileges: [] });
  await waitFor(() => expect(screen.queryByLabelText('增加')).toBeNull());
  expect(screen.queryByText('提交')).toBeNull();
});

test('entries lie under their day, in the colours of how far they have come', () => {
  const entry = (requestDate: string, arrives: string) =>
    ({ requestDate, requestOrderPurchaseDate: `${arrives} 00:00:00` }) as RequestCalendarEntry;
  const entries = [entry('2024-05-02', '2024-05-04'), entry('2024-05-01', '2024-05-04')];
  expect(calendarDays(entries, false).map(({ day }) => day)).toEqual(['2024-05-02', '2024-05-01']);
  expect(calendarDays(entries, true)).toEqual([{ day: '2024-05-04', entries }]);

  const now = dayjs('2024-05-01 15:00:00').valueOf();
  const look = (fields: Partial<RequestCalendarEntry>) => Object.values(tileLook(fields, now));
  expect(look({ deadTime: '2024-05-01 16:00:00' })).toEqual(['#E6E6E6', '#888']);
  expect(look({ deadTime: '2024-05-01 15:59:59' })).toEqual(['#E6E6E6', error_color]);
  expect(look({ orderFid: 'YH1', deadTime: '2024-04-30 16:00:00' })).toEqual(['#FDDCBB', error_color]);
  expect(look({ orderFid: 'YH1', inDate: '2024-05-01' })).toEqual(['#DBEAE3', '#4C9673']);
});
