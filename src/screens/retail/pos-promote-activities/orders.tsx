import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { activity } from '#/trade/till/promotion/activity';
import { PromotionList } from '#/trade/till/promotion/PromotionList';

export const StackScreen = defineScreen({
  name: 'retail/pos-promote-activities/orders',
  component: ({ navigation }) => <PromotionList navigation={navigation} kind={activity} />,
  options: { title: $t({ defaultMessage: '促销特价列表' }) },
});
