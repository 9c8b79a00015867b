import { Pressable, StyleSheet, View } from 'react-native';
import { GoodsView } from '#/components/GoodsView';
import { useGoodsLayout } from '#/components/hooks/useGoodsLayout';
import { Price } from '#/components/Price';
import { SetAmount } from '#/components/SetAmount';
import type { GoodsRecord } from '#/services/goods/records';
import { navigate } from '#/services/rootNavigation';
import { useSession } from '#/services/session/session';
import { useAppState } from '#/store/rootReducer';
import { changeTransferQty, priceAuthority } from '#/store/transferOut/transferDraft';
import { getOriginUse } from '#/store/transferOut/transferPrices';

/** A goods that can be transferred, with the quantity that is in the draft already. */
export function TransferGoodsRow({ goods }: { goods: GoodsRecord }) {
  const setting = useSession((state) => state.setting);
  const { unitType, orderSource } = useAppState(({ transferOut }) => transferOut.order);
  const line = useAppState(({ transferOut }) =>
    transferOut.order.details.find(({ itemNum }) => itemNum === goods.itemNum),
  );
  const layout = useGoodsLayout('transferOut', goods);
  const { itemUsePrice, itemUseUnit } = line ?? getOriginUse(goods, setting, unitType);

  return (
    <Pressable accessible={false} tabIndex={-1} onPress={() => navigate('vio/transfer-out/detail', { goods })}>
      <GoodsView itemName={goods.itemName} posImageDTOS={goods.posImageDTOS} extra={layout}>
        <View style={styles.row}>
          <Price price={itemUsePrice} unit={itemUseUnit} authority={priceAuthority({ orderSource })} />
          <SetAmount value={line?.itemUseQty ?? 0} onChange={(quantity) => changeTransferQty(goods, line, quantity)} />
        </View>
      </GoodsView>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
