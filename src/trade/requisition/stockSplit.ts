import { getItemsByField } from '#/services/goods/goodsService';
import type { GoodsRecord } from '#/services/goods/records';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';
import type { Cart } from '#/trade/requisition/cart';

/** A product with its stock at the centre. */
export type StockedGoods = GoodsRecord & { itemCenterInventoryQty?: number };

/** Returns whether the account set divides requisitions by the stock of the centre. */
export function splitsByStock(): boolean {
  const { setting } = getSession();
  return !setting.requestCenterInvenoryIgnore && hasFeature('stockSplit');
}

/** Reads the goods of a requisition with their stock at the centre. */
export const readCentreStock = (order: Cart): Promise<StockedGoods[]> =>
  getItemsByField(
    ' ',
    {
      branchNum: order.branchNum,
      centerBranchNum: order.outBranchNum,
      itemNumString: order.details.map(({ itemNum }) => itemNum).join(','),
      queryAll: true,
      queryCenterInventory: true,
    },
    'itemCenterInventoryQty',
  );
