import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { type RequisitionOutcome, RequisitionResult } from '#/trade/requisition/RequisitionResult';

export type Params = RequisitionOutcome;

/** Shows the result of an order from the calendar. */
function CalendarResult({ navigation, route }: ScreenProps<Params>) {
  const goOn = () => {
    navigation.popToTop();
    navigate('vio/request-calendar/orders');
  };
  return <RequisitionResult outcome={route.params} navigation={navigation} onGoOn={goOn} />;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/request-calendar/result',
  component: CalendarResult,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
