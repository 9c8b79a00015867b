import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { ItemParams } from '#/trade/mall/activity/editPart';
import { FullDiscount } from '#/trade/mall/group/FullDiscount';
import type { GroupActivity } from '#/trade/mall/group/groupActivity';

export type Params = ItemParams<GroupActivity>;

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-hht/full-discount',
  component: FullDiscount,
  options: () => ({ title: $t({ defaultMessage: '满减优惠' }) }),
});
