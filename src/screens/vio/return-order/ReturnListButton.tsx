import { HeaderOrder } from '#/components/header/HeaderOrder';
import { navigate } from '#/services/navigation/rootNavigation';
import { usePurchaseReturn, usePurchaseReturnOrder } from '#/trade/purchase/return/returnDocument';

/** The button that opens the whole return from its goods. */
export function ReturnListButton() {
  const document = usePurchaseReturn();
  const { details } = usePurchaseReturnOrder(document);
  return (
    <HeaderOrder amount={details.length} onPress={() => navigate('vio/return-order/order', { id: document.key })} />
  );
}
