import { type Outcome, RecordSaved } from '#/documents/RecordSaved';
import type { Params as ListParams } from '#/screens/setting-center/user-apply/list';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';

export type Params = Outcome & ListParams;

const ApplicationDone = (screen: ScreenProps<Params>) => {
  const { tab } = screen.route.params ?? {};
  return <RecordSaved {...screen} list="setting-center/user-apply/list" at={tab && { tab }} />;
};

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/user-apply/result',
  component: ApplicationDone,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
