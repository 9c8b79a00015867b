import { type Changed, changeLine } from '#/services/documents/changeLine';
import { cutToStock } from '#/services/documents/cutToStock';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { LineChange } from '#/services/documents/lineRules';
import { roundUsePrice } from '#/services/goods/priceRounding';
import type { GoodsRecord, LotRecord } from '#/services/goods/records';
import { exactUseQty, rateOf } from '#/services/goods/units';
import { product, quotient } from '#/services/numbers/round';
import { perUnit } from '#/services/numbers/unitPriceText';
import type { Setting } from '#/services/session/setting';
import type { TransferOutLine } from '#/trade/transfer/out/transferOut';
import type { CheckedItem } from '#/trade/transfer/out/transferOutService';

/** The lot holds the price of its baskets. */
const withBaskets = (line: TransferOutLine, { lot }: LineChange): TransferOutLine =>
  lot ? { ...line, packPrice: lot.packPrice ?? 0 } : line;

/** Returns the settings by which `changeLine` changes lines of transfers. */
export const sentAs = (
  subject: Omit<LineSubject<TransferOutLine>, 'kind' | 'follow'> = {},
): LineSubject<TransferOutLine> => ({ ...subject, kind: 'transfer', follow: withBaskets });

export const changeSent = (
  line: TransferOutLine,
  change: LineChange,
  subject?: Parameters<typeof sentAs>[0],
): Changed<TransferOutLine> => changeLine(line, change, sentAs(subject));

/** Recalculates the deposit for baskets, one for each use unit. `before` is the line as it was stored. */
export function withDeposit(line: TransferOutLine, before?: TransferOutLine): TransferOutLine {
  const { packPrice, otherFee } = line;
  const [quantity, last] = [exactUseQty(line), before && exactUseQty(before)];
  if (packPrice !== undefined) return { ...line, otherFee: product(packPrice, quantity) };
  if (!otherFee || !last || last === quantity) return line;
  return { ...line, otherFee: Math.abs(quotient(product(otherFee, quantity), last)) };
}

/** Adds the content of the lot to a new line, such as "12个/箱". */
export const describedByLot = (line: TransferOutLine, lot: LotRecord): TransferOutLine => ({
  ...line,
  itemTare: lot.lotTare ?? line.itemTare,
  itemSpec: perUnit(`${line.itemUseRate}${line.itemUnit ?? ''}`, line.itemUseUnit),
});

/** Returns the line with the current price, in the use unit of the line. */
export function priced(line: TransferOutLine, goods: GoodsRecord, setting: Setting): TransferOutLine {
  const itemUsePrice = roundUsePrice(product(goods.itemBranchTransferPrice ?? 0, rateOf(line)), setting);
  const { line: changed } = changeLine(line, { usePrice: itemUsePrice }, sentAs(), setting);
  return { ...changed, awaitsPrice: false, posImageDTOS: goods.posImageDTOS };
}

/** Returns whether the line has a price. Lines scanned without one wait for it unless the user types a price. */
export const isPriced = ({ itemUsePrice, awaitsPrice }: TransferOutLine): boolean =>
  Number.isFinite(itemUsePrice) && (!awaitsPrice || itemUsePrice > 0);

/** Cuts the quantities of each product to the available stock. */
export function cutTransferToStock(
  lines: readonly TransferOutLine[],
  items: readonly CheckedItem[],
): TransferOutLine[] {
  const stock = new Map(items.map(({ itemNum, itemCenterQty = 0 }) => [itemNum, itemCenterQty]));
  return cutToStock(lines, {
    available: ({ itemNum }) => stock.get(itemNum),
    lower: (line, useQty) => (useQty > 0 ? withDeposit(changeSent(line, { useQty }).line, line) : undefined),
  });
}
