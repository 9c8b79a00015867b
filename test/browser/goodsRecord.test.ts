import { answer, openTile, press, scan } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

const picture = {
  name: 'pear.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
};

test('a price, a barcode and a picture outlast a save that fails, and the new barcode finds the goods', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    await signIn(page);
    await openTile(page, '商品档案');
    await page.getByText('红富士苹果70#').waitFor();
    const oil = backOffice.world.goods.find(({ itemName }) => itemName.startsWith('花生油'))!;
    Object.assign(oil, { itemRegularPrice: 50, itemCostPrice: 40, itemMinPrice: 0, itemMaxPrice: 0 });
    const pictures = oil.posImageDTOS!.length;

    await press(page, '搜索');
    await scan(page, oil.itemBarcode!);
    await press(page, '功能');
    await page.getByRole('menuitem', { name: '编辑' }).click();
    const rate = page.getByRole('textbox', { name: '毛利率%' });
    await page.getByRole('textbox', { name: '标准售价' }).fill('80');
    expect(await rate.inputValue()).toBe('50');

    await press(page, /^一品多码/);
    await press(page, '添加');
    await page.getByPlaceholder('输入条码').last().fill('6999999999994');
    await press(page, '确定');
    await press(page, /^上传照片/);
    await press(page, '添加图片');
    const choosing = page.waitForEvent('filechooser');
    await page.getByText('从相册中选择').click();
    await (await choosing).setFiles(picture);
    await page.getByRole('button', { name: `查看第${pictures + 1}张` }).waitFor();
    await press(page, '确定');
    await page.getByRole('button', { name: new RegExp(`^上传照片\\s*${pictures + 1}`) }).waitFor();

    backOffice.faults.push({ path: 'saveOrUpdateItem', reply: { code: 1, msg: '系统繁忙' }, times: 1 });
    await press(page, '确定');
    await answer(page, '请确认是否保存商品?');
    await answer(page, '系统繁忙');
    expect(oil).toMatchObject({ itemRegularPrice: 50 });
    await press(page, '确定');
    await answer(page, '请确认是否保存商品?');
    await page.getByText('操作成功').waitFor();
    expect(oil).toMatchObject({ itemRegularPrice: 80 });
    expect(oil.posImageDTOS).toHaveLength(pictures + 1);

    await press(page, '返回');
    await scan(page, '6999999999994');
    await page.getByText(oil.itemName).last().waitFor();
    expect(complaints).toEqual([]);
  }));

test('the press that leaves a typed barcode opens what it is on, though the barcode is looked up', () =>
  withApp(async ({ page, backOffice }) => {
    await signIn(page);
    await openTile(page, '商品档案');
    await page.getByText('红富士苹果70#').waitFor();
    await press(page, '新增');
    await page.getByRole('textbox', { name: '条码' }).fill('6901234567892');
    let reply = () => {};
    const until = new Promise<void>((resolve) => {
      reply = resolve;
    });
    backOffice.faults.push({ path: 'standardGoods/read', until, times: 1 });
    await press(page, /^类别/);
    await page.waitForURL('**/vio/goods-info/categories');
    // A press while the request runs must not change the screen.
    await page.mouse.click(20, 20);
    await page.waitForTimeout(500);
    expect(page.url()).toMatch(/categories$/);
    reply();
    await press(page, '返回');
    await page.waitForURL('**/vio/goods-info/edit');
  }));

test('who leaves a typed barcode with the Tab key goes on typing while it is looked up', () =>
  withApp(async ({ page, backOffice }) => {
    await signIn(page);
    await openTile(page, '商品档案');
    await page.getByText('红富士苹果70#').waitFor();
    await press(page, '新增');
    await page.getByRole('textbox', { name: '条码' }).fill('6901234567892');
    let reply = () => {};
    const until = new Promise<void>((resolve) => {
      reply = resolve;
    });
    backOffice.faults.push({ path: 'standardGoods/read', until, times: 1 });
    await page.keyboard.press('Tab');
    await page.getByText('请稍等').waitFor();
    await page.keyboard.press('Tab');
    await page.keyboard.press('ControlOrMeta+A');
    await page.keyboard.type('A17');
    expect(await page.getByRole('textbox', { name: '商品代码' }).inputValue()).toBe('A17');
    reply();
  }));
