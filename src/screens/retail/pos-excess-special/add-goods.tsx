import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ClearPromoted, PromotionGoods } from '#/trade/till/promotion/PromotionGoods';
import { quantityOffer } from '#/trade/till/promotion/quantityOffer';

export interface Params {
  doc: string | undefined;
}

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-excess-special/add-goods',
  component: () => <PromotionGoods kind={quantityOffer} />,
  options: { title: $t({ defaultMessage: '设置商品' }), headerRight: () => <ClearPromoted kind={quantityOffer} /> },
});
