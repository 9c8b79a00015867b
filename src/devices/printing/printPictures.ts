import { $t } from '#/services/text/intl';

/** Whether this build can hand pages to the printers of the system. */
export const canPrintPictures: boolean = true;

const SHEET = 'print-sheet';

/** On paper the pictures take the place of the app, whose own page is as high as the window and would be cut off. */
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
 * Opens the system's print dialog with one picture below the other. Rejects when one can't be loaded, before anything is
 * printed. Nobody learns whether the user has printed them or left the dialog.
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
  // Phones draw the pages after `print` has returned, and again for each setting of the dialog.
  addEventListener('pointerdown', () => sheet.remove(), { once: true, capture: true });
  window.print();
}
