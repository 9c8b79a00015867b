import { memo } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { GoodsView } from '#/components/goods/GoodsView';
import { SetAmount } from '#/components/input/SetAmount';
import { Price } from '#/components/money/Price';
import { Tag } from '#/components/text/Tag';
import { useDocumentState } from '#/documents/documentStore';
import { openPressed } from '#/screens/whs/wholesale-back/returnGoods';
import { getWholeSaleUseUnit } from '#/services/goods/wholesale';
import { product, round } from '#/services/numbers/round';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type WholesaleGoods, withUseQty } from '#/trade/wholesale/wholesaleLines';
import {
  countedLine,
  newReturnLine,
  RETURN_PRICE,
  saveReturnLine,
  type WholesaleReturn,
} from '#/trade/wholesaleBack/returnDocument';

interface Props {
  document: WholesaleReturn;
  goods: WholesaleGoods;
}

/** A goods that can come back, at the price of today, with the quantity that is on the return already. */
export const ReturnGoodsCard = memo(function ReturnGoodsCard({ document, goods }: Props) {
  const setting = useSession((state) => state.setting);
  const user = useSession((state) => state.user);
  const line = useDocumentState(document, ({ order }) => countedLine(order.details, goods));
  const { itemUseUnit, itemUseRate } = line ?? getWholeSaleUseUnit(goods, setting, user);
  const price = round(product(goods.itemWholesalePrice ?? 0, itemUseRate), 4, 'halfUp');

  const add = async (quantity: number) => {
    const added = await newReturnLine(document, goods);
    if (added) saveReturnLine(document, withUseQty(added, quantity));
  };
  const change = (quantity: number) => {
    if (line) saveReturnLine(document, withUseQty(line, quantity));
    else if (quantity > 0) return add(quantity);
  };
  return (
    <Pressable accessible={false} tabIndex={-1} onPress={() => void openPressed(document, goods)}>
      <GoodsView itemName={goods.itemName} itemSpec={goods.itemSpec ?? ''} posImageDTOS={goods.posImageDTOS}>
        <View style={styles.row}>
          <Price price={price} unit={itemUseUnit} authority={RETURN_PRICE} />
          <SetAmount value={line?.itemUseQty ?? 0} onChange={change} />
        </View>
        {!!line?.itemPresentUseQty && !!line.itemPresentUnit && (
          <Tag type="gift">
            {$t(
              { defaultMessage: '赠{quantity}{unit}' },
              { quantity: line.itemPresentUseQty, unit: line.itemPresentUnit },
            )}
          </Tag>
        )}
      </GoodsView>
    </Pressable>
  );
});

const styles = StyleSheet.create({
  row: { alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
