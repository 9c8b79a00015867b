import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type PickDateParams, PickDateSetting } from '#/trade/mall/activity/PickDateSetting';

export type Params = PickDateParams;

/** When the goods of a quality group are fetched. */
export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-hht/pick-date-setting',
  component: (screen: ScreenProps<Params>) => <PickDateSetting {...screen} hasTime />,
  options: () => ({ title: $t({ defaultMessage: '提货时间' }) }),
});
