import { ChoiceRow } from '#/components/picker/ChoiceRow';
import { FollowedGoods } from '#/screens/vio/my-favorite/FollowedGoods';
import type { GoodsRecord } from '#/services/goods/records';
import { dispatch, useStateOf } from '#/services/session/session';
import { myFavoriteSlice } from '#/trade/goods/search/goodsDrafts';

const { setOrderItem, removeOrderItem } = myFavoriteSlice.actions;

/** `ChoiceRow` has its own padding. */
const flat = { paddingHorizontal: 0, paddingVertical: 0 };

/** Shows a product. A press adds it to the template or removes it. */
export function GoodsTick({ goods }: { goods: GoodsRecord }) {
  const isIn = useStateOf(myFavoriteSlice, ({ order }) =>
    order.itemFlagDetails.some(({ itemNum }) => itemNum === goods.itemNum),
  );
  return (
    <ChoiceRow
      multiple
      chosen={isIn}
      onPress={() => dispatch(isIn ? removeOrderItem({ itemNum: goods.itemNum }) : setOrderItem(goods))}
    >
      <FollowedGoods goods={goods} bordered={false} style={flat} />
    </ChoiceRow>
  );
}
