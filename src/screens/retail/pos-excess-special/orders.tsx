import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { PromotionList } from '#/trade/till/promotion/PromotionList';
import { quantityOffer } from '#/trade/till/promotion/quantityOffer';

export const StackScreen = defineScreen({
  name: 'retail/pos-excess-special/orders',
  component: ({ navigation }) => <PromotionList navigation={navigation} kind={quantityOffer} />,
  options: { title: $t({ defaultMessage: '超量特价列表' }) },
});
