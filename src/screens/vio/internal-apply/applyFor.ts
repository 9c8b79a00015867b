import { openLine } from '#/documents/openLine';
import type { GoodsRecord } from '#/services/goods/records';
import { sum } from '#/services/numbers/round';
import {
  type Application,
  removeApplicationLine,
  saveApplicationLine,
} from '#/trade/transfer/application/applicationDocument';
import { initOrderItem, newApplicationLine } from '#/trade/transfer/application/applicationLines';
import { changeApplied, type InnerOrderLine } from '#/trade/transfer/application/internalApply';

const lineOf = ({ get }: Application, { itemNum }: Pick<GoodsRecord, 'itemNum'>): InnerOrderLine | undefined =>
  get().order.innerOrderDetails.find((line) => line.itemNum === itemNum);

/** Asks for a quantity of a product; none takes it out of the application. */
export async function applyFor(application: Application, goods: GoodsRecord, quantity: number): Promise<void> {
  if (!lineOf(application, goods) && quantity > 0) {
    const line = await initOrderItem(goods, application.get().order);
    // A second press may have made the line meanwhile.
    if (!lineOf(application, goods)) saveApplicationLine(application, line);
  }
  const line = lineOf(application, goods);
  if (!line) return;
  if (quantity > 0) saveApplicationLine(application, changeApplied(line, { useQty: quantity }));
  else removeApplicationLine(application, line);
}

/** Applies for one more of a scanned product. */
export const applyForOne = (application: Application, goods: GoodsRecord): Promise<void> =>
  applyFor(application, goods, sum([lineOf(application, goods)?.innerOrderDetailUseQty, 1]));

/** Opens the editor on the line of a product. A new one is only stored once it is confirmed. */
export const openApplicationGoods = async (application: Application, item: GoodsRecord): Promise<void> =>
  openLine('vio/internal-apply/detail', {
    item,
    orderItem: lineOf(application, item) ?? (await newApplicationLine(item, application.get().order)),
    doc: application.key,
  });
