import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type SaleLineParams, SaleLineScreen } from '#/trade/wholesale/sale/SaleLine';

export type Params = SaleLineParams;

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale-out/detail',
  component: SaleLineScreen,
  options: { title: $t({ defaultMessage: '商品详情' }) },
});
