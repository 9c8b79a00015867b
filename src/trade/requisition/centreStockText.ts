import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

export const stockWord = (stock = 0): string =>
  stock > 0 ? $t({ defaultMessage: '有货' }) : $t({ defaultMessage: '无货' });

/** Returns the stock of the centre as the account set shows it to shops: as a quantity, as a word or not at all. */
export function centreStockText(stock: number | undefined, write: (stock: number) => string): string | undefined {
  const { requestCenterInvenoryIgnore, showCenterInventoryName } = getSession().setting;
  if (requestCenterInvenoryIgnore) return undefined;
  return showCenterInventoryName ? stockWord(stock) : write(stock ?? 0);
}
