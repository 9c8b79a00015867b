import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { GoodsSaved, type Outcome } from '#/trade/goods/GoodsSaved';

export type Params = Outcome;

const ApplicationDecided = (screen: ScreenProps<Params>) => (
  <GoodsSaved {...screen} list="setting-center/new-product-application/list" />
);

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-product-application/result',
  component: ApplicationDecided,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
