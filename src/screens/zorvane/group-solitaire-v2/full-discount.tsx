import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { FullDiscount, type GroupParams } from '#/trade/mall/group/groupParts';

export type Params = GroupParams;

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/group-solitaire-v2/full-discount',
  component: FullDiscount,
  options: { title: $t({ defaultMessage: '满减优惠' }) },
});
