import { Pressable, StyleSheet, View } from 'react-native';
import { GoodsView } from '#/components/goods/GoodsView';
import { useGoodsLayout } from '#/components/hooks/useGoodsLayout';
import { SetAmount } from '#/components/input/SetAmount';
import type { AmountChange } from '#/components/input/usePendingAmount';
import { Price } from '#/components/money/Price';
import { whitespace } from '#/components/theme/themeTokens';
import { useDocumentState } from '#/documents/documentStore';
import { keepChange } from '#/documents/keepChange';
import { OrderTerms } from '#/documents/OrderTerms';
import { openOrderedGoods } from '#/screens/vio/purchase-order/openOrderedGoods';
import { changeLine } from '#/services/documents/changeLine';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { quotient, round } from '#/services/numbers/round';
import { useSession } from '#/services/session/session';
import { takeQuantity } from '#/trade/purchase/order/orderQuantity';
import {
  PURCHASE_PRICE,
  type Purchase,
  purchaseLineOf,
  removePurchaseLine,
  savePurchaseLine,
} from '#/trade/purchase/order/purchaseDocument';
import { createPurchaseLine, type PurchaseGoods } from '#/trade/purchase/purchaseLines';

/** A product that can be ordered, with the quantity that is in the order already. */
export function PurchaseGoodsRow({ purchase, goods }: { purchase: Purchase; goods: PurchaseGoods }) {
  const setting = useSession((state) => state.setting);
  const line = useDocumentState(purchase, ({ order }) => purchaseLineOf(order, goods));
  const fresh = createPurchaseLine(goods, setting.enableAssistUnit);
  const { itemUseUnit, itemUseRate } = line ?? fresh;
  const stock = `${round(quotient(goods.itemInventoryQty || 0, itemUseRate), 3)}${itemUseUnit}`;
  const layout = useGoodsLayout('purchaseOrder', goods, itemUseUnit === goods.itemUnit ? undefined : stock);

  const change = (asked: number, kind: AmountChange) => {
    const useQty = takeQuantity(asked, kind, goods, 'up');
    if (asked <= 0) return line && removePurchaseLine(purchase, line);
    keepChange(changeLine(line ?? fresh, { useQty }, { kind: 'purchase', goods }), (changed) =>
      savePurchaseLine(purchase, changed),
    );
  };
  return (
    <Pressable accessible={false} tabIndex={-1} onPress={() => openOrderedGoods(purchase, goods)}>
      <GoodsView itemName={goods.itemName} posImageDTOS={goods.posImageDTOS} newFlag={goods.newItem} extra={layout}>
        <View style={styles.row}>
          <Price price={String(round(fresh.itemUsePrice, 4))} unit={fresh.itemUseUnit} authority={PURCHASE_PRICE} />
          <View style={styles.amount}>
            <OrderTerms multiple={goods.orderBase} least={goods.minimumOrderQuantity} />
            <SetAmount
              value={line?.itemUseQty ?? 0}
              radix={goods.orderBase || 1}
              {...quantityBounds('purchase', setting, line?.itemUseQty)}
              onChange={change}
            />
          </View>
        </View>
      </GoodsView>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  // Beside a long price the stepper goes to a line of its own.
  row: { alignSelf: 'stretch', flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', rowGap: whitespace },
  amount: { marginLeft: 'auto', alignItems: 'flex-end' },
});
