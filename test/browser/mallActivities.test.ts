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
    await press(page, '继续操作');
    await press(page, /明天八点/);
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

test('a full discount in three steps, the last of which gives a coupon', () =>
  withApp(async ({ page, backOffice }) => {
    const reward = async (step: number, name: string) => {
      await page
        .getByRole('button', { name: /^优惠内容/ })
        .nth(step)
        .click();
      await page.getByRole('checkbox', { name }).click();
      await press(page, '确定');
    };
    const threshold = (step: number) => page.getByLabel('满多少元').nth(step);
    await signIn(page);
    await openTile(page, '满减送');
    await press(page, '新建满减送');
    await page.getByLabel('活动名称', { exact: true }).fill('三档满减');
    await press(page, /^优惠设置/);
    await threshold(0).fill('100');
    await reward(0, '订单金额优惠');
    await page.getByLabel('立减').fill('5');
    await press(page, '新增阶梯优惠');
    await threshold(1).fill('200');
    await reward(1, '送积分');
    await press(page, '新增阶梯优惠');
    // While it is typed, the number passes thresholds of earlier steps.
    await threshold(2).fill('');
    await threshold(2).pressSequentially('300');
    await reward(2, '送优惠券');

    await press(page, /^送优惠券/);
    await press(page, '新增优惠券');
    await press(page, /^优惠券/);
    await page.getByRole('radio', { name: '满100减12' }).click();
    await press(page, '确定');
    await press(page, /^有效期类型/);
    await page.getByRole('option', { name: '指定周期' }).click();
    await press(page, '确定');
    await page.getByLabel('有效天数').fill('7');
    await press(page, '确定');
    await page.getByLabel('有效天数').waitFor({ state: 'detached' });
    await press(page, '保存');
    await page.getByText('满100元立减5元；满200元送1积分；满300元送优惠券').waitFor();
    await press(page, '保存');
    await answer(page, '请确认是否保存?');
    await page.getByText('操作成功').waitFor();

    const [made] = activitiesIn(backOffice.world, 'fulldiscountpromotion');
    expect(made).toMatchObject({ name: '三档满减', calculate_rule: 'MONEY', use_rule: 'FLOOR', branch_ids: null });
    expect(made!.detail_params.map(({ full_money }: { full_money: number }) => full_money)).toEqual([100, 200, 300]);
    expect(made!.detail_params[2].discount_contents[0].coupon_settings).toMatchObject([
      { name: '满100减12', amount: 1, time_type: 'period', start_days: 0, days: 7 },
    ]);
  }));
