import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { useLoad } from '#/components/hooks/useLoad';
import { Form } from '#/components/input/Form';
import { NumberInputItem } from '#/components/input/NumberInputItem';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { tellFailure } from '#/components/overlay/tellFailure';
import { PickerItem } from '#/components/picker/PickerItem';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { yuanText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';
import { getPayInfo } from '#/trade/wholesale/wholesaleService';

interface ClientPayment {
  paid: number;
  /** Left out for documents without a discount. */
  discount?: number;
  type: string;
}

interface Props {
  navigation: ScreenNavigation;
  payment: ClientPayment;
  /** The amount paid earlier, which isn't paid again. */
  paidBefore?: number;
  /** Without it the payment is read-only. */
  onChange?: (payment: ClientPayment) => void;
  /** Returns why the payment can't be accepted. The text is shown. */
  check?: (payment: ClientPayment) => string | undefined;
}

/** A form for the client's payment of a document. */
export function PaymentForm({ navigation, payment, paidBefore, onChange, check }: Props) {
  const isEditable = !!onChange;
  const [copy, setCopy, handBack] = useWorkingCopy<ClientPayment>(navigation, { value: payment, onChange, check });
  const { data: types = [], isLoading, reload } = useLoad(() => getPayInfo(), [], { onError: tellFailure });
  const typeTitle = $t({ defaultMessage: '支付方式' });
  const money = { selectTextOnFocus: true, precision: 2, enableNegative: false, editable: isEditable } as const;
  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <List>
          {!!paidBefore && <ListItem title={$t({ defaultMessage: '订单已付' })} extra={yuanText(paidBefore)} />}
          <NumberInputItem
            {...money}
            title={$t({ defaultMessage: '付款金额(¥)' })}
            value={copy.paid}
            onChangeText={(paid) => setCopy({ ...copy, paid })}
          />
          {copy.discount !== undefined && (
            <NumberInputItem
              {...money}
              title={$t({ defaultMessage: '折扣金额(¥)' })}
              value={copy.discount}
              onChangeText={(discount) => setCopy({ ...copy, discount })}
            />
          )}
          {isEditable ? (
            <PickerItem<string>
              title={typeTitle}
              value={copy.type}
              // Shows the stored type even if the list can't be read or no longer has it.
              extra={copy.type}
              onChange={(type) => setCopy({ ...copy, type })}
              readAgain={reload}
              isLoading={isLoading}
              data={types.map(({ paymentTypeName }) => ({ value: paymentTypeName, label: paymentTypeName }))}
            />
          ) : (
            <ListItem title={typeTitle} extra={copy.type} />
          )}
        </List>
      </ScrollView>
      {isEditable && <ConfirmFooter onPress={handBack} />}
    </Form>
  );
}
