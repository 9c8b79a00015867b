import { screen, waitFor } from '@testing-library/react';
import { answer, arriveAt, press, pressButton, shownRoute, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const DETAIL = 'report/business-gross-profit-report/detail';
const params = { group: 'category', branches: [{ branchNum: 11, branchName: '人民路店' }] };

test('a category opens its goods with those of all below it, or nothing while these aren’t known', async () => {
  const { requests, backOffice } = await renderApp(DETAIL, { params });
  const asked = () =>
    requests.filter(({ path }) => path.endsWith('itemInOutAnalyisReport')).map(({ body }) => body as object);
  await screen.findByText('休闲食品');
  expect(asked()[0]).toMatchObject({ delTag: 'TRUE', deepIndex: '0', dateType: '审核时间' });

  backOffice.faults.push({ path: 'subPosItemType', reply: { code: 500, msg: '类别读取失败' }, times: 1 });
  await press('水果');
  await answer('类别读取失败');
  expect(shownRoute()).toBe(DETAIL);

  await press('休闲食品');
  await arriveAt('report/business-gross-profit-report/goods-detail');
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ categoryCodes: '07', itemNum: 'VISIBLE' }));
});

test('the lists count the same goods as the totals before them', async () => {
  const { requests } = await renderApp('report/business-gross-profit-report/data');
  const asked = () => requests.filter(({ path }) => path.endsWith('itemInOutAnalyisReport')).map(({ body }) => body);
  await press('查看明细');
  await arriveAt(DETAIL);
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ LIMIT: '500', delTag: 'FALSE' }));
});

test('words and levels are for categories, and deleted goods may be counted', async () => {
  const { requests } = await renderApp(DETAIL, { params });
  const asked = () =>
    requests.filter(({ path }) => path.endsWith('itemInOutAnalyisReport')).map(({ body }) => body as object);
  await user.type(await screen.findByPlaceholderText('输入类别名称搜索'), '水');
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ filterItemAndCategory: '水' }));
  await pressButton('筛选');
  await press('二级类');
  await press('过滤已删除商品');
  await press('确定');
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ deepIndex: '1', delTag: 'FALSE' }));

  await press('商品分组');
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ itemNum: 'VISIBLE' }));
  expect(asked().at(-1)).not.toHaveProperty('filterItemAndCategory');
  await pressButton('筛选');
  expect(await screen.findByText('顶级类')).toBeTruthy();
  expect(screen.queryByText('二级类')).toBeNull();
});
