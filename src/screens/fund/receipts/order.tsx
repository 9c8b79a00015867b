import { ScrollView, StyleSheet, View } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { Label } from '#/components/text/Label';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { CardSection, TransferSection } from '#/screens/fund/receipts/AttemptSections';
import { MoneySection } from '#/screens/fund/receipts/MoneySection';
import { PaymentDialogs } from '#/screens/fund/receipts/PaymentDialogs';
import { PaymentOrderFacts } from '#/screens/fund/receipts/PaymentOrderFacts';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { moneyText, yuanText } from '#/services/numbers/moneyText';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { appeal, askAndVoid, VOID_PAYMENTS } from '#/trade/payment/appealing';
import type { PaymentParams } from '#/trade/payment/openPayment';
import { askOutcome, openStepOf, pay, resumePayment } from '#/trade/payment/paying';
import { HiddenOrder, reloadPayment, say, usePayment, usePaymentState } from '#/trade/payment/payment';
import { amountDue, isPaidOutside, isVoidable, paymentStatusTag, waysOn, withFee } from '#/trade/payment/paymentOrder';
import { VoidCountdown } from '#/trade/payment/VoidCountdown';

export type Params = PaymentParams;

function PaymentOrder({ navigation, route }: ScreenProps<Params>) {
  const payment = usePayment({ navigation, route });
  const { order, status, balance, outside, dialog } = usePaymentState(payment);

  const refuse = (error: unknown) => {
    if (!(error instanceof HiddenOrder)) return say(error);
    const leave = { text: $t({ defaultMessage: '确认' }), onPress: () => navigation.goBack() };
    Modal.alert($t({ defaultMessage: '提示' }), error.message, [leave], 'warning', { maskClosable: false });
  };
  const loading = useLoad(() => reloadPayment(payment), [payment], { onError: refuse });

  const holdsRight = useMay(VOID_PAYMENTS);
  const mayVoid = !!order && isVoidable({ order, status }) && holdsRight;
  useHeaderActions(navigation, [
    { title: $t({ defaultMessage: '作废' }), disabled: !mayVoid, onPress: () => void payment.run(askAndVoid) },
  ]);

  if (!order) return <Loaded from={loading}>{() => null}</Loaded>;
  const figures = { order, status, balance };
  const due = amountDue(figures);
  const fee = withFee(order, 0);
  const tag = paymentStatusTag(status);
  const ways = waysOn(figures);
  return (
    <Page>
      <ScrollView contentContainerStyle={styles.content}>
        <View style={styles.head}>
          <View>{status === 'NO_PAY' && <VoidCountdown deadline={order.deadline} />}</View>
          {tag && <Label type={tag.type}>{tag.text}</Label>}
        </View>
        {status !== 'REJECT' && !isPaidOutside(order) && <MoneySection payment={payment} figures={figures} />}
        <TransferSection payment={payment} order={order} />
        <CardSection payment={payment} order={order} />
        <PaymentOrderFacts order={order} status={status} />
      </ScrollView>
      {(ways.pay || ways.appeal) && (
        <ActionFooter
          left={
            <>
              <Text size="h3" color="dark">
                {$t({ defaultMessage: '需支付：' })}
                <Text size="h1" color="error" fontWeight="bold">
                  {yuanText(due)}
                </Text>
              </Text>
              {fee > 0 && (
                <Text size="h4" color="grey">
                  {$t({ defaultMessage: '手续费￥{fee}' }, { fee: moneyText(fee) })}
                </Text>
              )}
              {(ways.appeal || (due === undefined && !balance)) && (
                <Text size="h4" color="grey">
                  {ways.appeal
                    ? $t({ defaultMessage: '已付款请点“申诉”核对' })
                    : $t({ defaultMessage: '应付金额没有读到，请点“付款”重新读取' })}
                </Text>
              )}
              {ways.appeal && (
                <Text role="button" size="h4" color="primary" onPress={() => void payment.run(askOutcome)}>
                  {$t({ defaultMessage: '查询付款结果' })}
                </Text>
              )}
            </>
          }
          actions={[
            ways.appeal && {
              text: $t({ defaultMessage: '申诉' }),
              type: 'warning',
              onPress: () => void payment.run(appeal),
            },
            ways.appeal &&
              !!openStepOf({ order, outside }) &&
              !dialog && {
                text: $t({ defaultMessage: '继续付款' }),
                type: 'primary',
                onPress: () => void payment.run(resumePayment),
              },
            ways.pay && { text: $t({ defaultMessage: '付款' }), type: 'primary', onPress: () => void payment.run(pay) },
          ]}
        />
      )}
      <PaymentDialogs payment={payment} />
    </Page>
  );
}

const styles = StyleSheet.create({
  content: { paddingBottom: whitespace },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: whitespace_lg,
    paddingVertical: whitespace,
  },
});

/** Another order on the same screen starts with a new state. */
const AnyPaymentOrder = (props: ScreenProps<Params>) => <PaymentOrder key={props.route.params.order.id} {...props} />;

export const StackScreen = defineScreen({
  name: 'fund/receipts/order',
  component: AnyPaymentOrder,
  options: { title: $t({ defaultMessage: '付款单' }) },
});
