import { MultiSelect } from '#/components/picker/MultiSelect';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import { posPaymentTypesRead, type TillPaymentType } from '#/trade/till/retailBusinessService';

const SelectPaymentTypes = MultiSelect.create<TillPaymentType>(
  async () => (await posPaymentTypesRead())?.payment_types ?? [],
  {
    keyExtractor: ({ payment_type_name }) => payment_type_name,
    labelExtractor: ({ payment_type_name }) => payment_type_name,
    filter: ({ payment_type_name }, text) => mentions(text, payment_type_name),
  },
);

export const StackScreen = defineScreen({
  name: 'common/retail/select-payment-types',
  component: SelectPaymentTypes,
  options: { title: $t({ defaultMessage: '选择支付类型' }) },
});
