import { HeaderOrder } from '#/components/header/HeaderOrder';
import { navigate } from '#/services/navigation/rootNavigation';
import { usePurchaseReturn, usePurchaseReturnOrder } from '#/trade/purchase/return/returnDocument';

/** The way from the goods to the return as a whole. */
export function ReturnListButton() {
  const document = usePurchaseReturn();
  const { details } = usePurchaseReturnOrder(document);
  return (
    <HeaderOrder amount={details.length} onPress={() => navigate('vio/return-order/order', { id: document.key })} />
  );
}
