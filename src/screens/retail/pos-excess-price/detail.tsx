import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { amountOffer } from '#/trade/till/promotion/amountOffer';
import { PromotionDetail, type PromotionDetailParams } from '#/trade/till/promotion/PromotionDetail';

export type Params = PromotionDetailParams;

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-excess-price/detail',
  component: ({ navigation, route }) => (
    <PromotionDetail navigation={navigation} kind={amountOffer} {...route.params} />
  ),
  options: ({ route }) => ({
    title: route.params.isFromAnalysis ? route.params.id : $t({ defaultMessage: '超额折扣详情' }),
  }),
});
