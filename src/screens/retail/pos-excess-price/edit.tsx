import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { amountOffer } from '#/trade/till/promotion/amountOffer';
import { PromotionEditor } from '#/trade/till/promotion/PromotionEditor';

export interface Params {
  /** The promotion to edit, which isn't audited yet. Absent for a new one. */
  id?: string;
}

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-excess-price/edit',
  component: ({ navigation, route }) => (
    <PromotionEditor navigation={navigation} kind={amountOffer} id={route.params?.id} />
  ),
  options: { title: $t({ defaultMessage: '超额折扣' }) },
});
