import { useAppInfo } from '#/components/hooks/useAppInfo';
import type { GoodsQuery } from '#/services/goods/goodsService';
import type { Preferences } from '#/services/session/preferences';

/** The preferences that leave goods out of a list. */
export interface GoodsSwitches {
  ingredients: 'filterComponentGoods' | 'priceTagFilterComponentGoods';
  ceased: 'filterSaleCrease' | 'priceTagFilterSaleCrease';
}

/** What goods are asked by, as the user has set the switches. Custom combinations (11) are never found. */
export const switchedGoodsQuery = ({ ingredients, ceased }: GoodsSwitches, preferences: Preferences): GoodsQuery => ({
  filterItemTypeQuery: preferences[ingredients] ? '9,11' : '11',
  filterType: preferences[ceased] ? '销售' : undefined,
});
export const useShownGoods = (switches: GoodsSwitches): GoodsQuery =>
  useAppInfo(({ preferences }) => switchedGoodsQuery(switches, preferences));
