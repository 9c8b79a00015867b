import { screen, waitFor } from '@testing-library/react';
import { saveItemToTemplate } from '#/trade/goods/search/myFavoriteService';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const LIST = 'vio/my-favorite/orders';

test('a template takes and loses goods; those that are not found any more or that colleagues add stay in it', async () => {
  const { backOffice, requests } = await renderApp(LIST);
  backOffice.world.goods.find(({ itemNum }) => itemNum === 1002)!.itemDelTag = true;
  await press('畅销水果');
  await arriveAt('vio/my-favorite/detail');
  await screen.findByText('品项：2');

  await pressButton('添加');
  await arriveAt('vio/my-favorite/goods');
  await press('嘎啦苹果70#');
  await pressButton('清单');
  await arriveAt('vio/my-favorite/detail');
  await user.click(screen.getAllByRole('button', { name: '删除' }).slice(-3)[0]!);
  await saveItemToTemplate({ itemNum: 1006, itemFlagNums: [1] });
  const saved = () =>
    requests
      .filter(({ path }) => path.endsWith('posItemFlag/save'))
      .map(({ body }) => (body as { itemNums: number[] }).itemNums);
  await pressButton('保存');
  await waitFor(() => expect(saved()).toEqual([[1005, 1004, 1002, 1006]]));
  await screen.findByText('操作成功');

  await user.click(screen.getAllByRole('button', { name: '删除' }).at(-1)!);
  await pressButton('保存');
  await waitFor(() => expect(saved()[1]).toEqual([1005, 1002, 1006]));
});

test('unsaved changes are not left without a question', async () => {
  await renderApp('vio/my-favorite/detail', { below: [LIST] });
  await screen.findByText('品项：0');
  await pressButton('添加');
  await press('嘎啦苹果70#');
  await pressButton('清单');
  await screen.findByText('品项：1');
  await pressButton('返回');
  await answer('有未保存数据，是否退出？', '退出');
  await arriveAt(LIST);
});

test('the templates of one product are saved when they have changed, whatever the search shows', async () => {
  const refresh = jest.fn();
  const params = { itemNum: 1004, itemFlagNum: '1', refresh };
  const { requests } = await renderApp('vio/my-favorite/orders-select', { params, below: [LIST] });
  await user.click((await screen.findAllByRole('checkbox', { name: '畅销水果' })).at(-1)!);
  await user.type(screen.getAllByPlaceholderText('请输入名称查询').at(-1)!, '没有');
  await waitFor(() => expect(screen.queryByRole('checkbox')).toBeNull());
  await pressButton('确定');
  await waitFor(() => expect(refresh).toHaveBeenCalled());
  expect(requests.find(({ path }) => path.endsWith('saveItem'))!.body).toEqual({ itemNum: 1004, itemFlagNums: [] });
});
