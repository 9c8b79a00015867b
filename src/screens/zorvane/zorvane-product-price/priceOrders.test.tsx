import { fireEvent, screen, waitFor } from '@testing-library/react';
import { zorvaneBranchProductPage } from '#/trade/mall/goods/zorvaneBranchProductService';
import { type MallPriceOrder, newPriceLine, newPriceOrder, priceOrderBody } from '#/trade/mall/priceOrder/priceOrder';
import { priceOrderKind } from '#/trade/mall/priceOrder/priceOrderKind';
import { getPriceDetail, getProductPrice, productDetailSave } from '#/trade/mall/priceOrder/priceOrderService';
import { priceOrders } from '#backoffice/areas/mallPriceOrders';
import { library, mallStores, shopVariant, variants } from '#backoffice/areas/mallRecords';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';
import { openBackOffice, signInAs } from '#test/tradeOffice';

const openList = async (rights?: string[]) => {
  const backOffice = createBackOffice();
  const { world } = backOffice;
  const [first, second] = mallStores(world);
  const [goods] = library(world);
  // Presses the last row with that name.
  const variant = goods!.variants.at(-1)!.id!;
  await renderApp('zorvane/zorvane-product-price/orders', {
    backOffice,
    state: mallUser(rights),
  });
  return {
    backOffice,
    goods: goods!,
    shops: [first!, second!],
    inShop: (id: number) => shopVariant(world, id, variant),
  };
};

/** Begins an order for the named shops. */
async function begin(shops: readonly { name: string }[], ...changes: string[]) {
  await press('新建商品调价单');
  await press('应用门店');
  for (const { name } of shops) await press(name);
  await press('确定');
  await arriveAt('zorvane/zorvane-product-price/create');
  for (const name of changes) await user.click(await screen.findByRole('switch', { name }));
  await press('选择商品');
  await arriveAt('zorvane/zorvane-product-price/goods');
}
const type = (label: string, text: string) =>
  fireEvent.change(screen.getAllByLabelText(label).at(-1)!, { target: { value: text } });

test('one new price leaves the other prices of its shops, and what they have taken off sale; its reply may be lost', async () => {
  const { backOffice, goods, shops, inShop } = await openList();
  const [first, second] = shops as [(typeof shops)[0], (typeof shops)[0]];
  Object.assign(inShop(first.id), { level2_price: 7.7, on_sale: false, inventory_amount: 3 });
  await begin(shops, '标准售价');
  await press(goods.name);
  await screen.findByRole('textbox', { name: '标准售价' });
  expect(screen.queryByRole('textbox', { name: '划线价' })).toBeNull();
  type('标准售价', '12.5');
  await press('保存并应用');
  await press('清单');
  backOffice.faults.push({ path: 'productvariantbranchorder.save', drop: 'reply', times: 1 });
  await press('保存');
  // The two shops have different prices.
  await screen.findByText(/\) ¥12\.50$/);
  await answer('请确认是否保存调价单?');
  await answer(/网络/);
  await press('保存');
  await arriveAt('zorvane/zorvane-product-price/result');
  expect(priceOrders(backOffice.world)).toHaveLength(1);
  expect(inShop(first.id)).toMatchObject({ std_price: 12.5, level2_price: 7.7, on_sale: false, inventory_amount: 3 });
  expect(inShop(second.id)).toMatchObject({ std_price: 12.5 });
  await press('继续操作');
  await screen.findByText(/^TJ26/);
  expect(screen.queryByText('未完成单据')).toBeNull();
});

