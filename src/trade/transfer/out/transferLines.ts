import { type Changed, changeLine } from '#/services/documents/changeLine';
import { cutToStock } from '#/services/documents/cutToStock';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { LineChange } from '#/services/documents/lineRules';
import { roundUsePrice } from '#/services/goods/priceRounding';
import type { GoodsRecord, LotRecord } from '#/services/goods/records';
import { exactUseQty, rateOf } from '#/services/goods/units';
import { product, quotient } from '#/services/numbers/round';
import type { Setting } from '#/services/session/setting';
import type { TransferOutLine } from '#/trade/transfer/out/transferOut';
import type { CheckedItem } from '#/trade/transfer/out/transferOutService';

/** A lot says what the baskets cost that it comes in. */
const withBaskets = (line: TransferOutLine, { lot }: LineChange): TransferOutLine =>
  lot ? { ...line, packPrice: lot.packPrice ?? 0 } : line;

/** How the lines of transfers are changed. */
export const sentAs = (
  subject: Omit<LineSubject<TransferOutLine>, 'kind' | 'follow'> = {},
): LineSubject<TransferOutLine> => ({ ...subject, kind: 'transfer', follow: withBaskets });

export const changeSent = (
  line: TransferOutLine,
  change: LineChange,
  subject?: Parameters<typeof sentAs>[0],
): Changed<TransferOutLine> => changeLine(line, change, sentAs(subject));

/** The deposit for baskets follows the quantity, as each use unit comes in one. `before` is the line as it was stored. */
export function withDeposit(line: TransferOutLine, before?: TransferOutLine): TransferOutLine {
  const { packPrice, otherFee } = line;
  const [quantity, last] = [exactUseQty(line), before && exactUseQty(before)];
  if (packPrice !== undefined) return { ...line, otherFee: product(packPrice, quantity) };
  if (!otherFee || !last || last === quantity) return line;
  return { ...line, otherFee: Math.abs(quotient(product(otherFee, quantity), last)) };
}

/** A new line shows what its lot holds: "12个/箱". */
export const describedByLot = (line: TransferOutLine, lot: LotRecord): TransferOutLine => ({
  ...line,
  itemTare: lot.lotTare ?? line.itemTare,
  itemSpec: `${line.itemUseRate}${line.itemUnit}/${line.itemUseUnit}`,
});

/** The line at today's price, in the unit that it is counted in. */
export function priced(line: TransferOutLine, goods: GoodsRecord, setting: Setting): TransferOutLine {
  const itemUsePrice = roundUsePrice(product(goods.itemBranchTransferPrice ?? 0, rateOf(line)), setting);
  const { line: changed } = changeLine(line, { usePrice: itemUsePrice }, sentAs(), setting);
  return { ...changed, awaitsPrice: false, posImageDTOS: goods.posImageDTOS };
}

/** Lines that were scanned without a price wait for one, unless the user has typed one. */
export const isPriced = ({ itemUsePrice, awaitsPrice }: TransferOutLine): boolean =>
  Number.isFinite(itemUsePrice) && (!awaitsPrice || itemUsePrice > 0);

/** No more of each product than the back office says that there is. */
export function cutTransferToStock(
  lines: readonly TransferOutLine[],
  items: readonly CheckedItem[],
): TransferOutLine[] {
  const stock = new Map(items.map(({ itemNum, itemCenterQty }) => [itemNum, itemCenterQty]));
  return cutToStock(lines, {
    available: ({ itemNum }) => stock.get(itemNum),
    lower: (line, useQty) => (useQty > 0 ? withDeposit(changeSent(line, { useQty }).line, line) : undefined),
  });
}
