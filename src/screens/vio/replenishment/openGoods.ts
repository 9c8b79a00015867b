import { openLine } from '#/documents/openLine';
import { openItem, type RequestGoods } from '#/trade/requisition/requestLine';
import type { Requisition } from '#/trade/requisition/requisition';

/** Opens the editor on the line of a product, which may be a new one. */
export const openGoods = (requisition: Requisition, goods: RequestGoods): void =>
  openLine('vio/replenishment/detail', { item: openItem(goods, requisition.get().details), doc: requisition.key });
