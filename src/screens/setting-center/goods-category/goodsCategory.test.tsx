import { screen, waitFor } from '@testing-library/react';
import { categoriesOf } from '#backoffice/areas/companyGoods';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const LIST = 'setting-center/goods-category/list';

test('a category gets an upper one and a short code, and is found again', async () => {
  const { backOffice } = await renderApp(LIST);
  const [top] = categoriesOf(backOffice.world);
  await pressButton('新建');
  await user.type(await screen.findByRole('textbox', { name: '类别名称' }), '礼盒');
  await pressButton('确定');
  await answer('请输入速记码');
  await waitFor(() => expect(screen.getByRole<HTMLInputElement>('textbox', { name: '速记码' }).value).toBe('LH'), {
    timeout: 3000,
  });
  await press('上级类别');
  await user.type(await screen.findByPlaceholderText('输入类别名称查询'), top!.category_name);
  const shown = (category = top) => screen.getAllByText(`${category!.category_code}|${category!.category_name}`);
  const other = categoriesOf(backOffice.world).find((category) => !category.parent_id && category !== top);
  // The search has left only one of them above the list.
  await waitFor(() => expect([shown().length, shown(other).length]).toEqual([2, 1]));
  // The name itself opens and closes what lies below.
  await user.click(shown().at(-1)!.closest('[role=treeitem]')!);
  await arriveAt('setting-center/goods-category/edit');
  await pressButton('确定');
  await answer('是否确认保存修改？', '确认');
  await screen.findByText('商品分类新增成功');
  expect(categoriesOf(backOffice.world).at(-1)).toMatchObject({ category_name: '礼盒', pinyin: 'LH', level: 2 });
  await press('继续操作');
  expect(await screen.findByText(/\|礼盒$/)).toBeTruthy();
});

test('a category that is edited keeps its short code and its place', async () => {
  const { backOffice } = await renderApp(LIST);
  const child = categoriesOf(backOffice.world).find(({ parent_id }) => parent_id)!;
  const before = { ...child, pinyin: 'OWN' };
  child.pinyin = 'OWN';
  await user.type(await screen.findByPlaceholderText(/速记码查询/), child.category_name);
  await waitFor(() =>
    expect(backOffice.requests.some(({ body }) => (body as { keyword?: string })?.keyword)).toBe(true),
  );
  await screen.findByText(`${child.category_code}|${child.category_name}`);
  await pressButton('编辑');
  await screen.findByRole('heading', { name: '编辑商品分类' });
  await pressButton('确定');
  await answer('是否确认保存修改？', '确认');
  await screen.findByText('商品分类更新成功');
  expect(child).toMatchObject(before);
});
