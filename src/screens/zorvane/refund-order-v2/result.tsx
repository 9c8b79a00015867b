import { type Outcome, RecordSaved } from '#/documents/RecordSaved';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';

export type Params = Outcome;

const RefundDecided = (screen: ScreenProps<Params>) => (
  <RecordSaved {...screen} list="zorvane/refund-order-v2/orders" />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/refund-order-v2/result',
  component: RefundDecided,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
