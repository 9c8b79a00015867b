import { MultiSelect } from '#/components/picker/MultiSelect';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { weekdayOptions } from '#/trade/till/promotion/weekdays';

export const StackScreen = defineScreen({
  name: 'retail/pos-promote-activities/select-week',
  component: MultiSelect.create(weekdayOptions),
  options: { title: $t({ defaultMessage: '选择星期' }) },
});
