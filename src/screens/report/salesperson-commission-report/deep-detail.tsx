import { commissionGoodsReport } from '#/screens/report/salesperson-commission-report/commission';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DetailScreen } from '#/trade/report/DetailScreen';
import type { ShownReport } from '#/trade/report/report';

export type Params = Partial<ShownReport>;

const CommissionGoods = (props: ScreenProps<Params>) => (
  <DetailScreen {...props} report={commissionGoodsReport()} hideGroups hasFilter={false} />
);

export const StackScreen = defineScreen<Params>({
  name: 'report/salesperson-commission-report/deep-detail',
  component: CommissionGoods,
  options: ({ route }) => ({ title: route.params?.title || $t({ defaultMessage: '销售员提成' }) }),
});
