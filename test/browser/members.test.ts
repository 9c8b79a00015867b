import type { Page } from 'playwright-core';
import { answer, openTile, press, scan } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

const title = (page: Page, text: string) => page.getByRole('heading', { name: text }).last().waitFor();

test('the pictures of a bad comment are looked at, and then the recording of its checkout', () =>
  withApp(async ({ page, complaints }) => {
    await signIn(page);
    await page.getByRole('tab', { name: '数据' }).click();
    await page.getByText('会员评价', { exact: true }).last().click();
    await title(page, '会员评价');
    await page.getByText('不新鲜').first().waitFor();
    await page.getByRole('button', { name: '晒图2' }).first().click();
    const viewer = page.getByRole('dialog', { name: '查看图片' });
    await viewer.getByText('2/2').waitFor();
    await page.keyboard.press('Escape');
    await viewer.waitFor({ state: 'detached' });

    await press(page, '查看更多');
    await page.waitForURL('**/comment-analysis/detail');
    await press(page, '视频回放');
    await title(page, '视频回放');
    const source = page.waitForRequest(/monitoring/);
    await press(page, '视频回放');
    expect(decodeURIComponent(`${(await source).url()} ${(await source).postData()}`)).toContain('1号收银台');
    await title(page, '视频详情');
    expect(complaints).toEqual([]);
  }));

test('a coupon is scanned and found, and is gone for the next user', () =>
  withApp(async ({ page, complaints }) => {
    await signIn(page);
    await openTile(page, '优惠券查询');
    await title(page, '优惠券查询');
    await scan(page, 'YHQ20260001');
    await page.getByText('满50减10').waitFor();
    await press(page, /^可用门店/);
    await answer(page, '全部门店(除大学城店)');
    await scan(page, 'YHQ20260002');
    await page.getByText('水果八折').waitFor();
    expect(await page.getByText('满50减10').count()).toBe(0);

    await press(page, '返回');
    await page.getByRole('tab', { name: '设置' }).click();
    await press(page, '退出登录');
    await answer(page, '登出将会清空所有数据');
    await page.getByPlaceholder('密码').fill('demo1234');
    await page.getByRole('button', { name: '登录' }).click();
    await openTile(page, '优惠券查询');
    await page.getByText('点击输入条码').waitFor();
    expect(await page.getByText('水果八折').count()).toBe(0);
    expect(complaints).toEqual([]);
  }));
