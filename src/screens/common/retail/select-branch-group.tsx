import { MultiSelect } from '#/components/picker/MultiSelect';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import { type BranchGroup, branchGroupFind } from '#/trade/till/retailBusinessService';

const SelectBranchGroups = MultiSelect.create<BranchGroup>(() => branchGroupFind({}), {
  placeholder: () => $t({ defaultMessage: '输入分组名称查询' }),
  keyExtractor: ({ branch_group_num }) => branch_group_num,
  labelExtractor: ({ branch_group_name }) => branch_group_name,
  filter: ({ branch_group_name }, text) => mentions(text, branch_group_name),
});

export const StackScreen = defineScreen({
  name: 'common/retail/select-branch-group',
  component: SelectBranchGroups,
  options: { title: $t({ defaultMessage: '选择门店分组' }) },
});
