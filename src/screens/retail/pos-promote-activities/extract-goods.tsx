import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { activity } from '#/trade/till/promotion/activity';
import { ClearPromoted, ExceptedGoods } from '#/trade/till/promotion/PromotionGoods';

export interface Params {
  doc: string | undefined;
}

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-promote-activities/extract-goods',
  component: () => <ExceptedGoods kind={activity} />,
  options: { title: $t({ defaultMessage: '设置例外商品' }), headerRight: () => <ClearPromoted kind={activity} /> },
});
