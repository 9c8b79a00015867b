import { MultiSelect } from '#/components/picker/MultiSelect';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import type { BusinessScopeRecord } from '#/trade/goods/company/companyGoods';
import { getProductBusinessScopeList } from '#/trade/goods/company/newGoodsInfoService';

/** The owner of the scopes. */
interface Range {
  center_branch_flag?: boolean;
  branch_id?: number;
}

export interface Params extends Range {
  value?: BusinessScopeRecord[];
  editable?: boolean;
  onChange: (chosen: BusinessScopeRecord[]) => void;
}

const BusinessScopes = MultiSelect.create<BusinessScopeRecord, Range>(
  (query) => getProductBusinessScopeList({ ...query, page: 1, size: 100_000 }),
  {
    placeholder: () => $t({ defaultMessage: '输入经营范围名称搜索' }),
    keyExtractor: ({ id }) => id,
    labelExtractor: ({ business_scope_name }) => business_scope_name,
    filter: ({ business_scope_name }, text) => mentions(text, business_scope_name),
  },
);

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/business-scopes',
  component: BusinessScopes,
  options: { title: $t({ defaultMessage: '选择经营范围' }) },
});
