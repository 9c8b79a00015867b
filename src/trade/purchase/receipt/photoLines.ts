import { linesOfGoods } from '#/documents/matchingLine';
import { countedIn, packUnit } from '#/services/goods/units';
import { product, quotient, round, sum } from '#/services/numbers/round';
import { isSupermarket } from '#/services/session/productLine';
import { getPurchaseUse } from '#/trade/purchase/purchaseLines';
import type { OcrGoodsLine } from '#/trade/purchase/receipt/ocrTable';
import type { ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import { createReceiptLine, type ReceivedGoods } from '#/trade/purchase/receipt/receiptLines';

/** A row of a photographed delivery note. The user can leave rows out. */
export interface RecognisedRow extends Omit<OcrGoodsLine, 'checked'> {
  checked: boolean;
}

/** The columns of the note that the user can choose to copy. */
export type NoteColumn = 'itemBarcode' | 'itemName' | 'itemQty' | 'itemUnit' | 'itemPrice';

/** Returns the unit of the note if the goods have it, or else their purchase unit. */
function unitOf(goods: ReceivedGoods, unit: string | undefined, useAssistUnit: boolean) {
  const { itemUnit, itemAssistUnit, itemGradeNum, itemGradeUnit, itemGradeRate } = goods;
  if (!unit) return packUnit(goods, 'Purchase');
  if (useAssistUnit && unit === itemAssistUnit) return packUnit(goods, 'Assist');
  const isGraded = isSupermarket() && itemGradeNum && itemGradeRate;
  if (isGraded && unit === itemGradeUnit) return countedIn(goods, itemGradeUnit, itemGradeRate);
  return unit === itemUnit ? packUnit(goods) : packUnit(goods, 'Purchase');
}

/** Returns the unit, price and quantity of a row. Columns that the user doesn't copy get the current terms. */
function getOcrOriginUse(
  goods: ReceivedGoods,
  useAssistUnit: boolean,
  row: RecognisedRow,
  columns: readonly NoteColumn[],
) {
  const has = (column: NoteColumn) => columns.includes(column);
  const unit = unitOf(goods, has('itemUnit') ? row.itemUnit : undefined, useAssistUnit);
  const { itemUseRate } = unit;
  const agreed = getPurchaseUse({ ...goods, policyPrice: undefined }, useAssistUnit).itemPrice;
  const noted = has('itemPrice') && row.itemPrice ? round(quotient(row.itemPrice, itemUseRate), 4, 'halfUp') : agreed;
  const { policyPrice } = goods;
  const isPromoted = !!policyPrice && policyPrice < noted;
  const itemPrice = isPromoted ? policyPrice : noted;
  const itemUseQty = has('itemQty') ? row.itemQty : 0;
  return {
    ...unit,
    itemPrice,
    itemUsePrice: round(product(itemUseRate, itemPrice), 4, 'halfUp'),
    itemMemo: isPromoted ? `采购促销价：${policyPrice}元` : '',
    itemUseQty,
    itemQty: round(product(itemUseQty, itemUseRate), 3, 'halfUp'),
  };
}

/** Merges two lines of one product. Quantity and money are added, and the prices are recalculated. */
function addedUp(one: ReceiveOrderLine, other: ReceiveOrderLine): ReceiveOrderLine {
  const itemQty = sum([one.itemQty, other.itemQty]);
  if (!itemQty) return one;
  const money = sum([product(one.itemPrice, one.itemQty), product(other.itemPrice, other.itemQty)]);
  const itemPrice = quotient(money, itemQty);
  const itemUsePrice = product(itemPrice, one.itemUseRate);
  return {
    ...one,
    itemQty,
    itemUseQty: quotient(itemQty, one.itemUseRate),
    itemPrice,
    itemUsePrice,
    itemMoney: round(money, 2),
  };
}

/** Returns the lines of a note. Several rows of one product become one line. */
export function linesOfNote(
  matched: readonly { row: RecognisedRow; goods: ReceivedGoods }[],
  columns: readonly NoteColumn[],
  useAssistUnit: boolean,
): ReceiveOrderLine[] {
  const lines: ReceiveOrderLine[] = [];
  for (const { row, goods } of matched) {
    const line = createReceiptLine(goods, useAssistUnit, true, getOcrOriginUse(goods, useAssistUnit, row, columns));
    const [known] = linesOfGoods(lines, line);
    if (known) lines[lines.indexOf(known)] = addedUp(known, line);
    else lines.push(line);
  }
  return lines;
}

/**
 * Returns the goods of a row, by the columns that the user copies. The barcode comes first, as several goods may share
 * a name.
 */
export function recognisedGoods(
  row: RecognisedRow,
  found: readonly ReceivedGoods[],
  columns: readonly NoteColumn[],
): ReceivedGoods | undefined {
  const named = (column: 'itemBarcode' | 'itemName') =>
    columns.includes(column) && row[column] ? found.find((goods) => goods[column] === row[column]) : undefined;
  return named('itemBarcode') ?? named('itemName');
}

/**
 * Returns the rows of several photos. Goods of an earlier photo are left out, as it may show the same note; repeated
 * rows within one photo stay.
 */
export function rowsOfPhotos(photos: readonly (readonly RecognisedRow[])[]): RecognisedRow[] {
  const seen = new Set<string>();
  return photos.flatMap((rows) => {
    const fresh = rows.filter(({ itemBarcode }) => !itemBarcode || !seen.has(itemBarcode));
    for (const { itemBarcode } of rows) seen.add(itemBarcode);
    return fresh;
  });
}
