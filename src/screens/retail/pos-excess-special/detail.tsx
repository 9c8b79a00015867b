import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { PromotionDetail, type PromotionDetailParams } from '#/trade/till/promotion/PromotionDetail';
import { quantityOffer } from '#/trade/till/promotion/quantityOffer';

export type Params = PromotionDetailParams;

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-excess-special/detail',
  component: ({ navigation, route }) => (
    <PromotionDetail navigation={navigation} kind={quantityOffer} {...route.params} />
  ),
  options: ({ route }) => ({
    title: route.params.isFromAnalysis ? route.params.id : $t({ defaultMessage: '超量特价详情' }),
  }),
});
