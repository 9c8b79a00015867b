import dayjs from 'dayjs';
import { arrivalsIn } from '#backoffice/areas/groupBuying';
import { activitiesIn } from '#backoffice/areas/mallActivities';
import { library } from '#backoffice/areas/mallRecords';
import { sumOf } from '#backoffice/seed/mallOrders';
import { answer, loseReply, openTile, press } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

const CHAIN = 'groupchainpromotion';

test('neighbours buy together: from the editor of a group chain to the shop that has their goods', () =>
  withApp(async ({ page, backOffice }) => {
    const { world } = backOffice;
    const goods = library(world).slice(0, 2);
    await signIn(page);
    await openTile(page, 'Brisko活动');
    await press(page, '新建Brisko');
    await page.getByPlaceholder('输入活动名称').fill('周四草莓');
    await press(page, /^提货时间/);
    await press(page, /^开始时间/);
    await press(page, '确定');
    await press(page, '保存');
    await press(page, /^满减优惠/);
    await press(page, '添加');
    await page.getByLabel('条件金额').fill('100');
    await page.getByLabel('优惠金额').fill('12');
    await press(page, '确定');

    await page.getByRole('tab', { name: '活动商品' }).click();
    await press(page, '新增商品');
    for (const { name } of goods) await page.getByRole('checkbox', { name }).first().click();
    await press(page, '清单');
    await press(page, /设置$/);
    await page.getByLabel('活动价格').fill('15.5');
    await page.getByLabel(/^活动库存/).fill('200');
    await press(page, '保存');
    await page.getByText('活动价：￥15.50').waitFor();
    await press(page, '审核');
    await answer(page, '请确认是否审核?');
    await press(page, '继续操作');

    const made = activitiesIn(world, CHAIN)[0]!;
    expect(made).toMatchObject({
      ...{ name: '周四草莓', state: 'AUDITED', pick_types: ['SELF_PICK', 'DELIVERY'], branch_ids: null },
      full_discount_params: [{ full_money: 100, discount_money: 12 }],
    });
    expect(made.products).toMatchObject([{ multiple: 1 }, { price: 15.5, max_amount: 200 }]);

    // The sale has ended, so the shop can confirm the arrival.
    made.start_time = dayjs().subtract(3, 'day').format('YYYY-MM-DD HH:mm:00');
    made.end_time = dayjs().subtract(1, 'hour').format('YYYY-MM-DD HH:mm:59');
    await press(page, '到货管理');
    await press(page, /周四草莓/);
    await loseReply(page, '*groupchaindistribution.distribute');
    await press(page, '确认');
    await answer(page, '是否确认?');
    await page.getByText('操作成功').waitFor();
    expect(arrivalsIn(world, CHAIN).map(({ promotion_id }) => promotion_id)).toEqual([made.id]);
  }));

test('the figures of a group chain are its own, not those of another', () =>
  withApp(async ({ page, backOffice }) => {
    const [running] = activitiesIn(backOffice.world, CHAIN);
    const orders = backOffice.world.mallOrders.filter(
      ({ type, created_at }) => type === 'GROUPCHAIN' && created_at >= running!.start_time,
    );
    const paid = sumOf(orders.map(({ buyer_pay_money }) => buyer_pay_money));
    expect(paid).toBeGreaterThan(0);
    await signIn(page);
    await openTile(page, 'Brisko活动');
    await page.getByText(running!.name).waitFor();
    await press(page, '数据');
    await page.getByText('实付总金额').waitFor();
    await page.getByText(`¥${paid.toFixed(2)}`, { exact: true }).waitFor();
    await page.getByText(running!.products[0].show_name).first().waitFor();
  }));
