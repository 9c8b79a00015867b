import type { PartsParams } from '#/screens/report/branch-operation-report/operationFigures';
import { WayParts } from '#/screens/report/branch-operation-report/WayParts';
import { deposits } from '#/screens/report/branch-operation-report/waysToPay';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export type Params = PartsParams;

const Deposit = (props: ScreenProps<Params>) => <WayParts {...props} money={deposits()} />;

export const StackScreen = defineScreen<Params>({
  name: 'report/branch-operation-report/deposit',
  component: Deposit,
  options: { title: $t({ defaultMessage: '卡存款' }) },
});
