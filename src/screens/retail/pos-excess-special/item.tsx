import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { PromotionItem, type PromotionItemParams } from '#/trade/till/promotion/PromotionItem';
import { quantityOffer } from '#/trade/till/promotion/quantityOffer';

export type Params = PromotionItemParams;

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-excess-special/item',
  component: ({ navigation, route }) => (
    <PromotionItem kind={quantityOffer} navigation={navigation} {...route.params} />
  ),
  options: { title: $t({ defaultMessage: '商品详情' }) },
});
