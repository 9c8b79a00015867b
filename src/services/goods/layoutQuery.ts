import { GoodsFieldsConfig, type GoodsListKey } from '#/services/goods/goodsFields';
import { readLayout } from '#/services/goods/goodsLayouts';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { getSession } from '#/services/session/session';

const layoutOf = (list: GoodsListKey) => readLayout(getSession().preferences.goodsLayout[list]);

/** Whether a list shows an extension that the account set has named. */
export function showsExtension(list: GoodsListKey): boolean {
  const { setting } = getSession();
  const shown = layoutOf(list);
  return GoodsFieldsConfig[list].ext.some(
    (field) => shown.has(field) && !!(setting as unknown as Record<string, unknown>)[field],
  );
}

/**
 * Returns the query for the figures that a list shows. Hidden figures aren't requested, as they take the back office
 * time.
 */
export function figuresQuery(list: GoodsListKey): GoodsQuery {
  const shown = layoutOf(list);
  const { inputs = [] } = GoodsFieldsConfig[list];
  return {
    ...(inputs.some((field) => shown.has(field)) && {
      querySaleDay: inputs.map((field) => shown.get(field) ?? 0).join(','),
    }),
    ...(showsExtension(list) && { queryItemHasMatrix: true }),
    ...(shown.has('afloatQty') && { queryAfloatQty: true }),
    ...(shown.has('itemInventoryQty') && { queryInventory: true }),
    ...(shown.has('itemCenterInventoryQty') && {
      queryCenterInventory: true,
      centerBranchNum: getSession().user.centerBranchNum,
    }),
  };
}
