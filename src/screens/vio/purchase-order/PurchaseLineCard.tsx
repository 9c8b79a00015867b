import { OrderItem, ofLine } from '#/components/goods/OrderItem';
import type { AmountChange } from '#/components/input/usePendingAmount';
import { keepChange } from '#/documents/keepChange';
import { orderTerms } from '#/documents/OrderTerms';
import { changeLine } from '#/services/documents/changeLine';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { navigate } from '#/services/navigation/rootNavigation';
import { useSession } from '#/services/session/session';
import { takeQuantity } from '#/trade/purchase/order/orderQuantity';
import {
  PURCHASE_PRICE,
  type Purchase,
  removePurchaseLine,
  savePurchaseLine,
  useIsPurchaseEditable,
  usePurchaseOrder,
} from '#/trade/purchase/order/purchaseDocument';
import type { PurchaseOrderLine } from '#/trade/purchase/order/purchaseOrder';

/** Shows a line of an order. Its quantity can be changed here while the order can. */
export function PurchaseLineCard({ purchase, line }: { purchase: Purchase; line: PurchaseOrderLine }) {
  const setting = useSession((state) => state.setting);
  const order = usePurchaseOrder(purchase);
  const isEditable = useIsPurchaseEditable(order);
  const remove = () => removePurchaseLine(purchase, line);
  const change = (asked: number, kind: AmountChange) => {
    const useQty = takeQuantity(asked, kind, line, 'half');
    if (!useQty) return remove();
    keepChange(changeLine(line, { useQty }, { kind: 'purchase' }), (changed) => savePurchaseLine(purchase, changed));
  };
  const { branchNum, supplierNum } = order;
  return (
    <OrderItem
      {...ofLine(line)}
      showAvatar={false}
      enableMemo={false}
      editable={isEditable}
      disabled={!isEditable}
      priceAuthority={PURCHASE_PRICE}
      radix={line.orderBase || 1}
      {...quantityBounds('purchase', setting, line.itemUseQty)}
      extra={[orderTerms({ multiple: line.orderBase, least: line.minimumOrderQuantity })]}
      onChangeUseQty={change}
      onRemove={remove}
      onPress={() =>
        isEditable
          ? navigate('vio/purchase-order/edit', { item: line, doc: purchase.key })
          : navigate('vio/purchase-order/detail', { item: line, order: { branchNum, supplierNum } })
      }
    />
  );
}
