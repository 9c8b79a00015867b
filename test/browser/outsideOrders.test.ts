import { platformGoods, platformStock } from '#backoffice/areas/outsideGoods';
import { type OutsideOrder, platformOrders } from '#backoffice/areas/outsideOrders';
import type { BackOffice } from '#backoffice/backOffice';
import { answer, loseReply, openTile, press, scan } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

/** This user works at 人民路店, which sells on two platforms. */
const SHOP = '13800000005';
const unexpected = (complaints: string[]) => complaints.filter((text) => !text.includes('ERR_CONNECTION_RESET'));

const toPack = ({ world }: BackOffice): OutsideOrder =>
  platformOrders(world).find(
    ({ status, branch_num, order_items }) => status === 13 && branch_num === 11 && order_items.length === 2,
  )!;

test('an order is picked with one exchange, goes on after the app has ended, and is packed once', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const order = toPack(backOffice);
    const [first, second] = order.order_items as [OutsideOrder['order_items'][0], OutsideOrder['order_items'][0]];
    const other = platformGoods(backOffice.world).find(
      ({ store_id, upc }) => store_id === order.store_id && ![first.upc, second.upc].includes(upc),
    )!;
    const open = async () => {
      await openTile(page, 'OMS订单');
      await page.getByRole('tab', { name: /^待打包/ }).click();
      await press(page, new RegExp(`#${order.seq}`));
    };
    await signIn(page, SHOP);
    await open();
    await page.getByText('已拣0/2').waitFor();
    await scan(page, first.upc!);
    await answer(page, '拣货商品');
    await page.getByText('已拣1/2').waitFor();

    await press(page, '换货');
    await press(page, new RegExp(`^${other.title}`));
    await page.getByPlaceholder('请输入换货数量').fill('2');
    await press(page, '确定');
    await page.getByText('已换货').waitFor();

    await page.goto(new URL(page.url()).origin);
    await open();
    await page.getByText('已拣1/2').waitFor();
    await scan(page, second.upc!);
    await answer(page, '未找到该商品');
    await scan(page, other.upc!);
    await answer(page, '拣货商品');
    await page.getByText('已拣2/2').waitFor();
    await loseReply(page, `oms/shop_order/${order.id}`, 'PATCH');
    await press(page, '打包');
    await page.getByText('待配送', { exact: true }).last().waitFor();
    expect(await page.getByRole('button', { name: '打包' }).count()).toBe(0);
    expect(order).toMatchObject({ packed: 1, order_items: [{ id: first.id }, { shop_goods_id: other.id }] });
    expect(unexpected(complaints)).toEqual([]);
  }));

test('goods that a store has sold out are gone from the platforms', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const [stock] = platformStock(backOffice.world);
    await signIn(page, SHOP);
    // A user with one store doesn't have to choose it.
    await openTile(page, 'OMS门店库存');
    await page.getByText(stock!.title).waitFor();
    await page.getByRole('checkbox', { name: '选择' }).first().click();
    await press(page, '沽清');
    await page.getByText('库存：0').waitFor();
    await press(page, '返回');
    await openTile(page, '平台商品');
    await page.getByText('美味外送 - 人民路店').click();
    await press(page, '确定');
    const row = page.getByRole('listitem').filter({ hasText: stock!.title });
    await row.getByText('库存：0').waitFor();
    expect(unexpected(complaints)).toEqual([]);
  }));

test('what buyers have received is what the orders behind it add up to', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const today = backOffice.world.time().slice(0, 10);
    for (const [place, order] of backOffice.world.mallOrders.slice(0, 24).entries()) {
      const created_at = `${today} 00:0${place % 10}:00`;
      Object.assign(order, { created_at, handed_over_at: created_at, pick_branch_id: place % 2 ? 911 : 912 });
    }
    await signIn(page, SHOP);
    await page.getByRole('tab', { name: '数据' }).click();
    await page.getByText('微信发货分析', { exact: true }).click();
    const card = page.getByRole('button', { name: /^已确认收货\s*[\d,]/ });
    await card.waitFor();
    const shown = Number((await card.textContent())!.match(/[\d,]+\.\d\d/)![0].replaceAll(',', ''));
    await press(page, '查看更多');
    await page.getByText('已显示全部').waitFor();
    const amounts = await page.getByText(/^¥/).allTextContents();
    const sum = amounts.reduce((total, text) => total + Number(text.slice(1).replaceAll(',', '')), 0);
    expect(amounts.length).toBeGreaterThan(1);
    expect(sum.toFixed(2)).toBe(shown.toFixed(2));
    const received = backOffice.world.mallOrders.filter(
      ({ created_at, pick_branch_id, display_state }) =>
        created_at.startsWith(today) && pick_branch_id === 911 && display_state === 'COMPLETE',
    );
    expect(amounts).toHaveLength(received.length);
    expect(unexpected(complaints)).toEqual([]);
  }));
