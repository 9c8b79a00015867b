import { MultiSelect } from '#/components/picker/MultiSelect';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import type { RequestTemplateRecord } from '#/trade/goods/company/companyGoods';
import { getVioRequestTemplateList } from '#/trade/goods/company/newGoodsInfoService';

export interface Params {
  value?: RequestTemplateRecord[];
  editable?: boolean;
  onChange: (chosen: RequestTemplateRecord[]) => void;
}

const RequestTemplates = MultiSelect.create<RequestTemplateRecord>(() => getVioRequestTemplateList(), {
  placeholder: () => $t({ defaultMessage: '输入要货模板名称搜索' }),
  keyExtractor: ({ request_template_num }) => request_template_num,
  labelExtractor: ({ branch_item_name }) => branch_item_name,
  filter: ({ branch_item_name }, text) => mentions(text, branch_item_name),
});

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/request-order-templates',
  component: RequestTemplates,
  options: { title: $t({ defaultMessage: '选择要货模板' }) },
});
