import { Pressable, StyleSheet } from 'react-native';
import { GoodsView } from '#/components/goods/GoodsView';
import { useGoodsLayout } from '#/components/hooks/useGoodsLayout';
import { type SwipeAction, SwipeRow } from '#/components/list/SwipeRow';
import type { GoodsInfoItem } from '#/services/goods/goodsInfo';

interface Props {
  goods: GoodsInfoItem;
  actions: SwipeAction[];
  onPress: () => void;
}

/** A product of the archive, with the facts that the user has chosen for this list. */
export function ArchiveRow({ goods, actions, onPress }: Props) {
  const facts = useGoodsLayout('goodsFiles', goods);
  return (
    <SwipeRow actions={actions}>
      <Pressable role="button" onPress={onPress} style={({ pressed }) => pressed && styles.pressed}>
        <GoodsView itemName={goods.itemName} posImageDTOS={goods.posImageDTOS} itemSpec={facts} />
      </Pressable>
    </SwipeRow>
  );
}

const styles = StyleSheet.create({ pressed: { opacity: 0.6 } });
