import { createSearchChooser } from '#/components/picker/searchPickers';
import { getSuppliers, type Supplier } from '#/services/commonService/partners';
import { $t } from '#/services/intl';
import { paging } from '#/services/paging';
import { defineScreen } from '#/services/screenDefinition';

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
