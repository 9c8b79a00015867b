import { useDistributionSale } from '#/screens/report/distribution-sale-report/distributionSale';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { DetailScreen } from '#/trade/report/DetailScreen';
import { byGoods } from '#/trade/report/groups';
import type { ShownReport } from '#/trade/report/report';

export type Params = Partial<ShownReport>;

/** Shows the goods of a branch or of a category. */
const GoodsOfRow = (props: ScreenProps<Params>) => (
  <DetailScreen {...props} report={useDistributionSale([byGoods()])} multiBranch={false} hideGroups />
);

export const StackScreen = defineScreen<Params>({
  name: 'report/distribution-sale-report/goods-detail',
  component: GoodsOfRow,
  options: ({ route }) => ({ title: route.params.title ?? '' }),
});
