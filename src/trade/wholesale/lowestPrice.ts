import { confirm } from '#/components/overlay/ask';
import { product } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { getMinPrice } from '#/trade/wholesale/wholesaleGoodsService';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';

/** Who buys, and where the goods leave from. */
export type Buyer = Pick<WholesaleOrder, 'clientFid' | 'branchNum' | 'storehouseNum'>;

/**
 * Whether a typed price may stand. One below the lowest price of the goods may not: that one is offered, per base unit,
 * and `apply` takes it.
 */
export async function isPriceAllowed(
  { itemNum, itemPrice, itemUseRate }: WholesaleLine,
  { clientFid, branchNum, storehouseNum }: Buyer,
  apply: (itemPrice: number) => void,
): Promise<boolean> {
  const [floor] = await getMinPrice({ itemNum, clientFid, branchNum, storehouseNum });
  if (!floor?.minPrice || itemPrice >= floor.minPrice) return true;
  const price = product(floor.minPrice, itemUseRate);
  const question = $t({ defaultMessage: '此商品的的最近可修改价格为{price}，是否应用' }, { price });
  if (await confirm(question)) apply(floor.minPrice);
  return false;
}
