import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type ClaimLineParams, ClaimLineScreen } from '#/trade/wholesale/claim/ClaimLine';

export type Params = ClaimLineParams;

export const StackScreen = defineScreen<Params>({
  name: 'dealer/inner-order-edit',
  component: ClaimLineScreen,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
