import { type Outcome, RecordSaved } from '#/documents/RecordSaved';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';

export type Params = Outcome;

const CategorySaved = (screen: ScreenProps<Params>) => (
  <RecordSaved {...screen} list="setting-center/goods-category/list" />
);

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/goods-category/result',
  component: CategorySaved,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
