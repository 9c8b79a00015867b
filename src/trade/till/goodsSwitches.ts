import { useAppInfo } from '#/components/hooks/useAppInfo';
import type { GoodsQuery } from '#/services/goods/goodsService';
import type { Preferences } from '#/services/session/preferences';

/** The preferences that leave out goods in a list. */
export interface GoodsSwitches {
  ingredients: 'filterComponentGoods' | 'priceTagFilterComponentGoods';
  ceased: 'filterSaleCrease' | 'priceTagFilterSaleCrease';
}

/** Returns the parameters for the user's switches. Custom combinations (11) are always left out. */
export const switchedGoodsQuery = ({ ingredients, ceased }: GoodsSwitches, preferences: Preferences): GoodsQuery => ({
  filterItemTypeQuery: preferences[ingredients] ? '9,11' : '11',
  filterType: preferences[ceased] ? '销售' : undefined,
});
export const useShownGoods = (switches: GoodsSwitches): GoodsQuery =>
  useAppInfo(({ preferences }) => switchedGoodsQuery(switches, preferences));
