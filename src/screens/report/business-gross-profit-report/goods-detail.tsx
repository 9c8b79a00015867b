import { useBusinessGrossProfit } from '#/screens/report/business-gross-profit-report/businessGrossProfit';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { DetailScreen } from '#/trade/report/DetailScreen';
import { byGoods } from '#/trade/report/groups';
import type { ShownReport } from '#/trade/report/report';

export type Params = Partial<ShownReport>;

/** Shows the goods of a category or of a department. */
const GoodsOfRow = (props: ScreenProps<Params>) => (
  <DetailScreen
    {...props}
    report={{ ...useBusinessGrossProfit(), groups: [byGoods()] }}
    multiBranch={false}
    hideGroups
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'report/business-gross-profit-report/goods-detail',
  component: GoodsOfRow,
  options: ({ route }) => ({ title: route.params.title ?? '' }),
});
