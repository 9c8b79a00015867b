import { type Outcome, RecordSaved } from '#/documents/RecordSaved';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';

export type Params = Outcome;

const ApplicationDecided = (screen: ScreenProps<Params>) => (
  <RecordSaved {...screen} list="setting-center/new-product-application/list" />
);

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-product-application/result',
  component: ApplicationDecided,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
