import { getItemsByField } from '#/services/goods/goodsService';
import type { GoodsRecord } from '#/services/goods/records';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';
import type { Cart } from '#/trade/requisition/cart';

/** A product with what the centre has of it. */
export type StockedGoods = GoodsRecord & { itemCenterInventoryQty?: number };

/** Whether the account set looks at its requisitions by what the centre has. */
export function splitsByStock(): boolean {
  const { setting } = getSession();
  return !setting.requestCenterInvenoryIgnore && hasFeature('stockSplit');
}

/** The goods of a requisition, with what the centre has of each. */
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
