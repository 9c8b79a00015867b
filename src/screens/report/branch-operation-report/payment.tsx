import type { PartsParams } from '#/screens/report/branch-operation-report/operationFigures';
import { WayParts } from '#/screens/report/branch-operation-report/WayParts';
import { receipts } from '#/screens/report/branch-operation-report/waysToPay';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export type Params = PartsParams;

const Payment = (props: ScreenProps<Params>) => <WayParts {...props} money={receipts()} />;

export const StackScreen = defineScreen<Params>({
  name: 'report/branch-operation-report/payment',
  component: Payment,
  options: { title: $t({ defaultMessage: '营业收款' }) },
});
