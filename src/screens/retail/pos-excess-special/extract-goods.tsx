import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ClearPromoted, ExceptedGoods } from '#/trade/till/promotion/PromotionGoods';
import { quantityOffer } from '#/trade/till/promotion/quantityOffer';

export interface Params {
  doc: string | undefined;
}

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-excess-special/extract-goods',
  component: () => <ExceptedGoods kind={quantityOffer} />,
  options: { title: $t({ defaultMessage: '设置例外商品' }), headerRight: () => <ClearPromoted kind={quantityOffer} /> },
});
