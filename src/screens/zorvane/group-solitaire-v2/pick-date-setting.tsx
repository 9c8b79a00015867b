import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type PickDateParams, PickDateSetting } from '#/trade/mall/activity/PickDateSetting';

export type Params = PickDateParams;

/** When the goods of a group chain are fetched. */
export const StackScreen = defineScreen<Params>({
  name: 'zorvane/group-solitaire-v2/pick-date-setting',
  component: PickDateSetting,
  options: () => ({ title: $t({ defaultMessage: '提货时间' }) }),
});
