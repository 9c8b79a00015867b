import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { amountOffer } from '#/trade/till/promotion/amountOffer';
import { PromotionList } from '#/trade/till/promotion/PromotionList';

export const StackScreen = defineScreen({
  name: 'retail/pos-excess-price/orders',
  component: ({ navigation }) => <PromotionList navigation={navigation} kind={amountOffer} />,
  options: { title: $t({ defaultMessage: '超额折扣列表' }) },
});
