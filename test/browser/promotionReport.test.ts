import type { Fields } from '#backoffice/documents';
import { press } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

test('a promotion leads from its list to what it has brought, and to what one product has done', () =>
  withApp(async ({ page, complaints, backOffice }) => {
    const { world } = backOffice;
    const isRunning = ({ orderStateName, policyPromotionDateTo }: Fields) =>
      orderStateName === 'AUDITED' && policyPromotionDateTo >= world.time().slice(0, 10);
    const { orderFid, details } = world
      .documents('promoteActivity')
      .all()
      .findLast((each) => each.type === 'SINGLE_PRICE' && each.branchNum === 99 && isRunning(each))!;
    const title = (text: string | RegExp) => page.getByRole('heading', { name: text }).last().waitFor();
    await signIn(page);
    await page.getByRole('tab', { name: '数据' }).click();
    await page.getByText('促销分析', { exact: true }).last().click();
    await title('促销活动列表');
    await page.getByPlaceholder('输入促销单号查询').fill(orderFid);
    await press(page, orderFid);
    await title(orderFid);
    await press(page, '促销分析');
    await title('促销分析');
    const effect = page.getByText('会员卡数').last();
    await effect.waitFor();

    // Each period has a line, and their labels don't overlap.
    const labels = page.locator('svg text').filter({ hasText: /^促销(前|期)$/ });
    await labels.nth(1).waitFor();
    const [before, during] = [await labels.nth(0).boundingBox(), await labels.nth(1).boundingBox()];
    expect(before!.x + before!.width).toBeLessThanOrEqual(during!.x);

    await press(page, /^单品分析/);
    await title('选择单品');
    const { itemName } = details[0].posVariant;
    await page.getByPlaceholder('搜索').last().fill(itemName);
    await page.getByText(itemName, { exact: true }).last().click();
    await title('促销分析');
    await page.getByText('库存量').last().waitFor();
    await press(page, '返回');
    await press(page, '返回');
    await title('促销活动列表');
    expect(complaints).toEqual([]);
  }));