test('stock is asked for, and asked about where it follows the tills; other shops make old prices unknown', async () => {
  const { backOffice, goods, shops, inShop } = await openList();
  goods.synced = true;
  const [first, second] = shops as [(typeof shops)[0], (typeof shops)[0]];
  await begin([first], '标准售价', '上架并设置数量');
  await press(goods.name);
  await press('保存并应用');
  await answer('请输入上架数量');
  type('上架数量', '9');
  await press('保存并应用');

  await pressButton('返回');
  await press(first.name);
  await press(second.name);
  await press('确定');
  await press('选择商品');
  await press('清单');
  await press('保存');
  await answer(`请填写“${goods.name}(${goods.variants.at(-1)!.name})”的标准售价`);
  await press(goods.name);
  type('标准售价', '0');
  await press('保存并应用');
  await answer(/^门店商品标准价为0时/, '不再提示');
  await arriveAt('zorvane/zorvane-product-price/detail');
  // Another user puts the goods on sale there.
  Object.assign(inShop(second.id), { on_sale: true, inventory_amount: 20 });
  await press('保存');
  await answer('请确认是否保存调价单?');
  await answer(/^红富士苹果90#\(半箱\)已有库存20，将改为9，是否继续？$/);
  await answer(`${goods.name}已开启库存同步，是否继续调整商品库存`, '取消');
  expect(priceOrders(backOffice.world)).toHaveLength(0);
  await press('保存');
  await answer('请确认是否保存调价单?');
  await answer(/已有库存20/);
  await answer(/已开启库存同步/);
  await arriveAt('zorvane/zorvane-product-price/result');
  expect(inShop(second.id)).toMatchObject({ std_price: 0, on_sale: true, inventory_amount: 9 });
});

test('prices that nobody has typed are those of the shop on the day of the save, or are asked for', async () => {
  const { goods, shops, inShop } = await openList();
  const [first, second] = shops as [(typeof shops)[0], (typeof shops)[0]];
  Object.assign(inShop(first.id), { std_price: 60, lining_price: 66 });
  Object.assign(inShop(second.id), { std_price: 70, lining_price: 77 });
  await begin([first], '标准售价');
  await press(goods.name);
  type('标准售价', '59');
  await press('保存并应用');
  // The user chooses another kind of price later, and another user changes it.
  await pressButton('返回');
  await user.click(await screen.findByRole('switch', { name: '划线价' }));
  await press('选择商品');
  Object.assign(inShop(first.id), { std_price: 62, lining_price: 88 });
  await press('清单');
  await press('保存');
  await screen.findByText(/¥62\.00 → ¥59\.00/);
  await answer('请确认是否保存调价单?');
  await arriveAt('zorvane/zorvane-product-price/result');
  expect(inShop(first.id)).toMatchObject({ std_price: 59, lining_price: 88 });

  // The shops have different prices, so none is shown.
  await press('继续操作');
  await begin(shops, '划线价');
  await press(goods.name);
  // A digit that is deleted again doesn't remove the price from all shops.
  type('划线价', '6');
  type('划线价', '');
  await press('保存并应用');
  await answer('划线价未填写，应用门店将没有该价格，是否继续？', '取消');
  type('划线价', '65');
  await press('保存并应用');
  await pressButton('返回');
  await user.click(await screen.findByRole('switch', { name: '标准售价' }));
  await press('选择商品');
  await press('清单');
  await press('保存');
  await answer(`请填写“${goods.name}(${goods.variants.at(-1)!.name})”的标准售价`);
  expect(inShop(second.id)).toMatchObject({ std_price: 70, lining_price: 77 });

  // The price of one shop is known, also when the line is opened again.
  await pressButton('返回');
  await pressButton('返回');
  await press('应用门店');
  await press(first.name);
  await press('确定');
  await press('选择商品');
  await press('清单');
  await press(goods.name);
  await press('保存并应用');
  await arriveAt('zorvane/zorvane-product-price/detail');
  await press('保存');
  await answer('请确认是否保存调价单?');
  await arriveAt('zorvane/zorvane-product-price/result');
  expect(inShop(second.id)).toMatchObject({ std_price: 70, lining_price: 65 });
});

test('an order waits for its time, and can be stopped until then', async () => {
  const { backOffice, goods, shops } = await openList();
  await begin(shops.slice(0, 1), '标准售价');
  await pressButton('返回');
  await press('生效类型');
  await press('定时生效');
  await press('确定');
  await press('选择商品');
  await press(goods.name);
  await press('保存并应用');
  await press('清单');
  await press('保存');
  await answer('请确认是否保存调价单?');
  await press('继续操作');
  await press(/^TJ26/);
  await screen.findByText('定时生效');
  await press('中止');
  await answer('请确认是否中止单据?');
  await arriveAt('zorvane/zorvane-product-price/result');
  expect(priceOrders(backOffice.world)).toMatchObject([{ effective_state: '未生效', canceled_at: expect.any(String) }]);
});

test('the shops have the new price from the time of its order on', async () => {
  jest.useFakeTimers({ doNotFake: ['setTimeout', 'setImmediate', 'nextTick'] });
  const backOffice = openBackOffice();
  const [waiting] = await getProductPrice({ effective_state: false });
  const { branches, details } = (await getPriceDetail(waiting!.id))!;
  const [{ variant_id, std_price, old_std_price }] = details as [(typeof details)[0]];
  const goods = { branch_ids: [branches[0]!.id], variant_ids: [variant_id] };
  const priceNow = async () => (await zorvaneBranchProductPage(goods))[0]!.std_price;
  expect(await priceNow()).toBe(old_std_price);
  jest.setSystemTime(new Date(waiting!.effective_time!));
  signInAs(backOffice, '陈晨');
  expect(await priceNow()).toBe(std_price);
  expect(await getProductPrice({ effective_state: false })).toEqual([]);
  jest.useRealTimers();
});

test('an order whose time has passed takes effect at once, where somebody wants that', async () => {
  const backOffice = createBackOffice();
  const { world } = backOffice;
  const order: MallPriceOrder = {
    ...{ ...newPriceOrder(), scopes: ['STD_PRICE'], effective_type: 'DELAY', effective_time: '2020-01-01 00:00' },
    branches: mallStores(world).map(({ id, name }) => ({ value: id, label: name })),
    details: [{ ...newPriceLine(variants(world)[0]!), std_price: 9, typed: ['std_price'] }],
  };
  await renderApp('zorvane/zorvane-product-price/detail', {
    backOffice,
    state: { ...mallUser(), zorvaneProductPrice: { order, queryGoods: [] } },
  });
  await press('保存');
  await answer('生效时间已过，请重新选择', '立即生效');
  await answer('请确认是否保存调价单?');
  await arriveAt('zorvane/zorvane-product-price/result');
  expect(priceOrders(world)).toMatchObject([{ effective_type: 'IMMEDIATE' }]);
});

test('who may only shelve prices nothing, and who may do neither begins no order', async () => {
  const { backOffice, goods, shops, inShop } = await openList(['Tamblo零售APP-商品调价单-上下架']);
  // Goods that are off sale may still have a stock.
  Object.assign(inShop(shops[0]!.id), { on_sale: false, inventory_amount: 40 });
  await begin(shops.slice(0, 1));
  await press(goods.name);
  await screen.findByRole('textbox', { name: '上架数量' });
  expect(screen.queryByRole('textbox', { name: '标准售价' })).toBeNull();
  type('上架数量', '5');
  await press('保存并应用');
  await press('清单');
  await press('保存');
  await answer('请确认是否保存调价单?');
  await answer(/已有库存40，将改为5，是否继续？$/);
  await arriveAt('zorvane/zorvane-product-price/result');
  expect(priceOrders(backOffice.world)).toMatchObject([{ scopes: ['IS_SALE'] }]);
  await waitFor(() => expect(priceOrders(backOffice.world)[0]!.details[0]).not.toHaveProperty('std_price'));
});

test('one that changes another price, or at another time, is not taken for the order whose reply was lost', async () => {
  const { backOffice, shops } = await openList();
  const { world } = backOffice;
  const order: MallPriceOrder = {
    ...{ ...newPriceOrder(), scopes: ['LINING_PRICE'], effective_type: 'DELAY', effective_time: '2098-01-01 00:00' },
    branches: shops.map(({ id, name }) => ({ value: id, label: name })),
    details: [{ ...newPriceLine(variants(world)[0]!), lining_price: 9 }],
  };
  await productDetailSave(priceOrderBody(order));
  const isStored = async (change: Partial<MallPriceOrder>) => {
    const [alike] = await priceOrderKind.find!({ order: { ...order, ...change }, queryGoods: [] });
    return alike!.holds();
  };
  expect(await isStored({})).toBe(true);
  expect(await isStored({ details: [{ ...order.details[0]!, lining_price: 8 }] })).toBe(false);
  expect(await isStored({ effective_time: '2098-01-02 00:00' })).toBe(false);
});

test('goods without a price in the library are not sold without one', async () => {
  const { goods, shops } = await openList();
  for (const variant of goods.variants) variant.std_price = null;
  await begin(shops, '标准售价');
  await press(goods.name);
  await press('保存并应用');
  await answer('请输入标准售价');
});

test('the list is narrowed to goods that were chosen by words', async () => {
  const { backOffice, goods } = await openList();
  await screen.findByText('新建商品调价单');
  await pressButton('筛选');
  await user.click((await screen.findAllByRole('button', { name: '选择' }))[1]!);
  await pressButton('搜索');
  await user.type(await screen.findByPlaceholderText(/^请输入商品名称/), goods.name);
  await user.click((await screen.findAllByRole('checkbox', { name: new RegExp(goods.name) })).at(-1)!);
  await pressButton('返回');
  await screen.findByText('品项：1');
  await press('确定');
  await press('确定');
  const asked = () => backOffice.requests.filter(({ path }) => path.endsWith('productvariantbranchorder.page'));
  await waitFor(() => expect(asked().at(-1)!.body).toMatchObject({ variant_ids: [goods.variants.at(-1)!.id] }));
});
