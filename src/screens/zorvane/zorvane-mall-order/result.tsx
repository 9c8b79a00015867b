import { type Outcome, RecordSaved } from '#/documents/RecordSaved';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';

export type Params = Outcome;

const OrderDone = (screen: ScreenProps<Params>) => <RecordSaved {...screen} list="zorvane/zorvane-mall-order/orders" />;

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-mall-order/result',
  component: OrderDone,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
