import { MultiSelect } from '#/components/picker/MultiSelect';
import { getPayLogTypes } from '#/services/fund/trelixPayLogService';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';

export const StackScreen = defineScreen({
  name: 'fund/transactions/pay-types',
  component: MultiSelect.create<Option>(async () =>
    (await getPayLogTypes()).map(({ name }) => ({ value: name, label: name })),
  ),
  options: { title: $t({ defaultMessage: '选择支付方式' }) },
});
