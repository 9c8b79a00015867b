import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { type FundOutcome, FundResult } from '#/trade/fund/FundResult';

export type Params = Omit<FundOutcome, 'actions'>;

const AccountResult = (props: ScreenProps<Params>) => <FundResult {...props} list="fund/accounts/orders" />;

export const StackScreen = defineScreen({
  name: 'fund/accounts/result',
  component: AccountResult,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
