import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { type FundOutcome, FundResult } from '#/trade/fund/FundResult';

export type Params = Omit<FundOutcome, 'actions'>;

const PaymentResult = (props: ScreenProps<Params>) => <FundResult {...props} list="fund/receipts/orders" />;

export const StackScreen = defineScreen({
  name: 'fund/receipts/result',
  component: PaymentResult,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
