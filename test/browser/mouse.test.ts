import type { Locator } from 'playwright-core';
import { openTile } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

/** Pulls an element to the left with the mouse, once its screen stands still, and returns how far it has moved. */
async function pull(element: Locator): Promise<number> {
  await element.waitFor();
  await element.page().waitForTimeout(1000);
  const { mouse } = element.page();
  const { x, y } = (await element.boundingBox())!;
  await mouse.move(x + 5, y + 5);
  await mouse.down();
  await mouse.move(x - 250, y + 5, { steps: 10 });
  await mouse.up();
  await element.page().waitForTimeout(800);
  return x - (await element.boundingBox())!.x;
}

test('a mouse pulls pages and rows aside, as a finger does', () =>
  withApp(
    async ({ page }) => {
      await signIn(page);
      expect(await pull(page.getByText('库存盘点').first())).toBeGreaterThan(300);
      await openTile(page, '商品档案');
      expect(await pull(page.getByText('红富士苹果70#').first())).toBeGreaterThan(100);
    },
    { viewport: { width: 1440, height: 900 } },
  ));
