import { fireEvent, screen, waitFor } from '@testing-library/react';
import { priceOrders } from '#backoffice/areas/mallPriceOrders';
import { candidates, library, mallStores, mixedProducts, shopVariant } from '#backoffice/areas/mallRecords';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, letTimePass, press, pressButton, scanCode, shownRoute, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

const open = async (route: string, params?: object) => {
  const backOffice = createBackOffice();
  await renderApp(route, { backOffice, params, state: mallUser() });
  return backOffice;
};

test('goods go on sale in the chosen stores once, though the reply is lost', async () => {
  const backOffice = await open('zorvane/zorvane-goods-manage2/goods');
  const { world } = backOffice;
  const goods = library(world)[0]!;
  const [first, second] = mallStores(world);
  await screen.findByText(goods.name);
  const openStores = async () => {
    letTimePass();
    await user.click((await screen.findAllByText('上架'))[0]!);
    await screen.findByText(second!.name);
  };
  await openStores();
  await press('上架');
  await answer('请选择商品上架门店');
  await press(first!.name);
  backOffice.faults.push({ path: 'productvariantbranchorder.save', drop: 'reply', times: 1 });
  const shelve = async () => {
    await press('上架');
    await user.type(await screen.findByRole('textbox', { name: '请输入上架数量' }), '12');
    await press('确定');
  };
  await shelve();
  await arriveAt('zorvane/zorvane-goods-manage2/goods');
  const soldSince = shopVariant(world, first!.id, goods.variants[0]!.id!);
  soldSince.inventory_amount = 9;
  expect(priceOrders(world)).toMatchObject([{ details: goods.variants.map(() => ({ product_name: goods.name })) }]);
  expect(soldSince).toMatchObject({ on_sale: true, inventory_amount: 9 });
  const inSecond = shopVariant(world, second!.id, goods.variants[0]!.id!);
  expect(inSecond.on_sale).toBe(false);

  // Another store is a step of its own.
  await openStores();
  expect(screen.queryByRole('checkbox', { name: new RegExp(first!.name) })).toBeNull();
  await press(second!.name);
  await shelve();
  await waitFor(() => expect(inSecond).toMatchObject({ on_sale: true, inventory_amount: 12 }));
  expect(soldSince.inventory_amount).toBe(9);
});

test('how many go on sale needn’t be typed again after a failure', async () => {
  const backOffice = await open('zorvane/zorvane-goods-manage2/goods');
  letTimePass();
  await user.click((await screen.findAllByText('上架'))[0]!);
  await press(mallStores(backOffice.world)[0]!.name);
  await press('上架');
  const amount = await screen.findByRole('textbox', { name: '请输入上架数量' });
  await user.type(amount, '12.5');
  await press('确定');
  await answer('请输入正整数');
  await user.clear(amount);
  await user.type(amount, '12');
  const reply = { code: 500, msg: '门店正在盘点' };
  backOffice.faults.push({ path: 'productvariantbranchorder.save', reply, times: 1 });
  await press('确定');
  await answer('门店正在盘点');
  await press('上架');
  const field = await screen.findByRole('textbox', { name: '请输入上架数量' });
  expect(field).toHaveProperty('value', '12');
  // Another number replaces the selected one.
  await user.keyboard('8');
  expect(field).toHaveProperty('value', '8');
  await press('确定');
  await arriveAt('zorvane/zorvane-goods-manage2/goods');
});

test('goods of the back office join the library, in the groups that were chosen', async () => {
  const backOffice = await open('zorvane/zorvane-goods-manage2/goods');
  const { world } = backOffice;
  const [first, second] = candidates(world);
  await press('添加商品');
  await answer(/^从Tamblo零售同步商品信息可能会有延迟/, '不再提示');
  await press(first!.itemName);
  await pressButton('搜索');
  await user.type(await screen.findByPlaceholderText(/^请输入商品名称/), second!.itemName);
  await user.click((await screen.findAllByRole('checkbox', { name: new RegExp(second!.itemName) })).at(-1)!);
  await pressButton('返回');
  await press('确定并设置分组');
  await user.click((await screen.findAllByRole('button', { name: /^线上分组/ })).at(-1)!);
  await press(/\|蔬菜$/);
  await press('确定');
  await arriveAt('zorvane/zorvane-goods-manage2/select-good');
  await screen.findByText(/蔬菜/, { selector: '[role=alertdialog] *' });
  await press('确定');
  await arriveAt('zorvane/zorvane-goods-manage2/goods');
  const added = library(world).filter(({ id }) => [first!.itemNum, second!.itemNum].includes(id));
  expect(added.map(({ groups }) => groups.at(-1)!.name)).toEqual(['蔬菜', '蔬菜']);
});

