import { useLotItem as takeLot } from '#/services/documents/lineRules';
import { roundUsePrice } from '#/services/goods/priceRounding';
import type { GoodsRecord, LotRecord } from '#/services/goods/records';
import { rateOf } from '#/services/goods/units';
import { product, quotient, round } from '#/services/numbers/round';
import type { Setting } from '#/services/session/setting';
import type { TransferOutLine } from '#/trade/transfer/out/transferOut';
import type { CheckedItem } from '#/trade/transfer/out/transferOutService';

/** Another quantity in the use unit. The deposit for baskets follows, as each use unit comes in one. */
export function withUseQty(line: TransferOutLine, itemUseQty: number, isLotItem: boolean): TransferOutLine {
  const { itemUseQty: before, otherFee = 0, itemUseRate } = line;
  const counted = { ...line, itemUseQty, itemQty: round(product(itemUseRate, itemUseQty), 4) };
  if (!isLotItem || !(before > 0)) return counted;
  return { ...counted, otherFee: product(Math.abs(quotient(otherFee, before)), itemUseQty) };
}

/** The line with a chosen lot, and all that a lot with stock brings along. */
export function withLot(line: TransferOutLine, lot: LotRecord): TransferOutLine {
  const taken = takeLot(line, lot);
  return { ...taken, otherFee: product(lot.packPrice ?? 0, taken.itemUseQty) };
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
  const itemPrice = quotient(itemUsePrice, rateOf(line));
  return { ...line, itemUsePrice, itemPrice, awaitsPrice: false, posImageDTOS: goods.posImageDTOS };
}

/** Lines that were scanned without a price wait for one, unless the user has typed one. */
export const isPriced = ({ itemUsePrice, awaitsPrice }: TransferOutLine): boolean =>
  Number.isFinite(itemUsePrice) && (!awaitsPrice || itemUsePrice > 0);

/** No more of each product than there is. Several lines of one product share it, the first ones first. */
export function cutTransferToStock(
  lines: readonly TransferOutLine[],
  items: readonly CheckedItem[],
): TransferOutLine[] {
  const left = new Map(items.map(({ itemNum, itemCenterQty }) => [itemNum, Math.max(itemCenterQty, 0)]));
  return lines.flatMap((line) => {
    const available = left.get(line.itemNum);
    if (available === undefined) return line;
    const itemQty = Math.min(line.itemQty, available);
    left.set(line.itemNum, round(available - itemQty, 6));
    return itemQty > 0 ? { ...line, itemQty, itemUseQty: quotient(itemQty, rateOf(line)) } : [];
  });
}
