import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ArrivalList, type ArrivalParams } from '#/trade/mall/arrival/ArrivalList';
import { qualityArrival } from '#/trade/mall/arrival/arrivalKind';

export type Params = ArrivalParams;

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-hht/distribution',
  component: (screen: ScreenProps<Params>) => <ArrivalList {...screen} kind={qualityArrival} />,
  options: { title: $t({ defaultMessage: '好货团收货' }) },
});
