import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { FirstDiscount, type GroupParams } from '#/trade/mall/group/groupParts';

export type Params = GroupParams;

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-hht/first-discount',
  component: FirstDiscount,
  options: { title: $t({ defaultMessage: '新人首单优惠' }) },
});
