import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { FriendPrice, type GroupParams } from '#/trade/mall/group/groupParts';

export type Params = GroupParams;

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/group-solitaire-v2/wecom-discount',
  component: FriendPrice,
  options: { title: $t({ defaultMessage: '群友价' }) },
});
