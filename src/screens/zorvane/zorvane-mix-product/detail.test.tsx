import { fireEvent, screen, waitFor } from '@testing-library/react';
import { library, mixedProducts, type StoredProduct } from '#backoffice/areas/mallRecords';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

const isTicked = (name: RegExp) => screen.getAllByRole('checkbox', { name }).at(-1)!.getAttribute('aria-checked');

test('variants are gathered from groups and searches, none of them from other mixed goods', async () => {
  const backOffice = createBackOffice();
  const { world } = backOffice;
  const [first, second, third] = library(world) as [StoredProduct, StoredProduct, StoredProduct];
  mixedProducts(world).splice(0, Infinity, { ...first, id: 77, name: '旧果篮', variants: [first.variants[0]!] });
  await renderApp('zorvane/zorvane-mix-product/detail', {
    backOffice,
    params: { item: {} },
    state: mallUser(),
  });
  fireEvent.change(await screen.findByLabelText('商品名称'), { target: { value: '果篮' } });
  await press('请选择分组');
  await press(/\|水果$/);
  await press('确定');
  await screen.findByText('水果');

  await user.click(screen.getByRole('tab', { name: '规格' }));
  await press('选择商品');
  const [taken] = await screen.findAllByRole('checkbox', { name: /旧果篮/ });
  expect(taken!.getAttribute('aria-disabled')).toBe('true');
  const named = (product: StoredProduct) => new RegExp(`${product.name}.*${product.variants[0]!.name}/`);
  await user.click((await screen.findAllByRole('checkbox', { name: named(second) }))[0]!);
  await pressButton('搜索');
  await user.type(await screen.findByPlaceholderText(/^请输入商品名称/), third.name);
  await user.click((await screen.findAllByRole('checkbox', { name: named(third) })).at(-1)!);
  await pressButton('返回');
  await waitFor(() => expect(isTicked(named(third))).toBe('true'));
  await press('清单');
  await arriveAt('zorvane/zorvane-mix-product/detail');
  for (const { name, variants } of [second, third]) await screen.findByText(`${name} ${variants[0]!.name}`);

  await press('保存');
  await answer('商品图片不能为空');
  await pressButton('添加图片');
  await press('从素材库选择');
  await pressButton('水果');
  await pressButton('返回上一层');
  await pressButton('水果');
  await pressButton(first.name);
  await screen.findByRole('button', { name: '查看第1张' });
  backOffice.faults.push({ path: 'mixproduct.save', drop: 'reply', times: 1 });
  await press('保存');
  await answer(/网络/);
  await press('保存');
  await arriveAt('common/result');
  expect(mixedProducts(world).map(({ name, variants }) => [name, variants.map(({ id }) => id)])).toEqual([
    ['果篮', [second.variants[0]!.id, third.variants[0]!.id]],
    ['旧果篮', [first.variants[0]!.id]],
  ]);
});

test.each([
  ['zorvane/zorvane-fulldiscount-promotion/goods', 'checkbox'],
  ['zorvane/zorvane-product-price/goods', 'button'],
])('%s shows a variant whose goods are gone, and nobody can choose it', async (route, role) => {
  const backOffice = createBackOffice();
  const reply = { code: 0, result: { content: [{ id: 5, variant: '半箱', product: null }] } };
  backOffice.faults.push({ path: 'variant.page', reply });
  await renderApp(route, { backOffice, params: { value: [], onChange() {} }, state: mallUser() });
  const row = await screen.findByRole(role, { name: /商品5/ });
  expect(row.getAttribute('aria-disabled')).toBe('true');
});
