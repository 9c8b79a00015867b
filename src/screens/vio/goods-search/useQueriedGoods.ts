import { type Load, useLoad } from '#/components/hooks/useLoad';
import { dispatch, useStateOf } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { goodsSearchSlice } from '#/trade/goods/search/goodsDrafts';
import { getItem, type QueriedGoods } from '#/trade/goods/search/goodsQueryService';

/** Returns the opened product at once from its row, then reads it again and updates the row. */
export function useQueriedGoods(itemNum: number): Load<QueriedGoods> {
  const known = useStateOf(goodsSearchSlice, ({ item }) => (item.itemNum === itemNum ? item : undefined));
  const renewal = useLoad(async () => {
    const item = await getItem(itemNum);
    if (!item) throw new Error($t({ defaultMessage: '未查询到相关商品' }));
    dispatch(goodsSearchSlice.actions.setItem(item));
    return item;
  }, [itemNum]);
  return { ...renewal, data: (known as QueriedGoods | undefined) ?? renewal.data };
}
