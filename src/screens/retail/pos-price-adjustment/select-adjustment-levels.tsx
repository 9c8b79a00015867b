import { MultiSelect } from '#/components/picker/MultiSelect';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { offeredLevelOptions } from '#/trade/till/priceAdjustment/pickers';

export const StackScreen = defineScreen({
  name: 'retail/pos-price-adjustment/select-adjustment-levels',
  component: MultiSelect.create(offeredLevelOptions),
  options: { title: $t({ defaultMessage: '选择调整级别' }) },
});
