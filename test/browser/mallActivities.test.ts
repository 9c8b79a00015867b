import dayjs from 'dayjs';
import type { Page } from 'playwright-core';
import { activitiesIn } from '#backoffice/areas/mallActivities';
import { library } from '#backoffice/areas/mallRecords';
import { answer, loseReply, openTile, press } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

/** Turns the first wheels of the page to a day. */
async function turnTo(page: Page, day: dayjs.Dayjs): Promise<void> {
  for (const part of ['YYYY年', 'MM月', 'DD日'])
    await page
      .getByRole('option', { name: day.format(part) })
      .first()
      .click();
}

test('a flash sale for tomorrow with two goods, whose first reply is lost', () =>
  withApp(async ({ page, backOffice }) => {
    const goods = library(backOffice.world).slice(0, 2);
    const sales = activitiesIn(backOffice.world, 'flashsalepromotion');
    const tomorrow = dayjs().add(1, 'day');
    await signIn(page);
    await openTile(page, '整点秒杀');
    await press(page, '新建整点秒杀');
    await page.getByLabel('活动名称', { exact: true }).fill('明天八点');
    await press(page, /^活动时间/);
    await turnTo(page, tomorrow);
    await press(page, '确定');

    await page.getByRole('tab', { name: '活动商品' }).click();
    await press(page, '新增商品');
    for (const { name } of goods) await page.getByRole('checkbox', { name }).first().click();
    await press(page, '清单');
    for (const [place, price] of ['1.5', '2'].entries()) {
      await page.getByRole('button', { name: /设置$/ }).nth(place).click();
      await page.getByLabel('秒杀价').fill(price);
      await press(page, /^秒杀点/);
      await page.getByRole('checkbox', { name: '8点', exact: true }).click();
      await page.getByRole('textbox', { name: '8点', exact: true }).fill('8.5');
      await press(page, '保存');
      await press(page, '保存');
    }
    await page.getByText('秒杀价：￥2.00').waitFor();

    await loseReply(page, '*flashsalepromotion.save');
    await press(page, '保存');
    await answer(page, '请确认是否保存?');
    await answer(page, '网络连接异常');
    await press(page, '保存');
    await page.getByText('操作成功').waitFor();
    expect(sales).toHaveLength(4);
    const [made] = sales;
    expect(made!.start_time).toContain(tomorrow.format('YYYY-MM-DD'));
    expect(made!.products).toMatchObject([
      { price: 1.5, hours: [8], hour_discounts: [{ hour: 8, discount: 0.85 }] },
      { price: 2, hours: [8] },
    ]);
  }));

test('an activity is changed while it runs, and then stopped', () =>
  withApp(async ({ page, backOffice }) => {
    const [running] = activitiesIn(backOffice.world, 'limitdiscountpromotion');
    const { param, member_levels, name } = running!;
    await signIn(page);
    await openTile(page, '限时折扣');
    await press(page, new RegExp(name));
    await page.getByLabel('活动名称', { exact: true }).fill('最后一晚');
    await page.getByRole('tab', { name: '活动商品' }).click();
    await page.getByRole('button', { name: /设置$/ }).first().click();
    await page.getByLabel(/^活动库存/).fill('250');
    await press(page, '保存');
    await press(page, '保存');
    await answer(page, '请确认是否保存?');
    await press(page, '继续操作');
    await press(page, /最后一晚/);
    await press(page, '中止活动');
    await answer(page, '请确认是否中止活动?');
    await page.getByText('中止成功').waitFor();
    expect(running).toMatchObject({ name: '最后一晚', stopped: true, param, member_levels });
    expect(running!.products[0].max_amount).toBe(250);
  }));
