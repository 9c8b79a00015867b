import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { ItemParams } from '#/trade/mall/activity/editPart';
import { FirstDiscount } from '#/trade/mall/group/FirstDiscount';
import type { GroupActivity } from '#/trade/mall/group/groupActivity';

export type Params = ItemParams<GroupActivity>;

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/group-solitaire-v2/first-discount',
  component: FirstDiscount,
  options: () => ({ title: $t({ defaultMessage: '新人首单优惠' }) }),
});
