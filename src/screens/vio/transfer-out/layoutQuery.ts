import { readLayout } from '#/services/goods/goodsLayouts';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { showsExtension } from '#/services/goods/layoutQuery';
import { getSession } from '#/services/session/session';

/**
 * Returns the query for further fields of the goods rows. Hidden figures and extensions aren't requested, as they take
 * the back office time.
 */
export const layoutQuery = (): GoodsQuery => ({
  queryInventory: readLayout(getSession().preferences.goodsLayout.transferOut).has('itemInventoryQty'),
  queryItemHasMatrix: showsExtension('transferOut'),
});
