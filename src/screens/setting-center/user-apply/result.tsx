import { type Outcome, RecordSaved } from '#/documents/RecordSaved';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';

export type Params = Outcome;

const ApplicationDone = (screen: ScreenProps<Params>) => (
  <RecordSaved {...screen} list="setting-center/user-apply/list" />
);

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/user-apply/result',
  component: ApplicationDone,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
