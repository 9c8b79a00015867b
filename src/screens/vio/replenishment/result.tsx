import { Page } from '#/components/page/Page';
import { Result } from '#/components/page/Result';
import { navigate, navigationRef } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { MINI_ACTION_CANCEL } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { mayPay, openNewPayment } from '#/trade/payment/openPayment';

export interface Params {
  type: 'success' | 'fail';
  title: string;
  message?: string;
  /** The payment order that was made for the requisition. */
  fundPaymentId?: string;
  requestOrderFid?: string;
  /** The user works on saved requisitions. */
  goOn?: boolean;
}

/** What has become of a requisition. */
function RequisitionResult({ navigation, route }: ScreenProps<Params>) {
  const { type, title, message, fundPaymentId, requestOrderFid, goOn } = route.params;
  const goHome = () => navigation.popToTop();

  const goOnWorking = () => (goOn ? navigate('vio/request-orders/orders') : navigate('vio/replenishment/preselect'));

  const pay = (id: string) => {
    if (!mayPay('newRequisition')) return;
    const freight = getSession().basicData.customApps.find(({ category }) => category === '要货单运费');
    if (!freight) return void openNewPayment(id, { overList: true });
    navigate('external-apps/index', {
      url: freight.url,
      name: freight.name,
      payload: { fundPaymentId: id, requestOrderFid },
      action: (next: { type?: string }) => {
        if (next.type === MINI_ACTION_CANCEL) navigationRef.goBack();
        else void openNewPayment(id, { overList: true });
      },
    });
  };

  return (
    <Page>
      <Result
        type={type}
        title={title}
        message={message}
        actions={[
          { text: $t({ defaultMessage: '返回首页' }), onPress: goHome },
          fundPaymentId
            ? { text: $t({ defaultMessage: '前往付款' }), onPress: () => pay(fundPaymentId) }
            : { text: $t({ defaultMessage: '继续操作' }), onPress: goOnWorking },
        ]}
      />
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/replenishment/result',
  component: RequisitionResult,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
