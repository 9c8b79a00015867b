import { CardPress } from '#/components/button/CardPress';
import { GoodsView } from '#/components/goods/GoodsView';
import { useGoodsLayout } from '#/components/hooks/useGoodsLayout';
import { SetAmount } from '#/components/input/SetAmount';
import type { AmountChange } from '#/components/input/usePendingAmount';
import { Price } from '#/components/money/Price';
import { useDocumentState } from '#/documents/documentStore';
import { EnteredQuantity } from '#/documents/EnteredQuantity';
import { keepChange } from '#/documents/keepChange';
import { OrderTerms } from '#/documents/OrderTerms';
import { PricedAmount } from '#/documents/PricedAmount';
import { openOrderedGoods } from '#/screens/vio/purchase-order/openOrderedGoods';
import { changeLine } from '#/services/documents/changeLine';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { quantityIn } from '#/services/documents/quantityText';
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

/** Shows a product that can be ordered at today's price, with the quantity in the order. */
export function PurchaseGoodsRow({ purchase, goods }: { purchase: Purchase; goods: PurchaseGoods }) {
  const setting = useSession((state) => state.setting);
  const line = useDocumentState(purchase, ({ order }) => purchaseLineOf(order, goods));
  const fresh = createPurchaseLine(goods, setting.enableAssistUnit);
  const { itemUseUnit, itemUseRate } = line ?? fresh;
  const stock = quantityIn(quotient(goods.itemInventoryQty || 0, itemUseRate), itemUseUnit);
  const layout = useGoodsLayout('purchaseOrder', goods, itemUseUnit === goods.itemUnit ? undefined : stock);

  const change = (asked: number, kind: AmountChange) => {
    const useQty = takeQuantity(asked, kind, goods, 'up');
    if (!asked) return line && removePurchaseLine(purchase, line);
    keepChange(changeLine(line ?? fresh, { useQty }, { kind: 'purchase', goods }), (changed) =>
      savePurchaseLine(purchase, changed),
    );
  };
  return (
    <CardPress onPress={() => openOrderedGoods(purchase, goods)}>
      <GoodsView itemName={goods.itemName} posImageDTOS={goods.posImageDTOS} newFlag={goods.newItem} extra={layout}>
        <PricedAmount
          price={
            <Price price={String(round(fresh.itemUsePrice, 4))} unit={fresh.itemUseUnit} authority={PURCHASE_PRICE} />
          }
        >
          <OrderTerms multiple={goods.orderBase} least={goods.minimumOrderQuantity} />
          {line && itemUseUnit !== fresh.itemUseUnit && (
            <EnteredQuantity quantity={line.itemUseQty} unit={itemUseUnit} />
          )}
          <SetAmount
            value={line?.itemUseQty ?? 0}
            radix={goods.orderBase || 1}
            {...quantityBounds('purchase', setting, line?.itemUseQty)}
            onChange={change}
          />
        </PricedAmount>
      </GoodsView>
    </CardPress>
  );
}
