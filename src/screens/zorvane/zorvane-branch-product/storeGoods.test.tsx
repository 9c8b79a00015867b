import { fireEvent, screen, waitFor } from '@testing-library/react';
import { priceOrders } from '#backoffice/areas/mallPriceOrders';
import { mallStores, shopVariant, variants } from '#backoffice/areas/mallRecords';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

const setUp = () => {
  const backOffice = createBackOffice();
  const { world } = backOffice;
  const store = mallStores(world)[0]!;
  const goods = variants(world)[0]!;
  return { backOffice, store, goods, held: shopVariant(world, store.id, goods.id) };
};
const open = (route: string, params: object, backOffice = createBackOffice()) =>
  renderApp(route, { backOffice, params, state: mallUser() });
const type = (label: string, text: string) =>
  fireEvent.change(screen.getAllByLabelText(label).at(-1)!, { target: { value: text } });

test('goods go on sale again with the stock that they have, and once though the reply is lost', async () => {
  const { backOffice, goods, held } = setUp();
  Object.assign(held, { on_sale: false, inventory_amount: 7 });
  await open('zorvane/zorvane-branch-product/list', {}, backOffice);
  await press(/^人民路店/);
  await user.click(await screen.findByRole('tab', { name: '已下架' }));
  await press('上架');
  await answer('请至少选择一个商品');
  await user.type(screen.getByPlaceholderText('输入商品名称查询'), goods.product.name);
  await waitFor(() => expect(screen.getAllByRole('checkbox').length).toBeLessThan(4));
  await user.click(screen.getAllByRole('checkbox').at(-1)!);
  backOffice.faults.push({ path: 'productvariantbranchorder.save', drop: 'reply', times: 1 });
  await press('上架');
  await press('确定');
  await waitFor(() => expect(priceOrders(backOffice.world)).toHaveLength(1));
  expect(held).toMatchObject({ on_sale: true, inventory_amount: 7 });
  // The goods are on sale, and no longer ticked.
  await press('上架');
  await answer('请至少选择一个商品');
});

test('all goods of a store are shown, also where the groups can not be read', async () => {
  const { backOffice, store } = setUp();
  backOffice.faults.push({ path: 'product.group.find', reply: { code: 1, msg: '分组读取失败' } });
  await open('zorvane/rq-inventory/products-list', { branch_id: store.id, branch_name: store.name }, backOffice);
  await answer('分组读取失败');
  await screen.findAllByText(/^库存：/);
});

test('only what was changed of the goods of a store is saved', async () => {
  const { backOffice, store, goods, held } = setUp();
  Object.assign(held, { on_sale: true, inventory_amount: 20, level2_price: 5 });
  const item = { branch_id: store.id, product_id: goods.product.id, variant_id: goods.id, product_name: '苹果' };
  await open('zorvane/zorvane-branch-product/detail', { item }, backOffice);
  await screen.findByLabelText('门店标准售价');
  type('门店标准售价', '6.5');
  // Buyers continue to buy the goods.
  held.inventory_amount = 17;
  await press('保存');
  await screen.findByText(/^苹果.*→ ¥6.50$/);
  await answer('请确认是否保存?');
  await arriveAt('common/result');
  expect(held).toMatchObject({ std_price: 6.5, on_sale: true, inventory_amount: 17, level2_price: 5 });
  expect(priceOrders(backOffice.world)).toMatchObject([{ scopes: ['STD_PRICE'] }]);
});

test('goods that go off sale get the stock that was typed with it', async () => {
  const { backOffice, store, goods, held } = setUp();
  Object.assign(held, { on_sale: true, inventory_amount: 20 });
  const item = { branch_id: store.id, product_id: goods.product.id, variant_id: goods.id, product_name: '苹果' };
  await open('zorvane/zorvane-branch-product/detail', { item }, backOffice);
  await screen.findByLabelText('门店标准售价');
  type('库存', '5');
  await user.click(screen.getByRole('switch', { name: '上架' }));
  await press('保存');
  await arriveAt('common/result');
  expect(held).toMatchObject({ on_sale: false, inventory_amount: 5 });
});

test('stock that was sold while its editor was open is only replaced after a question', async () => {
  const { backOffice, store, goods, held } = setUp();
  Object.assign(held, { on_sale: true, inventory_amount: 20 });
  await open('zorvane/rq-inventory/products-list', { branch_id: store.id, branch_name: store.name }, backOffice);
  await user.type(await screen.findByPlaceholderText('输入商品名称查询'), goods.product.name);
  await waitFor(() => expect(screen.getAllByText(/^库存：/).length).toBeLessThan(4));
  await press(`${goods.product.name}(${goods.variant})`);
  await screen.findByLabelText('可售');
  type('可售', '30');
  held.inventory_amount = 17;
  await press('保存');
  const locked = goods.id % 3 ? 0 : 2;
  await answer(`商品库存已由20变为17，是否仍改为${30 + locked}？`, '取消');
  expect(held.inventory_amount).toBe(17);
  await press('保存');
  await answer(/^商品库存已由20变为17/);
  await arriveAt('common/result');
  expect(held.inventory_amount).toBe(30 + locked);
  await press('继续操作');
  await press('调整记录');
  await screen.findByText(/原库存：17/);
});

const variant = { branch_id: 911, product_id: 1, variant_id: 11, product_name: '苹果' };
test.each<[route: string, params: object, path: string, row: object, landmark: string]>([
  [
    'rq-inventory/sync-order',
    variant,
    'inventoryorder.page',
    { id: 'DR1', details: [{ ...variant, amount: null }] },
    'DR1',
  ],
  [
    'zorvane-goods-manage2/branch-select',
    { productItem: { id: 1, variants: [] } },
    'productvariantbranch.page',
    { ...variant, branch_name: null },
    '已选：0',
  ],
])('%s leaves blank what the mall leaves empty', async (route, params, path, row, landmark) => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path, reply: { code: 0, result: { content: [row] } } });
  await open(`zorvane/${route}`, params, backOffice);
  await screen.findByText(new RegExp(landmark));
  expect(document.body.textContent).not.toMatch(/null|undefined|NaN/);
});
