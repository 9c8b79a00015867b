import { screen, waitFor } from '@testing-library/react';
import { categoriesOf } from '#backoffice/areas/companyGoods';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const LIST = 'setting-center/goods-category/list';

test('a category gets an upper one and a short code, and is found again', async () => {
  const { backOffice } = await renderApp(LIST);
  const [top] = categoriesOf(backOffice.world);
  await pressButton('新建');
  const name = await screen.findByRole('textbox', { name: '类别名称' });
  await user.type(name, ' ');
  await pressButton('确定');
  await answer('请输入类别名称');
  await user.type(name, '礼盒 ');
  // The user needn't wait for the short code.
  await pressButton('确定');
  await answer('是否确认保存修改？', '取消');
  expect(screen.getByRole<HTMLInputElement>('textbox', { name: '速记码' }).value).toBe('LH');
  expect(screen.getByRole<HTMLInputElement>('textbox', { name: '类别代码' }).value).toBe('14');
  await press('上级类别');
  await user.type(await screen.findByPlaceholderText('输入类别名称查询'), top!.category_name);
  const shown = (category = top) => screen.getAllByText(`${category!.category_code}|${category!.category_name}`);
  const other = categoriesOf(backOffice.world).find((category) => !category.parent_id && category !== top);
  // After the search only one of them is shown above the list.
  await waitFor(() => expect([shown().length, shown(other).length]).toEqual([2, 1]));
  // A press on the name opens and closes the categories below.
  await user.click(shown().at(-1)!.closest('[role=treeitem]')!);
  await arriveAt('setting-center/goods-category/edit');
  await pressButton('确定');
  await answer('是否确认保存修改？', '确认');
  await screen.findByText('商品分类新增成功');
  expect(categoriesOf(backOffice.world).at(-1)).toMatchObject({ category_name: '礼盒', pinyin: 'LH', level: 2 });
  await press('继续操作');
  expect(await screen.findByText(/\|礼盒$/)).toBeTruthy();
});

test('a text that was typed and taken out again leaves nothing to ask about', async () => {
  await renderApp(LIST);
  await pressButton('新建');
  const name = await screen.findByRole('textbox', { name: '类别名称' });
  await user.type(name, '礼');
  await pressButton('返回');
  await answer('有未保存数据，是否退出？', '取消');
  await user.clear(name);
  await pressButton('返回');
  await arriveAt(LIST);
});

/** Returns a company with its records in the goods centre, and its rights. */
const company = (...rights: string[]) => ({
  unionUser: { id: 8, company: { id: 9, name: '', new_interface_flag: true }, auth: { BASE: new Set(rights) } },
});
const EDIT = '商品分类-基础档案商品分类-编辑';
const usable = (name: string | RegExp) =>
  screen.queryAllByRole('button', { name }).filter((button) => button.getAttribute('aria-disabled') !== 'true');

test('a category that is edited keeps its short code, and can not come below itself', async () => {
  const { backOffice } = await renderApp(LIST, { state: company(EDIT) });
  const all = categoriesOf(backOffice.world);
  const child = all.find(({ parent_id }) => parent_id)!;
  const upper = all.find(({ id }) => id === child.parent_id)!;
  upper.pinyin = 'OWN';
  const before = { ...upper };
  const line = ({ category_code, category_name }: typeof upper) => `${category_code}|${category_name}`;
  await user.type(await screen.findByPlaceholderText(/速记码查询/), upper.category_name);
  await waitFor(() => expect(screen.queryByText(line(child))).toBeNull());
  await screen.findByText(line(upper));
  expect(usable('删除')).toEqual([]);
  await user.click(screen.getAllByRole('button', { name: '编辑' })[0]!);
  await screen.findByRole('heading', { name: '编辑商品分类' });

  await press('上级类别');
  const search = await screen.findByPlaceholderText('输入类别名称查询');
  await user.type(search, child.category_name);
  expect(await screen.findByText('暂无数据~')).toBeTruthy();
  await user.clear(search);
  await waitFor(() => expect(screen.queryByText('暂无数据~')).toBeNull());
  await user.click((await screen.findAllByText(line(upper))).at(-1)!.closest('[role=treeitem]')!);
  await pressButton('确定');
  await answer('不能选择当前类别本身作为上级类别');
  await pressButton('返回');
  await answer('有未保存数据，是否退出？', '退出');

  await user.click((await screen.findAllByRole('button', { name: '编辑' }))[0]!);
  await screen.findByRole('heading', { name: '编辑商品分类' });
  // Another user changes the same category.
  upper.front_sale_unshow = true;
  await pressButton('确定');
  await answer('是否确认保存修改？', '确认');
  await screen.findByText('商品分类更新成功');
  expect(upper).toMatchObject({ ...before, front_sale_unshow: true });
});

test('who may not change categories only reads them', async () => {
  await renderApp(LIST, { state: company() });
  await screen.findByText('01|水果');
  expect(usable(/编辑|删除|新建/)).toEqual([]);
});
