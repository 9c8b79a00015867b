import { answer, openTile, press } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

test('beef is braised from three materials, one of them from a lot and one beside its bill, and taken in', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    await signIn(page);
    await openTile(page, '生产加工单');
    await press(page, '新增');
    await press(page, '新增加工商品');
    await page.getByText('卤牛肉小份').click();
    await press(page, '确定');
    await press(page, /^卤牛肉小份/);
    await page.getByLabel('加工量').fill('8');
    // The materials are chosen on a separate screen, which must not be covered.
    await press(page, '添加商品');
    await page.getByText('嘎啦苹果80#').click();
    await press(page, '确定');
    await press(page, /^嘎啦苹果80#/);
    await page.getByLabel('单位用量').fill('1');
    await press(page, '确定');
    await press(page, /^牛腩/);
    await press(page, /^批次号/);
    await press(page, '确定');
    await press(page, '确定');
    await press(page, '保存并审核');
    await press(page, '提交');
    const made = page.getByText(/^SC2\d+$/);
    await made.waitFor();
    const number = await made.innerText();

    await press(page, '返回');
    await openTile(page, '生产入库单');
    await page.getByRole('button', { name: /^SR/ }).first().click();
    await page.getByText(`加工单：${number}`).waitFor();
    await press(page, /^入库时间/);
    await press(page, '确定');
    await press(page, '审核');
    await answer(page, '请确认是否审核单据');
    // The notice about the order itself may still be there.
    await page.getByText(/^生产入库单SR\d+ 已审核/).waitFor();
    const [receipt] = backOffice.world.documents('productionReceipt').find({ limit: 1 });
    expect(receipt).toMatchObject({ orderState: 2 });
    expect(complaints).toEqual([]);
  }));
