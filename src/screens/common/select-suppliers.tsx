import { createSearchChooser } from '#/components/picker/searchPickers';
import { paging } from '#/services/http/paging';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { getSuppliers, type Supplier } from '#/services/partners/partners';
import { $t } from '#/services/text/intl';

const SelectSuppliers = createSearchChooser<Supplier>({
  fetch: ({ page, limit, keywords }) => getSuppliers({ ...paging(page, limit), queryWord: keywords }),
  keyOf: ({ supplierNum }) => supplierNum,
  renderItem: ({ supplierName }) => supplierName,
});

export const StackScreen = defineScreen({
  name: 'common/select-suppliers',
  component: SelectSuppliers,
  options: { title: $t({ defaultMessage: '选择供应商' }) },
});
