import { MultiSelect } from '#/components/picker/MultiSelect';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { noticeOptions } from '#/trade/till/priceAdjustment/pickers';

export const StackScreen = defineScreen({
  name: 'retail/pos-price-adjustment/select-notice-time-types',
  component: MultiSelect.create(noticeOptions),
  options: { title: $t({ defaultMessage: '选择通知时间' }) },
});
