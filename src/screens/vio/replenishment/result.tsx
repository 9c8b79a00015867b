import { navigate, navigationRef } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { MINI_ACTION_CANCEL } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import { openNewPayment } from '#/trade/payment/openPayment';
import { type RequisitionOutcome, RequisitionResult } from '#/trade/requisition/RequisitionResult';

export interface Params extends RequisitionOutcome {
  /** Set for saved requisitions. */
  goOn?: boolean;
}

/** The category of the external page that asks for the freight. The page also gets it as its name. */
const FREIGHT = '要货单运费';

/** Shows the result of a requisition. Some account sets ask for the freight before the payment. */
function SavedResult({ navigation, route }: ScreenProps<Params>) {
  const { requestOrderFid, goOn } = route.params;
  const pay = (id: string) => {
    const freight = getSession().basicData.customApps.find(({ category }) => category === FREIGHT);
    if (!freight) return void openNewPayment(id, { overList: true });
    navigate('external-apps/index', {
      url: freight.url,
      name: FREIGHT,
      payload: { fundPaymentId: id, requestOrderFid },
      action: (next: { type?: string }) => {
        if (next.type === MINI_ACTION_CANCEL) navigationRef.goBack();
        else void openNewPayment(id, { overList: true });
      },
    });
  };
  return (
    <RequisitionResult
      outcome={route.params}
      navigation={navigation}
      onGoOn={() => (goOn ? navigate('vio/request-orders/orders') : navigate('vio/replenishment/preselect'))}
      pay={pay}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/replenishment/result',
  component: SavedResult,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
