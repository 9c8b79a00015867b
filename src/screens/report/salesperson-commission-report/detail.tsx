import { commissionReport } from '#/screens/report/salesperson-commission-report/commission';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DetailScreen } from '#/trade/report/DetailScreen';
import type { ShownReport } from '#/trade/report/report';
import { salespersonFilter } from '#/trade/report/usualFilters';

export type Params = Partial<ShownReport>;

const Commissions = (props: ScreenProps<Params>) => (
  <DetailScreen {...props} report={{ ...commissionReport(), filters: [salespersonFilter('soldBys')] }} />
);

export const StackScreen = defineScreen<Params>({
  name: 'report/salesperson-commission-report/detail',
  component: Commissions,
  options: { title: $t({ defaultMessage: '销售员提成' }) },
});
