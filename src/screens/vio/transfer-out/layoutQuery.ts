import { readLayout } from '#/services/goods/goodsLayouts';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { showsExtension } from '#/services/goods/layoutQuery';
import { getSession } from '#/services/session/session';

/** What the goods rows need beside the usual: figures and extensions cost the back office time. */
export const layoutQuery = (): GoodsQuery => ({
  queryInventory: readLayout(getSession().preferences.goodsLayout.transferOut).has('itemInventoryQty'),
  queryItemHasMatrix: showsExtension('transferOut'),
});
