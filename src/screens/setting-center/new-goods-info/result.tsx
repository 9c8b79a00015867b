import { type Outcome, RecordSaved } from '#/documents/RecordSaved';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';

export type Params = Outcome;

const ProductSaved = (screen: ScreenProps<Params>) => <RecordSaved {...screen} list="vio/goods-info/goods" />;

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/result',
  component: ProductSaved,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
