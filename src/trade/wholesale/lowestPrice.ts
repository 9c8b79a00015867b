import { confirm } from '#/components/overlay/ask';
import { product } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { getMinPrice } from '#/trade/wholesale/wholesaleGoodsService';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';

/** The client, and the branch and storehouse that deliver the goods. */
export type Buyer = Pick<WholesaleOrder, 'clientFid' | 'branchNum' | 'storehouseNum'>;

/**
 * Returns whether a typed price is allowed. If it is below the lowest price of the goods, the lowest price per base
 * unit is offered, and `apply` receives it.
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
