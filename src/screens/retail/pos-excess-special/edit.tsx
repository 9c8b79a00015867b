import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { PromotionEditor } from '#/trade/till/promotion/PromotionEditor';
import { quantityOffer } from '#/trade/till/promotion/quantityOffer';

export interface Params {
  /** The promotion to edit, which isn't audited yet. Absent for a new one. */
  id?: string;
}

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-excess-special/edit',
  component: ({ navigation, route }) => (
    <PromotionEditor navigation={navigation} kind={quantityOffer} id={route.params?.id} />
  ),
  options: { title: $t({ defaultMessage: '超量特价' }) },
});
