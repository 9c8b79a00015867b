import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { activity } from '#/trade/till/promotion/activity';
import { ClearPromoted, PromotionGoods } from '#/trade/till/promotion/PromotionGoods';

export interface Params {
  doc: string | undefined;
}

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-promote-activities/add-goods',
  component: () => <PromotionGoods kind={activity} />,
  options: { title: $t({ defaultMessage: '设置商品' }), headerRight: () => <ClearPromoted kind={activity} /> },
});
