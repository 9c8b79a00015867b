import { AppUserLines, findsUser } from '#/components/picker/appUsers';
import { MultiSelect } from '#/components/picker/MultiSelect';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { type AppUser, getUsers } from '#/services/partners/partners';
import { $t } from '#/services/text/intl';

const SelectUsers = MultiSelect.create<AppUser, { branchNums?: string }>((query) => getUsers(query), {
  placeholder: () => $t({ defaultMessage: '输入用户名称/门店名称/角色名称查询' }),
  keyExtractor: ({ appUserNum }) => appUserNum,
  labelExtractor: ({ appUserName }) => appUserName,
  filter: findsUser,
  renderItem: (user) => <AppUserLines user={user} />,
});

export const StackScreen = defineScreen({
  name: 'common/select-users',
  component: SelectUsers,
  options: { title: $t({ defaultMessage: '选择用户' }) },
});
