import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { activity } from '#/trade/till/promotion/activity';
import { PromotionItem, type PromotionItemParams } from '#/trade/till/promotion/PromotionItem';

export type Params = PromotionItemParams;

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-promote-activities/item',
  component: ({ navigation, route }) => <PromotionItem kind={activity} navigation={navigation} {...route.params} />,
  options: { title: $t({ defaultMessage: '商品详情' }) },
});
