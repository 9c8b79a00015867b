import { $t } from '#/services/text/intl';

/** Whether this build can open the system's print dialog. */
export const canPrintPictures: boolean = true;

const SHEET = 'print-sheet';

/** The print shows the pictures instead of the app, whose page is as high as the window and would be cut off. */
const STYLE = `
#${SHEET} { display: none }
@media print {
  @page { margin: 0 }
  html, body { height: auto !important; overflow: visible !important; background: none !important }
  body > * { display: none !important }
  body > #${SHEET} { display: block !important }
  #${SHEET} img { display: block; width: 100%; break-inside: avoid }
}`;

async function load(address: string): Promise<HTMLImageElement> {
  const picture = new Image();
  picture.src = address;
  await picture.decode().catch(() => {
    throw new Error($t({ defaultMessage: '价签图片加载失败，请重试' }));
  });
  return picture;
}

/**
 * Opens the system's print dialog with all pictures, one below the other. Rejects before that if one can't be loaded.
 * It doesn't return whether they were printed.
 */
export async function printPictures(addresses: readonly string[]): Promise<void> {
  const pictures = await Promise.all(addresses.map(load));
  const style = document.createElement('style');
  style.textContent = STYLE;
  const sheet = document.createElement('div');
  sheet.id = SHEET;
  sheet.append(style, ...pictures);
  document.getElementById(SHEET)?.remove();
  document.body.append(sheet);
  // Phones draw the pages after `print` has returned, and again after each change in the dialog, so the pictures stay
  // until the next touch.
  addEventListener('pointerdown', () => sheet.remove(), { once: true, capture: true });
  window.print();
}
