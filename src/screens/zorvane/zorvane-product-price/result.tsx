import { type Outcome, RecordSaved } from '#/documents/RecordSaved';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';

export type Params = Outcome;

const PriceOrderDone = (screen: ScreenProps<Params>) => (
  <RecordSaved {...screen} list="zorvane/zorvane-product-price/orders" />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-product-price/result',
  component: PriceOrderDone,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
