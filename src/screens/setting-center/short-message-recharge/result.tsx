import { type Outcome, RecordSaved } from '#/documents/RecordSaved';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';

export type Params = Outcome;

const MessagesBought = (screen: ScreenProps<Params>) => (
  <RecordSaved {...screen} list="setting-center/short-message-recharge/list" />
);

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/short-message-recharge/result',
  component: MessagesBought,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
