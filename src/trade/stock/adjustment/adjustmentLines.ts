import { piecesFollow } from '#/services/documents/assistQuantity';
import { type Changed, changeLine } from '#/services/documents/changeLine';
import { adjustmentKey } from '#/services/documents/lineKey';
import type { LineSubject } from '#/services/documents/lineOptions';
import { isLotItem } from '#/services/goods/isLotItem';
import type { GoodsRecord, LotRecord, OrderLine } from '#/services/goods/records';
import { product, quotient, sum } from '#/services/numbers/round';
import type { Setting } from '#/services/session/setting';
import { createAdjustmentLine } from '#/trade/stock/adjustment/inventoryAdjustService';

type Weighed = Pick<OrderLine, 'itemAssistQty' | 'itemQty'>;

/** Pieces that were counted beside a weight follow it. */
const withPieces =
  ({ itemAssistQty, itemQty }: Weighed) =>
  (line: OrderLine): OrderLine =>
    itemAssistQty ? { ...line, itemAssistQty: piecesFollow(itemAssistQty, itemQty, line.itemQty) } : line;

/** Returns how a line of an adjustment at this branch is edited. */
export const adjustedAt = (branchNum: number, line: Weighed & Pick<OrderLine, 'itemCostMode'>): LineSubject => ({
  kind: 'adjustment',
  isLotLine: isLotItem({ itemCostMode: line.itemCostMode, branchNum }),
  follow: withPieces(line),
});

/** Returns the line with all goods of another one in the same unit, and with the pieces and the money of both. */
export function together(branchNum: number, line: OrderLine, other: OrderLine): Changed<OrderLine> {
  const both = [line, other];
  const itemQty = sum(both.map((each) => each.itemQty));
  const money = sum(both.map((each) => product(each.itemPrice || 0, each.itemQty)));
  const price = itemQty && line.itemPrice !== other.itemPrice ? quotient(money, itemQty) : undefined;
  const itemAssistQty = sum(both.map((each) => each.itemAssistQty));
  return changeLine(
    line,
    // The lines may have rates of their own, so both quantities count.
    { more: other.itemUseQty, qty: itemQty, price },
    adjustedAt(branchNum, { ...line, itemQty, itemAssistQty }),
  );
}

/** Returns the line in another lot, with the rate and cost of the lot where the account set keeps rates by lot. */
export function adjustedInLot(line: OrderLine, lot: LotRecord, setting: Setting): OrderLine {
  const isAssisted = !!line.itemAssistUnit && line.itemUseUnit === line.itemAssistUnit;
  const named = { ...line, itemLotNumber: lot.lotNumber };
  if (!lot.lotRate || isAssisted || !setting.enableInventoryLnDetailRate) return named;
  // The rate of a lot only applies to the lot's own unit.
  const unit = { label: line.itemUseUnit, value: lot.lotUseUnit === line.itemUseUnit ? lot.lotRate : line.itemUseRate };
  return changeLine(named, { unit, price: lot.lotCostPrice }, { kind: 'adjustment', follow: withPieces(line) }, setting)
    .line;
}

/** Returns a new line for the goods, in the given lot. */
export function newAdjustmentLine(goods: GoodsRecord, lot: LotRecord | undefined, setting: Setting): OrderLine {
  const line = { ...createAdjustmentLine(goods, setting.enableAssistUnit), posImageDTOS: goods.posImageDTOS };
  return lot ? adjustedInLot(line, lot, setting) : line;
}

/** Returns the line that a new one would replace, as both have the same key. */
export const storedAdjustmentLine = (lines: readonly OrderLine[], line: OrderLine): OrderLine | undefined =>
  lines.find((each) => adjustmentKey(each) === adjustmentKey(line));
