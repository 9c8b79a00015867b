import { MultiSelect } from '#/components/MultiSelect';
import { Text } from '#/components/Text';
import { type AppUser, getUsers } from '#/services/commonService/partners';
import { $t } from '#/services/intl';
import { defineScreen } from '#/services/screenDefinition';

/** Where a user works and as what. */
const post = ({ branchName, systemRoleName }: AppUser) => [branchName, systemRoleName].filter(Boolean);

const SelectUsers = MultiSelect.create<AppUser, { branchNums?: string }>((query) => getUsers(query), {
  placeholder: () => $t({ defaultMessage: '输入用户名称/门店名称/角色名称查询' }),
  keyExtractor: ({ appUserNum }) => appUserNum,
  labelExtractor: ({ appUserName }) => appUserName,
  filter: (user, text) => [user.appUserName, ...post(user)].some((name) => name?.includes(text)),
  renderItem: (user) => (
    <>
      <Text size="h3" color="dark">
        {user.appUserName}
      </Text>
      <Text size="h4" color="light">
        {post(user).join(' · ')}
      </Text>
    </>
  ),
});

export const StackScreen = defineScreen({
  name: 'common/select-users',
  component: SelectUsers,
  options: { title: $t({ defaultMessage: '选择用户' }) },
});
