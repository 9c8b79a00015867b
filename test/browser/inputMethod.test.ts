import { openTile, press } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

test('a price that a Chinese input method composes digit by digit is taken once', () =>
  withApp(async ({ page }) => {
    await signIn(page);
    await openTile(page, '商品档案');
    await press(page, '新增');
    const price = page.getByRole('textbox', { name: '标准售价' });
    await price.click();
    const devtools = await page.context().newCDPSession(page);
    for (const text of ['１', '２', '．', '５']) {
      await devtools.send('Input.imeSetComposition', { text, selectionStart: 1, selectionEnd: 1 });
      await devtools.send('Input.insertText', { text });
    }
    expect(await price.inputValue()).toBe('12.5');
  }));
