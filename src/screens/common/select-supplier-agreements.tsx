import { OrderFid } from '#/components/goods/OrderFid';
import { MultiSelect } from '#/components/picker/MultiSelect';
import { Text } from '#/components/text/Text';
import { defineScreen } from '#/services/navigation/screenDefinition';
import {
  type AgreementQuery,
  getSupplierAgreements,
  type SupplierAgreement,
} from '#/services/partners/supplierAgreementService';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';

const SelectSupplierAgreements = MultiSelect.create<SupplierAgreement, AgreementQuery>(getSupplierAgreements, {
  placeholder: () => $t({ defaultMessage: '输入合同名称或者编号查询' }),
  keyExtractor: ({ supplierAgreementNo }) => supplierAgreementNo,
  labelExtractor: ({ agreementName }) => agreementName,
  filter: ({ agreementName, supplierAgreementNo }, text) => mentions(text, agreementName, supplierAgreementNo),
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
