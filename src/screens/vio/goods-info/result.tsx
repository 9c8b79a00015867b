import { type Outcome, RecordSaved } from '#/documents/RecordSaved';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';

export type Params = Outcome;

const GoodsSaved = (screen: ScreenProps<Params>) => <RecordSaved {...screen} list="vio/goods-info/goods" />;

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-info/result',
  component: GoodsSaved,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
