import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { activity } from '#/trade/till/promotion/activity';
import { PromotionDetail, type PromotionDetailParams } from '#/trade/till/promotion/PromotionDetail';

export type Params = Pick<PromotionDetailParams, 'id'>;

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-promote-activities/detail',
  component: ({ navigation, route }) => <PromotionDetail navigation={navigation} kind={activity} {...route.params} />,
  options: { title: $t({ defaultMessage: '促销特价详情' }) },
});
