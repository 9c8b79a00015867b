import { CardPress } from '#/components/button/CardPress';
import { GoodsView } from '#/components/goods/GoodsView';
import { useGoodsLayout } from '#/components/hooks/useGoodsLayout';
import { SetAmount } from '#/components/input/SetAmount';
import type { AmountChange } from '#/components/input/usePendingAmount';
import { Price } from '#/components/money/Price';
import { useDocumentState } from '#/documents/documentStore';
import { EnteredQuantity } from '#/documents/EnteredQuantity';
import { keepChange } from '#/documents/keepChange';
import { linesOfGoods } from '#/documents/matchingLine';
import { OrderTerms } from '#/documents/OrderTerms';
import { openLine } from '#/documents/openLine';
import { PricedAmount } from '#/documents/PricedAmount';
import { changeLine } from '#/services/documents/changeLine';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { round } from '#/services/numbers/round';
import { useSession } from '#/services/session/session';
import { takeQuantity } from '#/trade/purchase/order/orderQuantity';
import type { PurchaseGoods } from '#/trade/purchase/purchaseLines';
import {
  type Delivery,
  removeDeliveryLine,
  saveDeliveryLine,
} from '#/trade/purchase/supplierDelivery/deliveryDocument';
import { newDeliveryLine } from '#/trade/purchase/supplierDelivery/deliveryGoods';
import { DELIVERY_PRICE, useRole } from '#/trade/purchase/supplierDelivery/deliveryRoles';

/** Opens the editor on the line of the goods. A new line is only stored when it is confirmed. */
export const openDeliveryGoods = ({ key: doc, get }: Delivery, goods: PurchaseGoods): void =>
  openLine('vio/supplier-delivery/edit', {
    item: linesOfGoods(get().order.details, goods)[0] ?? newDeliveryLine(goods),
    doc,
  });

/** Shows a product of the supplier at today's price, with the ordered quantity. */
export function DeliveryGoodsRow({ delivery, goods }: { delivery: Delivery; goods: PurchaseGoods }) {
  const role = useRole();
  const setting = useSession((state) => state.setting);
  const line = useDocumentState(delivery, ({ order }) => linesOfGoods(order.details, goods)[0]);
  const fresh = newDeliveryLine(goods);
  const layout = useGoodsLayout('supplierDelivery', goods);

  const change = (asked: number, kind: AmountChange) => {
    const useQty = takeQuantity(asked, kind, goods, 'up');
    if (!asked) return line && removeDeliveryLine(delivery, line);
    keepChange(changeLine(line ?? fresh, { useQty }, { kind: 'delivery', goods }), (changed) =>
      saveDeliveryLine(delivery, changed),
    );
  };
  return (
    <CardPress onPress={() => openDeliveryGoods(delivery, goods)}>
      <GoodsView itemName={goods.itemName} posImageDTOS={goods.posImageDTOS} newFlag={goods.newItem} extra={layout}>
        <PricedAmount
          price={
            <Price price={String(round(role.priceOf(fresh), 4))} unit={fresh.itemUseUnit} authority={DELIVERY_PRICE} />
          }
        >
          <OrderTerms multiple={goods.orderBase} least={goods.minimumOrderQuantity} />
          {line && line.itemUseUnit !== fresh.itemUseUnit && (
            <EnteredQuantity quantity={line.itemUseQty} unit={line.itemUseUnit} />
          )}
          <SetAmount
            value={line?.itemUseQty ?? 0}
            radix={goods.orderBase || 1}
            {...quantityBounds('delivery', setting, line?.itemUseQty)}
            onChange={change}
          />
        </PricedAmount>
      </GoodsView>
    </CardPress>
  );
}
