import { openLine } from '#/documents/openLine';
import type { GoodsRecord } from '#/services/goods/records';
import { sum } from '#/services/numbers/round';
import {
  type Application,
  removeApplicationLine,
  saveApplicationLine,
} from '#/trade/transfer/application/applicationDocument';
import { initOrderItem } from '#/trade/transfer/application/applicationLines';
import { changeApplied, type InnerOrderLine } from '#/trade/transfer/application/internalApply';

const lineOf = ({ get }: Application, { itemNum }: Pick<GoodsRecord, 'itemNum'>): InnerOrderLine | undefined =>
  get().order.innerOrderDetails.find((line) => line.itemNum === itemNum);

/** Sets the quantity of a product in the application; 0 removes it. */
export async function applyFor(application: Application, goods: GoodsRecord, quantity: number): Promise<void> {
  if (!lineOf(application, goods) && quantity > 0) {
    const line = await initOrderItem(goods, application.get().order);
    // A second press may have added the line already.
    if (!lineOf(application, goods)) saveApplicationLine(application, line);
  }
  const line = lineOf(application, goods);
  if (!line) return;
  if (quantity > 0) saveApplicationLine(application, changeApplied(line, { useQty: quantity }));
  else removeApplicationLine(application, line);
}

/** Adds one of a scanned product to the application. */
export const applyForOne = (application: Application, goods: GoodsRecord): Promise<void> =>
  applyFor(application, goods, sum([lineOf(application, goods)?.innerOrderDetailUseQty, 1]));

/** Opens the editor on the line of a product. A new line is only stored when it is confirmed. */
export const openApplicationGoods = async (application: Application, item: GoodsRecord): Promise<void> =>
  openLine('vio/internal-apply/detail', {
    item,
    orderItem: lineOf(application, item) ?? (await initOrderItem(item, application.get().order)),
    doc: application.key,
  });
