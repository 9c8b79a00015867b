import type { Page } from 'playwright-core';
import { priceOrders } from '#backoffice/areas/mallPriceOrders';
import { candidates, library, mallStores, shopVariant } from '#backoffice/areas/mallRecords';
import { answer, loseReply, openTile, press } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

const DOT = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

interface Offer {
  goods: string;
  shops: readonly string[];
  price: string;
  /** Puts goods on sale with this stock. */
  amount?: string;
}

/** Makes a price order with one line, up to the list before its save. */
async function orderPrice(page: Page, { goods, shops, price, amount }: Offer) {
  await openTile(page, '商城商品调价');
  await press(page, '新建商品调价单');
  await press(page, /^应用门店/);
  for (const shop of shops) await page.getByText(shop, { exact: true }).last().click();
  await press(page, '确定');
  await page.getByRole('switch', { name: '标准售价' }).click();
  if (amount) await page.getByRole('switch', { name: '上架并设置数量' }).click();
  await press(page, '选择商品');
  await press(page, '搜索');
  await page.getByRole('textbox', { name: '搜索' }).last().fill(goods);
  await press(page, new RegExp(`^${goods}`));
  await page.getByRole('textbox', { name: '标准售价' }).fill(price);
  if (amount) await page.getByRole('textbox', { name: '上架数量' }).fill(amount);
  await press(page, '保存并应用');
  await press(page, '返回');
  await press(page, '清单');
}
async function save(page: Page) {
  await press(page, '保存');
  await answer(page, '请确认是否保存调价单');
}

test('new goods get a picture that failed at first, and are on sale in two shops at two prices', () =>
  withApp(async ({ page, backOffice: { world } }) => {
    await signIn(page);
    const { itemNum, itemName } = candidates(world)[0]!;
    await openTile(page, '商城商品库');
    await press(page, '添加商品');
    await answer(page, '从Tamblo零售同步商品信息可能会有延迟');
    await page.getByRole('checkbox', { name: itemName }).first().click();
    await press(page, /^确定$/);
    await press(page, new RegExp(`^${itemName}`));

    await page.route(/batchsimpleupload/, (route) => route.abort(), { times: 1 });
    await press(page, '添加图片');
    const choosing = page.waitForEvent('filechooser');
    await page.getByText('从相册中选择').last().click();
    const picture = { name: 'cake.png', mimeType: 'image/png', buffer: Buffer.from(DOT, 'base64') };
    await (await choosing).setFiles([picture]);
    await page.getByRole('button', { name: '查看第2张' }).waitFor();
    await press(page, '保存');
    await page.getByText('操作成功').waitFor();
    await press(page, '返回首页');

    const goods = library(world).find(({ id }) => id === itemNum)!;
    expect(goods.images).toHaveLength(2);
    const [first, second] = mallStores(world);
    const offers = [
      { shop: first!, price: '12.5', amount: '30' },
      { shop: second!, price: '11.8', amount: '20' },
    ];
    for (const { shop, ...offer } of offers) {
      await orderPrice(page, { ...offer, goods: itemName, shops: [shop.name] });
      await save(page);
      await press(page, '返回首页');
    }
    const variant = priceOrders(world)[0]!.details[0]!.variant_id;
    for (const { shop, price, amount } of offers)
      expect(shopVariant(world, shop.id, variant)).toMatchObject({
        on_sale: true,
        std_price: Number(price),
        inventory_amount: Number(amount),
      });
  }));

test('a new price whose reply is lost is ordered once, and leaves other prices and the stock alone', () =>
  withApp(async ({ page, backOffice: { world } }) => {
    await signIn(page);
    const goods = library(world)[0]!;
    const shops = mallStores(world).slice(0, 2);
    const inShops = () =>
      shops.flatMap(({ id }) => goods.variants.map((variant) => ({ ...shopVariant(world, id, variant.id!) })));
    const before = inShops();
    await orderPrice(page, { goods: goods.name, shops: shops.map(({ name }) => name), price: '8.8' });
    await loseReply(page, 'quorix.zorvane.business.productvariantbranchorder.save');
    await save(page);
    await answer(page, '网络连接异常');
    await press(page, '保存');
    await page.getByText('保存成功').waitFor();
    expect(priceOrders(world)).toHaveLength(1);
    const { variant_id } = priceOrders(world)[0]!.details[0]!;
    expect(inShops()).toEqual(before.map((row) => (row.variant_id === variant_id ? { ...row, std_price: 8.8 } : row)));
  }));

test('what was sold while the stock was typed is not put back without a question', () =>
  withApp(async ({ page, backOffice: { world } }) => {
    await signIn(page);
    const goods = library(world)[0]!;
    const shop = mallStores(world)[0]!;
    const held = shopVariant(world, shop.id, goods.variants[0]!.id!);
    held.inventory_amount = 20;
    await openTile(page, '商城库存');
    await press(page, new RegExp(`^${shop.name}`));
    await page.getByLabel('输入商品名称查询').fill(goods.name);
    await press(page, `${goods.name}(${goods.variants[0]!.name})`);
    await page.getByLabel('库存', { exact: true }).fill('25');
    held.inventory_amount = 17;
    await press(page, '保存');
    await answer(page, '商品库存已由20变为17', '取消');
    expect(held.inventory_amount).toBe(17);
    await press(page, '保存');
    await answer(page, '商品库存已由20变为17');
    await page.getByText('操作成功').waitFor();
    expect(held.inventory_amount).toBe(25);
  }));
