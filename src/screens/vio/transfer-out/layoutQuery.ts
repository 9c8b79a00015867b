import type { GoodsQuery } from '#/services/commonService/goods';
import { GoodsFieldsConfig } from '#/services/goods/goodsFields';
import { getSession } from '#/services/session/session';

/** What the goods rows need beside the usual: figures and extensions cost the back office time. */
export function layoutQuery(): GoodsQuery {
  const { preferences, setting } = getSession();
  const shown = new Set(preferences.goodsLayout.transferOut.map(([field]) => field));
  const named = GoodsFieldsConfig.purchaseOrder.ext.filter(
    (field) => (setting as unknown as Record<string, unknown>)[field],
  );
  return {
    queryInventory: shown.has('itemInventoryQty'),
    queryItemHasMatrix: named.some((field) => shown.has(field)),
  };
}
