import { type Outcome, RecordSaved } from '#/documents/RecordSaved';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';

export type Params = Outcome;

/** How the work on a supplier has ended. */
const SupplierSaved = (screen: ScreenProps<Params>) => <RecordSaved {...screen} list="vio/supplier-manage/list" />;

export const StackScreen = defineScreen<Params>({
  name: 'vio/supplier-manage/result',
  component: SupplierSaved,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
