import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ArrivalList, type ArrivalParams } from '#/trade/mall/arrival/ArrivalList';
import { chainArrival } from '#/trade/mall/arrival/arrivalKind';

export type Params = ArrivalParams;

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/group-solitaire-v2/distribution',
  component: (screen: ScreenProps<Params>) => <ArrivalList {...screen} kind={chainArrival} />,
  options: { title: $t({ defaultMessage: '门店活动确认' }) },
});
