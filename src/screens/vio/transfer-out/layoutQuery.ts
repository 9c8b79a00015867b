import type { GoodsQuery } from '#/services/goods/goodsService';
import { showsExtension } from '#/services/goods/layoutQuery';
import { getSession } from '#/services/session/session';

/** What the goods rows need beside the usual: figures and extensions cost the back office time. */
export const layoutQuery = (): GoodsQuery => ({
  queryInventory: getSession().preferences.goodsLayout.transferOut.some(([field]) => field === 'itemInventoryQty'),
  queryItemHasMatrix: showsExtension('transferOut'),
});
