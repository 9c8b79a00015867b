import { type Outcome, RecordSaved } from '#/documents/RecordSaved';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';

export type Params = Outcome;

const BranchSaved = (screen: ScreenProps<Params>) => (
  <RecordSaved {...screen} list="setting-center/branch-management/list" />
);

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/branch-management/result',
  component: BranchSaved,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
