import { MultiSelect } from '#/components/picker/MultiSelect';
import type { RequestTemplate } from '#/services/goods/goodsInfo';
import { getRequestTemplates } from '#/services/goods/goodsInfoService';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';

const RequestTemplates = MultiSelect.create<RequestTemplate, { branchNum?: number }>(getRequestTemplates, {
  placeholder: () => $t({ defaultMessage: '输入要货模板名称搜索' }),
  keyExtractor: ({ requestTemplateNum }) => requestTemplateNum,
  labelExtractor: ({ branchItemName }) => branchItemName,
  filter: ({ branchItemName }, text) => mentions(text, branchItemName),
});

export const StackScreen = defineScreen({
  name: 'vio/goods-info/request-templates',
  component: RequestTemplates,
  options: { title: $t({ defaultMessage: '要货模板' }) },
});
