import { answer, openTile, press, scan } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

test('a reader fills in a new storage location, and finds it again', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    await signIn(page);
    await openTile(page, '库位设置');
    await page.getByText('库位信息：A-3').waitFor();
    await press(page, '新建');
    await press(page, /^商品名称/);
    await page.getByText('红富士苹果70#').last().waitFor();
    const { itemBarcode, itemName } = backOffice.world.goods[5]!;
    await scan(page, itemBarcode!);
    await page.getByRole('button', { name: new RegExp(`^商品名称.*${itemName}`) }).waitFor();

    const place = page.getByRole('textbox', { name: '库位信息' });
    await place.fill('旧');
    await scan(page, 'HJ-0307');
    expect(await place.inputValue()).toBe('HJ-0307');
    await press(page, '返回');
    await answer(page, '有未保存数据，是否退出？', '取消');
    await press(page, '确定');
    await answer(page, '请确认是否保存库位设置?', '确认');
    await page.getByText('库位设置新增成功').waitFor();
    await press(page, '继续操作');

    await page.getByText('库位信息：HJ-0307').waitFor();
    await scan(page, itemBarcode!);
    await page.getByText('库位信息：A-3').waitFor({ state: 'detached' });
    expect(await page.getByText(/^库位信息：/).allInnerTexts()).toEqual(['库位信息：HJ-0307']);
    expect(complaints).toEqual([]);
  }));
