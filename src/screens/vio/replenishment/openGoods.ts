import { openLine } from '#/documents/openLine';
import { openRequestLine, type RequestGoods } from '#/trade/requisition/requestLine';
import type { Requisition } from '#/trade/requisition/requisition';

/** Opens the editor on the line of a product, which may be a new one. For scanned goods the quantity isn't 0. */
export const openRequestGoods = (requisition: Requisition, goods: RequestGoods, isScanned = false): void =>
  openLine('vio/replenishment/detail', {
    item: openRequestLine(goods, requisition.get().details, isScanned),
    doc: requisition.key,
  });
