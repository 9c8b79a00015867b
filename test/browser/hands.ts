import type { Page } from 'playwright-core';

/** What browser tests do with their hands. */

export const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).last().click();

/** Answers a question of a dialog. */
export async function answer(page: Page, question: string, action = '确定'): Promise<void> {
  const dialog = page.getByRole('alertdialog').filter({ hasText: question });
  await dialog.getByRole('button', { name: action }).click();
  await dialog.waitFor({ state: 'detached' });
}

/** Opens a tile of the home page's second tab. */
export async function openTile(page: Page, name: string): Promise<void> {
  await page.getByRole('tab', { name: '应用' }).click();
  await page.getByText(name, { exact: true }).last().click();
}

/** A reader types what it reads, faster than any hand, and ends with Enter. It rests for a second after each code. */
export async function scan(page: Page, code: string): Promise<void> {
  await page.evaluate(
    (keys) => {
      const target = document.activeElement ?? document.body;
      for (const key of keys)
        target.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }));
    },
    [...code, 'Enter'],
  );
  await page.waitForTimeout(1050);
}
