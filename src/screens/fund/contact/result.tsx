import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { type FundOutcome, FundResult } from '#/trade/fund/FundResult';

export type Params = FundOutcome;

const AccountResult = (props: ScreenProps<Params>) => <FundResult {...props} list="fund/contact/list" />;

export const StackScreen = defineScreen({
  name: 'fund/contact/result',
  component: AccountResult,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
