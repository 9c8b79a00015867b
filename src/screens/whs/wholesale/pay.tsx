import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { PaymentForm } from '#/trade/wholesale/PaymentForm';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';

type Payment = Pick<WholesaleOrder, 'wholesaleBookPayMoney' | 'wholesaleBookPayType'>;

export interface Params {
  order: Payment & Pick<WholesaleOrder, 'state'>;
  onChange?: (payment: Payment) => void;
}

/** Edits the client's payment for a booking. */
function BookingPay({ navigation, route }: ScreenProps<Params>) {
  const { order, onChange } = route.params;
  const isEditable = order.state.stateCode === 1;
  return (
    <PaymentForm
      navigation={navigation}
      payment={{ paid: order.wholesaleBookPayMoney || 0, type: order.wholesaleBookPayType || '现金' }}
      onChange={
        isEditable && onChange
          ? ({ paid, type }) => onChange({ wholesaleBookPayMoney: paid, wholesaleBookPayType: type })
          : undefined
      }
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale/pay',
  component: BookingPay,
  options: { title: $t({ defaultMessage: '付款信息' }) },
});
