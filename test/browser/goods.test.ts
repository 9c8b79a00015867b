import { openTile, press, scan } from '#test/browser/hands';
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
    // The next one takes its place.
    const yoghurt = goods('酸奶1L');
    await scan(page, yoghurt.itemBarcode!);
    await page.getByText(yoghurt.itemBarcode!, { exact: true }).waitFor();
    await page.getByText('各门店库存').click();
    await page.getByText('人民路店').waitFor();
    await press(page, '返回');
    await press(page, '返回');

    const spice = goods('鸡精');
    await press(page, '搜索');
    await page.getByPlaceholder(/输入商品名称/).fill(spice.itemPinyin!);
    await press(page, new RegExp(`^${spice.itemName}`));
    await page.getByText(spice.itemBarcode!, { exact: true }).waitFor();
    expect(complaints).toEqual([]);
  }));
