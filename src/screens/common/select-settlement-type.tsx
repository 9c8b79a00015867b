import { MultiSelect } from '#/components/picker/MultiSelect';
import { type FundSettlementType, fetchSettlementTypes } from '#/services/fund/fundPaymentService';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';

const categoryName = (category: string): string =>
  ({
    CHANNEL: $t({ defaultMessage: '渠道业务' }),
    BANK: $t({ defaultMessage: '银行业务' }),
    CASH: $t({ defaultMessage: '现金业务' }),
  })[category] ?? '';

const SelectSettlementType = MultiSelect.create<FundSettlementType>(() => fetchSettlementTypes(), {
  placeholder: () => $t({ defaultMessage: '结算方式名称查询' }),
  keyExtractor: ({ id }) => id,
  labelExtractor: ({ name, category }) => `${name ?? ''}|${categoryName(category)}`,
  filter: ({ name }, text) => mentions(text, name),
});

export const StackScreen = defineScreen({
  name: 'common/select-settlement-type',
  component: SelectSettlementType,
  options: { title: $t({ defaultMessage: '选择结算方式' }) },
});
