import { answer, openTile, press, scan } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

test('a shop looks goods up: by scan, by words, and in other shops', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    await signIn(page);
    await openTile(page, '商品查询');
    await page.getByText('红富士苹果70#').waitFor();
    const goods = (name: string) => backOffice.world.goods.find(({ itemName }) => itemName.startsWith(name))!;

    const milk = goods('纯牛奶1L');
    await scan(page, milk.itemBarcode!);
    await page.getByText(`¥${milk.itemBranchSalePrice!.toFixed(2)}/盒`, { exact: true }).waitFor();
    // The next scan replaces the product.
    const yoghurt = goods('酸奶1L');
    await scan(page, yoghurt.itemBarcode!);
    await page.getByText(yoghurt.itemBarcode!, { exact: true }).waitFor();
    await page.getByText('各门店库存').click();
    await page.getByText('人民路店').waitFor();
    await press(page, '返回');
    await press(page, '返回');

    const spice = goods('鸡精');
    await press(page, '搜索');
    await page.getByPlaceholder('搜索').fill(spice.itemPinyin!);
    await press(page, new RegExp(`^${spice.itemName}`));
    await page.getByText(spice.itemBarcode!, { exact: true }).waitFor();
    expect(complaints).toEqual([]);
  }));

test('a price and a barcode that head office has just given are found by the next scan', () =>
  withApp(async ({ page, backOffice }) => {
    await signIn(page);
    await openTile(page, '商品档案');
    await press(page, '搜索');
    await page.getByText('红富士苹果70#').last().waitFor();
    const yoghurt = backOffice.world.goods.find(({ itemName }) => itemName.startsWith('酸奶1L'))!;
    await scan(page, yoghurt.itemBarcode!);
    await press(page, /功能/);
    await page.getByRole('menuitem', { name: '编辑' }).click();
    await page.getByRole('textbox', { name: '标准售价' }).fill('5.55');
    await press(page, /^一品多码/);
    await press(page, '添加');
    await page.getByPlaceholder('输入条码').last().fill('6912345678901');
    await press(page, '确定');
    await page.getByRole('button', { name: /^一品多码\s*2/ }).waitFor();
    await press(page, '确定');
    await answer(page, '请确认是否保存商品?');
    await page.getByText('操作成功').waitFor();

    for (let screens = 3; screens > 0; screens -= 1) await press(page, '返回');
    await openTile(page, '商品查询');
    await page.getByText('红富士苹果70#').last().waitFor();
    await scan(page, '6912345678901');
    await page.getByText('¥5.55/盒', { exact: true }).waitFor();
  }));
