import { MultiSelect } from '#/components/picker/MultiSelect';
import { convertCase } from '#/services/http/convertCase';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { mentions } from '#/services/text/mentions';
import { branchesWithTills } from '#/trade/till/branchesWithTills';
import type { RetailBranch } from '#/trade/till/retailPickers';

const SelectBranches = MultiSelect.create<RetailBranch>(() => convertCase<RetailBranch>(branchesWithTills()), {
  placeholder: () => $t({ defaultMessage: '输入区域名称或门店名称搜索' }),
  keyExtractor: ({ branch_num }) => branch_num,
  labelExtractor: ({ branch_code, branch_name }) => joined('|', branch_code, branch_name),
  filter: ({ branch_region_name, branch_name }, text) => mentions(text, branch_region_name, branch_name),
});

export const StackScreen = defineScreen({
  name: 'common/retail/select-branches',
  component: SelectBranches,
  options: { title: $t({ defaultMessage: '选择门店' }) },
});