test('goods whose request was lost are not taken for added, however many have such a name', async () => {
  const backOffice = createBackOffice();
  const { world } = backOffice;
  const [wanted] = candidates(world);
  const others = Array.from({ length: 100 }, (_, place) => ({ ...wanted!, itemNum: 90_000 + place }));
  await renderApp('zorvane/zorvane-goods-manage2/select-good', {
    backOffice,
    params: { newProduct1: false },
    state: mallUser(),
  });
  await answer(/^从Tamblo零售同步商品信息可能会有延迟/);
  await press(wanted!.itemName);
  world.goods.unshift(...others);
  backOffice.faults.push({ path: 'productnew.add', drop: 'request', times: 1 });
  await press('确定');
  await answer(/网络/);
});

test('a scanned code finds goods of the library, also once more after something else was typed', async () => {
  const backOffice = await open('zorvane/zorvane-goods-manage2/search');
  const goods = library(backOffice.world)[3]!;
  await screen.findByPlaceholderText(/^请输入商品名称/);
  await scanCode(goods.barcode!);
  await screen.findByText(goods.name);
  fireEvent.change(screen.getByPlaceholderText(/^请输入商品名称/), { target: { value: '没有' } });
  await waitFor(() => expect(screen.queryByText(goods.name)).toBeNull());
  await scanCode(goods.barcode!);
  await press(goods.name);
  await arriveAt('zorvane/zorvane-goods-manage2/detail');
});

test('only the changed total stock is sent, and not over what was sold meanwhile', async () => {
  const { world } = createBackOffice();
  const item = library(world)[0]!;
  const backOffice = await open('zorvane/zorvane-goods-manage2/total-inventory', { item });
  const [field] = await screen.findAllByLabelText('总库存');
  fireEvent.change(field!, { target: { value: '150' } });
  const { id } = item.variants[0]!;
  backOffice.world.kept.set(`mall/total-stock/${id}`, 90);
  await press('保存');
  await answer('商品库存已由0变为90，是否仍改为150？');
  await arriveAt('common/result');
  const saves = backOffice.requests.filter(({ path }) => /inventoryorder.save|inventory.enable/.test(path));
  expect(saves.map(({ body }) => body)).toMatchObject([{ details: [{ variant_id: id, amount: 150 }] }]);
});

test('the total stock leads back to the editor, which keeps what was typed there', async () => {
  const backOffice = await open('zorvane/zorvane-goods-manage2/goods');
  await press(library(backOffice.world)[0]!.name);
  fireEvent.change(await screen.findByLabelText('商品名称'), { target: { value: '红富士' } });
  await press('总库存设置');
  fireEvent.change((await screen.findAllByLabelText('总库存'))[0]!, { target: { value: '150' } });
  await press('保存');
  await arriveAt('common/result');
  await press('继续操作');
  await arriveAt('zorvane/zorvane-goods-manage2/detail');
  expect((await screen.findByLabelText<HTMLInputElement>('商品名称')).value).toBe('红富士');
});

test('goods that never had a total stock get one without setting it', async () => {
  const item = library(createBackOffice().world)[0]!;
  const backOffice = createBackOffice();
  const none = { inventory_amount: null, inventory_lock_amount: null, variant_inventory: null };
  const result = item.variants.map(({ id, name }) => ({ product_id: item.id, variant_id: id, variant: name, ...none }));
  backOffice.faults.push({ path: 'inventoryorderdetail.init', reply: { code: 0, result } });
  const params = { item };
  await renderApp('zorvane/zorvane-goods-manage2/total-inventory', { backOffice, params, state: mallUser() });
  await user.click(await screen.findByRole('switch', { name: '开启总库存' }));
  await press('保存');
  await arriveAt('common/result');
  const saves = backOffice.requests.filter(({ path }) => /inventoryorder.save|inventory.enable/.test(path));
  expect(saves.map(({ body }) => body)).toEqual([{ enable: true, product_ids: [item.id] }]);
});

test('mixed goods are removed after a question', async () => {
  const backOffice = createBackOffice();
  const { world } = backOffice;
  const [first] = library(world);
  mixedProducts(world).splice(0, Infinity, { ...first!, id: 77, name: '果篮' });
  await renderApp('zorvane/zorvane-mix-product/goods', { backOffice, state: mallUser() });
  await screen.findByText('果篮');
  backOffice.faults.push({ path: 'mixproduct.delete', drop: 'reply', times: 1 });
  await press('删除');
  await answer('确认删除该混合商品？');
  await waitFor(() => expect(screen.queryByText('果篮')).toBeNull());
  expect(mixedProducts(world)).toEqual([]);
  await press('添加商品');
  await waitFor(() => expect(shownRoute()).toBe('zorvane/zorvane-mix-product/detail'));
});
