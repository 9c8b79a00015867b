import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ArrivalList, type ArrivalParams } from '#/trade/mall/arrival/ArrivalList';
import { purchaseArrival } from '#/trade/mall/arrival/arrivalKind';

export type Params = ArrivalParams;

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-grouppurchase-promotion/distribution',
  component: (screen: ScreenProps<Params>) => <ArrivalList {...screen} kind={purchaseArrival} />,
  options: { title: $t({ defaultMessage: '门店商品确认' }) },
});
