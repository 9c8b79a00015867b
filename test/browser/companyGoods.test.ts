import { companyProduct } from '#backoffice/areas/companyGoods';
import { addPicture, answer, openTile, press, scan } from '#test/browser/hands';
import { type OpenedApp, signIn, withApp } from '#test/browser/openApp';

const fill = (page: OpenedApp['page'], name: string, text: string) =>
  page.getByRole('textbox', { name, exact: true }).last().fill(text);

const save = async (page: OpenedApp['page']) => {
  await press(page, '确定');
  await answer(page, '请确认是否保存商品?');
};

test('new goods go from a template to every price list, are changed, copied, and found by their barcode', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    await signIn(page, '13800000007', '10003');
    await openTile(page, '商品档案');
    await page.getByText('红富士苹果70#').waitFor();

    await press(page, '新增');
    await fill(page, '有效天数', '5');
    await press(page, '保存模板');
    await answer(page, '保存模板?');
    await page.getByText('操作成功').waitFor();
    await press(page, '返回');

    await press(page, '新增');
    await fill(page, '商品名称', '冰糖心苹果');
    expect(await page.getByRole('textbox', { name: '有效天数' }).inputValue()).toBe('5');
    await fill(page, '进货价', '8');
    await fill(page, '标准售价', '16');
    await fill(page, '配送价', '10');
    await fill(page, '批发价', '12');
    await press(page, /^其他价格/);
    await fill(page, '售价2', '15');
    await fill(page, '批发价2', '11.5');
    await press(page, '完成');
    await press(page, /^上传照片/);
    await addPicture(page);
    const barcode = await page.getByRole('textbox', { name: '条码' }).inputValue();
    backOffice.faults.push({ path: 'item.create', reply: { code: 1, msg: '服务繁忙' }, times: 1 });
    await save(page);
    await answer(page, '服务繁忙');
    await save(page);
    await press(page, '继续操作');
    // The picture was stored by the first attempt.
    expect(backOffice.requests.filter(({ path }) => path.endsWith('material.upload'))).toHaveLength(1);
    const made = backOffice.world.goods.at(-1)!;
    expect(companyProduct(backOffice.world, made.itemNum)).toMatchObject({
      item_name: '冰糖心苹果',
      valid_period: 5,
      item_transfer_gross: 0.25,
      item_wholesale_gross: 0.5,
      item_level2_wholesale: 11.5,
      item_specs: [{ item_grade_regular_price: 16, item_grade_level2_price: 15, bar_code: barcode }],
      material_library_relations: [{}],
    });

    await press(page, '搜索');
    await page.getByText('红富士苹果70#').last().waitFor();
    await scan(page, barcode);
    await press(page, /功能/);
    await page.getByRole('menuitem', { name: '编辑' }).click();
    await fill(page, '产地', '阿克苏');
    await save(page);
    await page.getByText('操作成功').waitFor();
    await press(page, '返回');

    await scan(page, barcode);
    await page.getByText('阿克苏').waitFor();
    await press(page, /功能/);
    await page.getByRole('menuitem', { name: '复制' }).click();
    await fill(page, '商品名称', '冰糖心苹果礼盒');
    await save(page);
    await page.getByRole('button', { name: '继续操作' }).waitFor();
    const copy = backOffice.world.goods.at(-1)!;
    expect(copy).toMatchObject({ itemName: '冰糖心苹果礼盒', itemCostPrice: 8 });
    expect(copy.itemBarcode).not.toBe(barcode);
    expect(complaints).toEqual([]);
  }));
