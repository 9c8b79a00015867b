import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { activity } from '#/trade/till/promotion/activity';
import { PromotionEditor } from '#/trade/till/promotion/PromotionEditor';

export interface Params {
  /** The promotion to edit, which isn't audited yet. Absent for a new one. */
  id?: string;
}

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-promote-activities/edit',
  component: ({ navigation, route }) => (
    <PromotionEditor navigation={navigation} kind={activity} id={route.params?.id} />
  ),
  options: { title: $t({ defaultMessage: '促销特价' }) },
});
