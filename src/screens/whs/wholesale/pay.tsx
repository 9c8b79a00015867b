import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { useLoad } from '#/components/hooks/useLoad';
import { Form } from '#/components/input/Form';
import { NumberInputItem } from '#/components/input/NumberInputItem';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { Modal } from '#/components/overlay/Modal';
import { PickerItem } from '#/components/picker/PickerItem';
import { messageOf } from '#/services/http/reply';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { getPayInfo } from '#/trade/wholesale/wholesaleService';

type Payment = Pick<WholesaleOrder, 'wholesaleBookPayMoney' | 'wholesaleBookPayType'>;

export interface Params {
  order: Payment & Pick<WholesaleOrder, 'state'>;
  onChange?: (payment: Payment) => void;
}

/** What a client pays with the order, and how. */
function BookingPay({ navigation, route }: ScreenProps<Params>) {
  const { order, onChange } = route.params;
  const isEditable = order.state.stateCode === 1;
  const [payment, setPayment, handBack] = useWorkingCopy<Payment>(navigation, {
    value: {
      wholesaleBookPayMoney: order.wholesaleBookPayMoney || 0,
      wholesaleBookPayType: order.wholesaleBookPayType || '现金',
    },
    onChange,
  });
  const { data: types = [] } = useLoad(() => getPayInfo(), [], { onError: (error) => Modal.error(messageOf(error)) });
  const typeTitle = $t({ defaultMessage: '支付方式' });
  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <List>
          <NumberInputItem
            selectTextOnFocus
            title={$t({ defaultMessage: '付款金额(¥)' })}
            precision={2}
            enableNegtive={false}
            editable={isEditable}
            value={payment.wholesaleBookPayMoney}
            onChangeText={(wholesaleBookPayMoney) => setPayment({ ...payment, wholesaleBookPayMoney })}
          />
          {isEditable ? (
            <PickerItem<string>
              title={typeTitle}
              value={payment.wholesaleBookPayType}
              onChange={(wholesaleBookPayType) => setPayment({ ...payment, wholesaleBookPayType })}
              data={types.map(({ paymentTypeName }) => ({ value: paymentTypeName, label: paymentTypeName }))}
            />
          ) : (
            <ListItem title={typeTitle} extra={payment.wholesaleBookPayType} />
          )}
        </List>
      </ScrollView>
      {isEditable && onChange && <ConfirmFooter onPress={handBack} />}
    </Form>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale/pay',
  component: BookingPay,
  options: { title: $t({ defaultMessage: '付款信息' }) },
});
