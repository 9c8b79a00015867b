import { MultiSelect } from '#/components/picker/MultiSelect';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import { isRoleFor, type PosRole, systemRoleFindForAppuser } from '#/trade/till/account/systemRoleService';

const SelectRoles = MultiSelect.create<PosRole, { branch_num?: number }>(
  async ({ branch_num }) => (await systemRoleFindForAppuser()).filter((role) => isRoleFor(branch_num, role)),
  {
    placeholder: () => $t({ defaultMessage: '输入角色名称查询' }),
    keyExtractor: ({ system_role_num }) => system_role_num,
    labelExtractor: ({ system_role_name }) => system_role_name,
    filter: ({ system_role_name }, text) => mentions(text, system_role_name),
  },
);

export const StackScreen = defineScreen({
  name: 'common/retail/select-pos-role',
  component: SelectRoles,
  options: { title: $t({ defaultMessage: '选择前台角色' }) },
});
