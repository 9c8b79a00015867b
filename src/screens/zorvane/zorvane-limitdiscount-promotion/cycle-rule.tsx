import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { CycleDaysPage, type CycleParams } from '#/trade/mall/activity/CycleDaysPage';

export type Params = CycleParams;

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-limitdiscount-promotion/cycle-rule',
  component: CycleDaysPage,
  options: { title: $t({ defaultMessage: '重复类型' }) },
});
