import { screen, waitFor } from '@testing-library/react';
import { arriveAt, press, pressButton, shownRoute, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const DETAIL = 'report/distribution-sale-report/detail';
const params = { group: 'category', branches: [{ branchNum: 11, branchName: '人民路店' }] };

async function open() {
  const { requests } = await renderApp(DETAIL, { params });
  const last = () => requests.findLast(({ path }) => path.endsWith('findCategoryAnalysisReport'))?.body as object;
  await screen.findByText('水果');
  return last;
}

test('words find categories and goods alike, and go with the field', async () => {
  const last = await open();
  await user.type(await screen.findByPlaceholderText('输入类别/商品名称搜索'), '果');
  await waitFor(() => expect(last()).toMatchObject({ filterCategory: '果', deepIndex: '0', isQueryCF: 'FALSE' }));

  await press('商品分组');
  await waitFor(() => expect(last()).toMatchObject({ filterItem: '果', isQueryCF: 'FALSE' }));
  for (const name of ['filterCategory', 'deepIndex']) expect(last()).not.toHaveProperty(name);

  await press('门店明细');
  await waitFor(() => expect(last()).toHaveProperty('branchName'));
  expect(last()).not.toHaveProperty('filterItem');
  await press('类别分组');
  await waitFor(() => expect(last()).toHaveProperty('itemCategory'));
  expect(last()).not.toHaveProperty('filterCategory');
});

test('goods without a category of the level are those of the levels above', async () => {
  const last = await open();
  await pressButton('筛选');
  await press('三级类');
  await press('确定');
  await press('未分类');
  await arriveAt('report/distribution-sale-report/goods-detail');
  await waitFor(() => expect(last()).toMatchObject({ itemNum: 'VISIBLE', deepIndex: '2' }));
  const { categoryCodes } = last() as { categoryCodes: string[] };
  expect(new Set(categoryCodes.map(({ length }) => length))).toEqual(new Set([2, 4]));
  expect(shownRoute()).not.toBe(DETAIL);
});
