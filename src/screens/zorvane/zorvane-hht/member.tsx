import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type GroupParams, MemberDiscount } from '#/trade/mall/group/groupParts';

export type Params = GroupParams;

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-hht/member',
  component: MemberDiscount,
  options: { title: $t({ defaultMessage: '会员特权价' }) },
});
