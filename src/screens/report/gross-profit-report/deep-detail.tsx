import { DrillScreen } from '#/screens/report/gross-profit-report/DrillScreen';
import type { GrossProfitDrillParams } from '#/screens/report/gross-profit-report/useDrill';
import { defineScreen } from '#/services/navigation/screenDefinition';

export type Params = GrossProfitDrillParams;

export const StackScreen = defineScreen<Params>({
  name: 'report/gross-profit-report/deep-detail',
  component: DrillScreen,
  options: ({ route }) => ({ title: route.params.title ?? '' }),
});
