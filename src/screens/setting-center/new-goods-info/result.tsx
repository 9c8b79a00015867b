import { defineScreen } from '#/services/navigation/screenDefinition';
import { GoodsSaved, type Outcome } from '#/trade/goods/GoodsSaved';

export type Params = Outcome;

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/result',
  component: GoodsSaved,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
