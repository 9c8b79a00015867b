import { createSearchPicker } from '#/components/picker/searchPickers';
import { paging } from '#/services/http/paging';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { getSuppliers, type Supplier, type SupplierQuery } from '#/services/partners/partners';
import { $t } from '#/services/text/intl';

export interface Params {
  /** The filters of the suppliers, such as a branch or shared ones. */
  params?: SupplierQuery;
}

const SelectSupplier = createSearchPicker<Supplier, Params>({
  fetch: ({ page, limit, keywords }, { params }) =>
    getSuppliers({ ...paging(page, limit), queryWord: keywords, ...params }),
  keyOf: ({ supplierNum }) => supplierNum,
  renderItem: ({ supplierName }) => supplierName,
});

export const StackScreen = defineScreen({
  name: 'common/select-supplier',
  component: SelectSupplier,
  options: { title: $t({ defaultMessage: '选择供应商' }) },
});
