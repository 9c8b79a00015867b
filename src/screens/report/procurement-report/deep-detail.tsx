import { procurementReport } from '#/screens/report/procurement-report/procurement';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { DetailScreen } from '#/trade/report/DetailScreen';
import { byGoods } from '#/trade/report/groups';
import type { ShownReport } from '#/trade/report/report';

export type Params = Partial<ShownReport>;

/** Shows the goods of a category. The level of the category is passed on with it. */
const GoodsOfCategory = (props: ScreenProps<Params>) => (
  <DetailScreen {...props} report={procurementReport([byGoods()])} hideGroups hasFilter={false} />
);

export const StackScreen = defineScreen<Params>({
  name: 'report/procurement-report/deep-detail',
  component: GoodsOfCategory,
  options: ({ route }) => ({ title: route.params.title ?? '' }),
});
