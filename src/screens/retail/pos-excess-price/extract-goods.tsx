import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { amountOffer } from '#/trade/till/promotion/amountOffer';
import { ClearPromoted, ExceptedGoods } from '#/trade/till/promotion/PromotionGoods';

export interface Params {
  doc: string | undefined;
}

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-excess-price/extract-goods',
  component: () => <ExceptedGoods kind={amountOffer} />,
  options: { title: $t({ defaultMessage: '设置例外商品' }), headerRight: () => <ClearPromoted kind={amountOffer} /> },
});
