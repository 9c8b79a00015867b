import { Touchable } from '#/components/button/Touchable';
import { GoodsView } from '#/components/goods/GoodsView';
import { useGoodsLayout } from '#/components/hooks/useGoodsLayout';
import { type SwipeAction, SwipeRow } from '#/components/list/SwipeRow';
import type { GoodsInfoItem } from '#/services/goods/goodsInfo';

interface Props {
  goods: GoodsInfoItem;
  actions: SwipeAction[];
  onPress: () => void;
}

/** Shows a product of the archive, with the fields of the user's layout. */
export function ArchiveRow({ goods, actions, onPress }: Props) {
  const facts = useGoodsLayout('goodsFiles', goods);
  return (
    <SwipeRow actions={actions}>
      <Touchable onPress={onPress}>
        <GoodsView itemName={goods.itemName} posImageDTOS={goods.posImageDTOS} itemSpec={facts} />
      </Touchable>
    </SwipeRow>
  );
}
