import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { amountOffer } from '#/trade/till/promotion/amountOffer';
import { ClearPromoted, PromotionGoods } from '#/trade/till/promotion/PromotionGoods';

export interface Params {
  doc: string | undefined;
}

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-excess-price/add-goods',
  component: () => <PromotionGoods kind={amountOffer} />,
  options: { title: $t({ defaultMessage: '设置商品' }), headerRight: () => <ClearPromoted kind={amountOffer} /> },
});
