import { MultiSelect } from '#/components/picker/MultiSelect';
import { getManagementTemplates, type ManagementTemplate } from '#/services/goods/goodsService';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';

const ManagementTemplates = MultiSelect.create<ManagementTemplate, { branchNums?: string }>(getManagementTemplates, {
  placeholder: () => $t({ defaultMessage: '输入经营范围名称搜索' }),
  keyExtractor: ({ managementTemplateNum }) => managementTemplateNum,
  labelExtractor: ({ managementTemplateName }) => managementTemplateName,
  filter: ({ managementTemplateName }, text) => mentions(text, managementTemplateName),
});

export const StackScreen = defineScreen({
  name: 'vio/goods-info/manage-templates',
  component: ManagementTemplates,
  options: { title: $t({ defaultMessage: '经营范围' }) },
});
