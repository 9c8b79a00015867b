import { Pressable, StyleSheet, View } from 'react-native';
import { GoodsView } from '#/components/goods/GoodsView';
import { useGoodsLayout } from '#/components/hooks/useGoodsLayout';
import { SetAmount } from '#/components/input/SetAmount';
import { Price } from '#/components/money/Price';
import type { GoodsRecord } from '#/services/goods/records';
import { navigate } from '#/services/navigation/rootNavigation';
import { useSession, useStateOf } from '#/services/session/session';
import { changeTransferQty, priceAuthority } from '#/trade/transferOut/transferDraft';
import { transferOutSlice } from '#/trade/transferOut/transferOut';
import { getOriginUse } from '#/trade/transferOut/transferPrices';

/** A goods that can be transferred, with the quantity that is in the draft already. */
export function TransferGoodsRow({ goods }: { goods: GoodsRecord }) {
  const setting = useSession((state) => state.setting);
  const { unitType, orderSource } = useStateOf(transferOutSlice, ({ order }) => order);
  const line = useStateOf(transferOutSlice, ({ order }) =>
    order.details.find(({ itemNum }) => itemNum === goods.itemNum),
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
