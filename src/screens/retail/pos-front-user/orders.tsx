import { useRef } from 'react';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import type { ListViewRef } from '#/components/list/ListView';
import { confirm } from '#/components/overlay/ask';
import { DocumentList } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { type Step, useSteps } from '#/documents/steps';
import { getBranchesRange } from '#/services/branch/branchRange';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { accountBranchText } from '#/trade/till/account/accountBranchText';
import { mayDeleteAccounts, mayEditAccounts } from '#/trade/till/account/accountRights';
import { appUserDelete, appUserPage, type SavedFrontUser } from '#/trade/till/account/frontUserService';
import { retailBranchesField } from '#/trade/till/retailBranchesField';

interface Filter {
  branches?: Option<number>[];
}

/** Shows the accounts of cashiers. */
function FrontUsers({ navigation }: ScreenProps) {
  useHeaderActions(navigation, [
    {
      title: $t({ defaultMessage: '新增' }),
      disabled: !mayEditAccounts(),
      onPress: () => navigation.navigate('retail/pos-front-user/edit'),
    },
  ]);
  const list = useRef<ListViewRef<SavedFrontUser>>(null);
  const take = useSteps(() => void list.current?.renew());
  const removal: Step<SavedFrontUser> = {
    text: $t({ defaultMessage: '删除' }),
    isOffered: mayDeleteAccounts,
    checks: [() => confirm($t({ defaultMessage: '请确认是否删除此用户?' }), { title: $t({ defaultMessage: '删除' }) })],
    act: ({ app_user_num }) => appUserDelete({ app_user_num }),
  };
  return (
    <DocumentList<SavedFrontUser, Filter>
      ref={list}
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '请输入代码、名称查询' }) }}
      filter={{ defaultValue: {}, data: [retailBranchesField($t({ defaultMessage: '门店' }))] }}
      fetch={({ keywords, filter, page, limit }) =>
        appUserPage({
          keywords,
          branch_nums: getBranchesRange(filter.branches),
          page_number: page,
          page_size: limit,
        })
      }
      keyExtractor={({ app_user_num }) => String(app_user_num)}
      renderItem={({ app_user_num, app_user_name, system_role, branch }) => (
        <DocumentRow
          number={app_user_name}
          tags={[{ type: 'primary', text: $t({ defaultMessage: '前台用户' }) }]}
          facts={[
            [$t({ defaultMessage: '角色：' }), system_role?.system_role_name],
            [$t({ defaultMessage: '门店：' }), accountBranchText(branch)],
          ]}
          onPress={() => navigation.navigate('retail/pos-front-user/detail', { id: app_user_num })}
        />
      )}
      swipe={(user) =>
        removal.isOffered(user) ? [{ text: removal.text, onPress: () => void take(removal, user) }] : []
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'retail/pos-front-user/orders',
  component: FrontUsers,
  options: { title: $t({ defaultMessage: '前台用户管理' }) },
});
