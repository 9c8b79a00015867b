import { Page } from '#/components/page/Page';
import { Result } from '#/components/page/Result';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mayPay, openNewPayment } from '#/trade/payment/openPayment';

export interface Params {
  type: 'success' | 'fail';
  title: string;
  message?: string;
  /** The payment order that was made for the requisition. */
  fundPaymentId?: string;
}

/** What has become of an order of the calendar. */
function CalendarResult({ navigation, route }: ScreenProps<Params>) {
  const { type, title, message, fundPaymentId } = route.params;
  const goOn = () => {
    navigation.popToTop();
    navigate('vio/request-calendar/orders');
  };
  const pay = (id: string) => {
    if (mayPay('newRequisition')) void openNewPayment(id, { overList: true });
  };
  return (
    <Page>
      <Result
        type={type}
        title={title}
        message={message}
        actions={[
          { text: $t({ defaultMessage: '返回首页' }), onPress: () => navigation.popToTop() },
          fundPaymentId
            ? { text: $t({ defaultMessage: '前往付款' }), onPress: () => pay(fundPaymentId) }
            : { text: $t({ defaultMessage: '继续操作' }), onPress: goOn },
        ]}
      />
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/request-calendar/result',
  component: CalendarResult,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
