import { openLine } from '#/documents/openLine';
import { openRequestLine, type RequestGoods } from '#/trade/requisition/requestLine';
import type { Requisition } from '#/trade/requisition/requisition';

/** Opens the editor on the line of a product, which may be a new one. Goods that were scanned are wanted: it holds some. */
export const openRequestGoods = (requisition: Requisition, goods: RequestGoods, isScanned = false): void =>
  openLine('vio/replenishment/detail', {
    item: openRequestLine(goods, requisition.get().details, isScanned),
    doc: requisition.key,
  });
