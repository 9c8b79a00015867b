import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffectEvent, useState } from 'react';
import { Page } from '#/components/page/Page';
import { Result } from '#/components/page/Result';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { checkPayer, openNewPayment } from '#/trade/payment/openPayment';
import { openDealerTab } from '#/trade/wholesale/portal/dealerTabs';
import { type OrderResult, paidResult } from '#/trade/wholesale/portal/orderResult';

export type Params = OrderResult;

/** Shows a saved order, and offers the payment if the client's balance is too small. */
function ResultPage({ route }: ScreenProps<Params>) {
  const [isPaid, setPaid] = useState(false);
  const result = isPaid ? paidResult(route.params) : route.params;
  const { type, title, document, message, fundPaymentId, isFromOrder, didFocus } = result;
  const arrive = useEffectEvent(() => didFocus?.());
  useFocusEffect(useCallback(() => arrive(), []));

  const leave = () => openDealerTab(isFromOrder ? 'dealer/orders' : 'dealer/goods');
  const pay = () => {
    if (checkPayer('newClientOrder')) void openNewPayment(fundPaymentId!, { refresh: setPaid });
  };
  return (
    <Page>
      <Result
        type={type}
        title={title}
        document={document}
        message={message}
        actions={[
          { text: $t({ defaultMessage: '返回首页' }), onPress: leave },
          ...(fundPaymentId ? [{ text: $t({ defaultMessage: '前往付款' }), onPress: pay }] : []),
        ]}
      />
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'dealer/result',
  component: ResultPage,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
