import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { ItemParams } from '#/trade/mall/activity/editPart';
import { FriendPrice } from '#/trade/mall/group/FriendPrice';
import type { GroupActivity } from '#/trade/mall/group/groupActivity';

export type Params = ItemParams<GroupActivity>;

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/group-solitaire-v2/wecom-discount',
  component: FriendPrice,
  options: () => ({ title: $t({ defaultMessage: '群友价' }) }),
});
