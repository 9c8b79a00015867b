import { useState } from 'react';
import { SubmitFooter } from '#/components/button/SubmitFooter';
import type { FilterField } from '#/components/filter/filterField';
import { useDebounce } from '#/components/hooks/useDebounce';
import { useFilter } from '#/components/hooks/useFilter';
import { useLoad } from '#/components/hooks/useLoad';
import { useSelection } from '#/components/hooks/useSelection';
import { CheckAll } from '#/components/input/CheckAll';
import { SearchBar } from '#/components/list/SearchBar';
import { SearchBarFilter } from '#/components/list/SearchBarFilter';
import { VirtualList } from '#/components/list/VirtualList';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { AppUserLines, findsUser } from '#/components/picker/appUsers';
import { ChoiceRow } from '#/components/picker/ChoiceRow';
import { ChosenCount } from '#/components/text/ChosenCount';
import { branchesField } from '#/documents/list/filterFields';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { type AppUser, getUsers } from '#/services/partners/partners';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';

interface BranchChoice {
  branches: Option<number>[];
}

const nowhere: BranchChoice = { branches: [] };

const fields = (): FilterField<BranchChoice>[] => [branchesField()];

export interface Params {
  value?: AppUser[];
  onChange: (chosen: AppUser[]) => void;
}

function NewUsers({ navigation, route }: ScreenProps<Params>) {
  const { value = [], onChange } = route.params;
  const chosen = useSelection(value, ({ appUserNum }) => appUserNum);
  const users = useLoad(() => getUsers());
  const [text, setText] = useState('');
  const search = useDebounce(setText, 300);
  const { state, modal, toggleModal } = useFilter({ defaultValue: nowhere, data: fields() });

  const isShown = (user: AppUser) =>
    findsUser(user, text) &&
    (!state.branches.length || state.branches.some(({ value: branchNum }) => branchNum === user.branchNum));
  const shown = users.data?.filter(isShown) ?? [];
  const hasAll = chosen.hasAll(shown);

  const confirm = () => {
    onChange(chosen.items);
    navigation.goBack();
  };

  return (
    <Page>
      <SearchBar
        placeholder={$t({ defaultMessage: '输入用户名称/门店名称/角色名称查询' })}
        onChange={search}
        right={<SearchBarFilter onPress={toggleModal} />}
      />
      <Loaded from={users}>
        {() => (
          <VirtualList<AppUser>
            data={shown}
            extraData={chosen.items}
            keyExtractor={({ appUserNum, appUserCode }) => `${appUserNum}${appUserCode}`}
            ListEmptyComponent={<NoData />}
            renderItem={({ item }) => (
              <ChoiceRow multiple chosen={chosen.has(item)} onPress={() => chosen.press(item)}>
                <AppUserLines user={item} />
              </ChoiceRow>
            )}
          />
        )}
      </Loaded>
      <SubmitFooter
        left={
          <CheckAll
            checked={hasAll}
            // Before the users have loaded, a press would clear the message's receivers.
            disabled={!users.data}
            onPress={() => chosen.choose(hasAll ? [] : shown)}
          />
        }
        center={<ChosenCount count={chosen.items.length} />}
        right={$t({ defaultMessage: '确定' })}
        onSubmit={confirm}
      />
      {modal}
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'message/new-users',
  component: NewUsers,
  options: { title: $t({ defaultMessage: '选择用户' }) },
});
