import { act, screen, waitFor } from '@testing-library/react';
import { draftOf } from '#/documents/documentStore';
import { showResult } from '#/documents/resultPage';
import { navigate, navigationRef } from '#/services/navigation/rootNavigation';
import { bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { arriveAt, press, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

const LIST = 'vio/supplier-manage/list';

test.each([
  ['of a record', () => navigate('vio/supplier-manage/result', { type: 'success', title: '保存成功' })],
  ['of a document', () => showResult({ again: { route: LIST } })],
])('whoever goes on to the list from the result %s does not come back to it', async (_, show) => {
  await renderApp('homepage/index');
  show();
  await press('继续操作');
  await arriveAt(LIST);
  expect(navigationRef.getRootState()!.routes.map(({ name }) => name)).toEqual(['homepage/index', LIST]);
});

test('a result page that has led to its document no longer says how that was saved', async () => {
  await renderApp('homepage/index');
  showResult({ document: { text: '调整单1', state: '待审核', onPress: () => navigate(LIST) } });
  await press('调整单1 待审核');
  await arriveAt(LIST);
  await pressButton('返回');
  await arriveAt('common/result');
  await screen.findByText('调整单1');
});

test('the goods of a document that was saved aren’t loaded again below its result', async () => {
  const { requests } = await renderApp('whs/wholesale/goods', { below: ['homepage/index'] });
  const booking = draftOf(bookingSlice);
  const order = { ...booking.get().order, clientFid: 'C001', branchNum: 2 };
  const asked = () => requests.filter(({ path }) => path.includes('findshort')).length;
  await waitFor(() => expect(asked()).toBe(1));
  act(() => booking.set({ ...booking.get(), order }));
  await waitFor(() => expect(asked()).toBe(2));
  act(() => showResult({ clear: () => booking.set(bookingSlice.initialState) }));
  await arriveAt('common/result');
  await waitFor(() => expect(booking.get().order.clientFid).toBe(''));
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect(asked()).toBe(2);
});
