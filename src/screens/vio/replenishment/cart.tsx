import { useCallback } from 'react';
import { HeaderBack } from '#/components/header/HeaderBack';
import { List } from '#/components/list/List';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { OrderNotes } from '#/documents/OrderNotes';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { CartActions } from '#/screens/vio/replenishment/CartActions';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Cart } from '#/trade/requisition/cart';
import { RequestFooter } from '#/trade/requisition/RequestFooter';
import { RequestLineCard } from '#/trade/requisition/RequestLineCard';
import type { RequestOrderLine } from '#/trade/requisition/requestLine';
import { requestLineKey, useCart, useRequestPolicies, useRequisition } from '#/trade/requisition/requisition';
import { requisitionKind } from '#/trade/requisition/requisitionKind';
import { showOutcome } from '#/trade/requisition/requisitionOutcome';

export interface Params {
  /** Replaces the usual back button. */
  handleBack?: () => void;
}

/** Shows the shop's unfinished requisition. */
function RequisitionCart() {
  const requisition = useRequisition();
  const cart = useCart(requisition);
  const change = (changes: Partial<Cart>) => requisition.set({ ...requisition.get(), ...changes });
  useRequestPolicies(requisition);
  const submit = useDocumentSubmit(requisitionKind, requisition, ({ reply, doc, how, clear }) => {
    clear();
    showOutcome({ reply, cart: doc, audit: how.audit });
  });
  // The function stays the same, so that a change only draws its own card again.
  const open = useCallback(
    (item: RequestOrderLine) => navigate('vio/replenishment/detail', { item, doc: requisition.key }),
    [requisition],
  );

  return (
    <DocumentScreen
      lines={cart.details}
      extraData={cart.policy}
      keyExtractor={requestLineKey}
      renderLine={(line) => <RequestLineCard requisition={requisition} line={line} onPress={open} />}
      head={
        <>
          <List>
            <DatePickerItem
              title={$t({ defaultMessage: '配送日期' })}
              mode="date"
              format="YYYY-MM-DD HH:mm:ss"
              minDate={new Date()}
              value={cart.requestOrderPurchaseDate ?? cart.transferDay}
              onChange={(requestOrderPurchaseDate) => change({ requestOrderPurchaseDate })}
            />
          </List>
          <OrderNotes order={cart} onChange={change} />
        </>
      }
      footer={<RequestFooter order={cart} submit={submit} />}
    />
  );
}

const Actions = () => <CartActions requisition={useRequisition()} />;

export const StackScreen = defineScreen<Params>({
  name: 'vio/replenishment/cart',
  component: (_: ScreenProps<Params>) => <RequisitionCart />,
  options: ({ route }) => ({
    title: $t({ defaultMessage: '购物车' }),
    headerRight: () => <Actions />,
    ...(route.params?.handleBack && { headerLeft: () => <HeaderBack onPress={route.params.handleBack} /> }),
  }),
});
