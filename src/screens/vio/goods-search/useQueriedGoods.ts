import { type Load, useLoad } from '#/components/hooks/useLoad';
import { dispatch, stateOf, useStateOf } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { goodsSearchSlice } from '#/trade/goods/search/goodsDrafts';
import { getItem, type QueriedGoods } from '#/trade/goods/search/goodsQueryService';

const { setItem, setState } = goodsSearchSlice.actions;

/** Returns the opened goods at once from its row, then reads it again and updates the row. */
export function useQueriedGoods(itemNum: number): Load<QueriedGoods> {
  const known = useStateOf(goodsSearchSlice, ({ item }) => (item.itemNum === itemNum ? item : undefined));
  const renewal = useLoad(async () => {
    const item = await getItem(itemNum);
    if (!item) throw new Error($t({ defaultMessage: '未查询到相关商品' }));
    const before = stateOf(goodsSearchSlice).item;
    dispatch(setItem(item));
    // The grade that the user has chosen stays.
    if (before.itemNum === itemNum) dispatch(setState({ item: { ...item, posItemGrades: before.posItemGrades } }));
  }, [itemNum]);
  return { ...renewal, data: known as QueriedGoods | undefined };
}
