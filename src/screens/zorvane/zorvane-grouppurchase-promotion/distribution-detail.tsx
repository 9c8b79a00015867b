import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ArrivalDetail } from '#/trade/mall/arrival/ArrivalDetail';
import type { ArrivalShop, GroupDistribution } from '#/trade/mall/arrival/arrival';
import { purchaseArrival } from '#/trade/mall/arrival/arrivalKind';

export interface Params {
  goods: GroupDistribution;
  /** The shop that has received the goods. */
  branch?: ArrivalShop;
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-grouppurchase-promotion/distribution-detail',
  component: ({ route: { params } }: ScreenProps<Params>) => (
    <ArrivalDetail kind={purchaseArrival} row={params.goods} branch={params.branch} />
  ),
  options: { title: $t({ defaultMessage: '详情' }) },
});
