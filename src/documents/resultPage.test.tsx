import { showResult } from '#/documents/resultPage';
import { navigate, navigationRef } from '#/services/navigation/rootNavigation';
import { arriveAt, press } from '#test/hands';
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
