import { MultiSelect } from '#/components/MultiSelect';
import { OrderFid } from '#/components/OrderFid';
import { Text } from '#/components/Text';
import { $t } from '#/services/intl';
import { defineScreen } from '#/services/screenDefinition';
import { type AgreementQuery, getOrders, type SupplierAgreement } from '#/services/supplierAgreementService';

const SelectSupplierAgreements = MultiSelect.create<SupplierAgreement, AgreementQuery>(getOrders, {
  placeholder: () => $t({ defaultMessage: '输入合同名称或者编号查询' }),
  keyExtractor: ({ supplierAgreementNo }) => supplierAgreementNo,
  labelExtractor: ({ agreementName }) => agreementName,
  filter: ({ agreementName, supplierAgreementNo }, text) =>
    agreementName.includes(text) || supplierAgreementNo.includes(text),
  renderItem: ({ agreementName, supplierAgreementNo }) => (
    <>
      <OrderFid>{supplierAgreementNo}</OrderFid>
      <Text size="h4" color="light">
        {agreementName}
      </Text>
    </>
  ),
});

export const StackScreen = defineScreen({
  name: 'common/select-supplier-agreements',
  component: SelectSupplierAgreements,
  options: { title: $t({ defaultMessage: '选择合同' }) },
});
