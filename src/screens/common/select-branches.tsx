import { useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { SubmitFooter } from '#/components/button/SubmitFooter';
import { useDebounce } from '#/components/hooks/useDebounce';
import { useRequest } from '#/components/hooks/useRequest';
import { useSelection } from '#/components/hooks/useSelection';
import { CheckAll } from '#/components/input/CheckAll';
import { SearchBar } from '#/components/list/SearchBar';
import { SearchBarFilter } from '#/components/list/SearchBarFilter';
import { VirtualList } from '#/components/list/VirtualList';
import { Modal } from '#/components/overlay/Modal';
import { ModalView } from '#/components/overlay/ModalView';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { ChoiceRow } from '#/components/picker/ChoiceRow';
import { Text } from '#/components/text/Text';
import { BranchFilterPanel, useBranchLabels } from '#/screens/common/BranchFilterPanel';
import { type BranchFilter, type BranchOffer, noBranchFilter, passesFilter } from '#/services/branch/branchChoice';
import { getAllBranches } from '#/services/branch/branches';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';

export interface Params {
  branches?: BranchOffer[];
  /** Used if `branches` is missing. */
  value?: BranchOffer[];
  /** The offered branches; those of the user unless given. */
  data?: BranchOffer[];
  multiple?: boolean;
  required?: boolean;
  onChange?: (chosen: BranchOffer[]) => unknown;
}

/** Returns the numbers of the user's branches with a label; undefined without a label. */
async function findLabelled(labelId: number): Promise<ReadonlySet<number> | undefined> {
  if (!labelId) return undefined;
  const branchNums = getSession()
    .user.branchs.map(({ branchNum }) => branchNum)
    .join(',');
  const labelled = await getAllBranches({ labelId, branchNums });
  return new Set(labelled.map(({ branchNum }) => branchNum));
}

function SelectBranches({ navigation, route }: ScreenProps<Params>) {
  const { value, branches = value ?? [], data, multiple = true, required = true, onChange } = route.params ?? {};
  const own: BranchOffer[] = useSession(({ user }) => user.branchs);
  const offered = data ?? own;
  const labels = useBranchLabels();
  const chosen = useSelection(branches, ({ branchNum }) => branchNum, multiple);
  const [keywords, setKeywords] = useState('');
  const [filter, setFilter] = useState(noBranchFilter);
  const [labelled, setLabelled] = useState<ReadonlySet<number>>();
  const [isFiltering, setFiltering] = useState(false);
  const search = useDebounce(setKeywords, 1000);

  const shown = offered.filter((branch) => passesFilter(branch, filter, keywords, labelled));
  const hasAll = chosen.hasAll(shown);

  const { run: apply } = useRequest(
    async (next: BranchFilter) => ({ next, carrying: await findLabelled(next.label) }),
    {
      onSuccess({ next, carrying }) {
        const passing = offered.filter((branch) => passesFilter(branch, next, keywords, carrying));
        // A label chooses all its branches.
        if (next.label) chosen.choose(multiple ? passing : []);
        else chosen.choose(passing.filter(chosen.has));
        setLabelled(carrying);
        setFilter(next);
        setFiltering(false);
      },
    },
  );
  const { run: handOver, loading: isTaking } = useRequest(async () => void (await onChange?.(chosen.items)), {
    toast: false,
    loadingState: true,
    onSuccess: () => closeScreen(navigation, route),
  });
  const confirm = () => {
    if (required && !chosen.items.length) Modal.error($t({ defaultMessage: '请选择门店' }));
    else if (!isTaking) void handOver();
  };

  return (
    <Page>
      <SearchBar
        placeholder={$t({ defaultMessage: '输入区域名称或者门店名称搜索' })}
        onChange={search}
        right={<SearchBarFilter onPress={() => setFiltering(!isFiltering)} />}
      />
      <VirtualList
        data={shown}
        extraData={chosen.items}
        keyExtractor={({ branchNum }) => String(branchNum)}
        ListEmptyComponent={<NoData />}
        renderItem={({ item }) => (
          <ChoiceRow chosen={chosen.has(item)} multiple={multiple} onPress={() => chosen.press(item)}>
            <Text size="h3" color="dark">
              {joined('|', item.branchCode, item.branchName)}
            </Text>
          </ChoiceRow>
        )}
      />
      {multiple ? (
        <SubmitFooter
          left={<CheckAll checked={hasAll} onPress={() => chosen.choose(hasAll ? [] : shown)} />}
          center={
            <Text size="h3" color="dark">
              {$t({ defaultMessage: '已选门店：{count}家' }, { count: chosen.items.length })}
            </Text>
          }
          right={$t({ defaultMessage: '确定' })}
          onSubmit={confirm}
        />
      ) : (
        <ConfirmFooter onPress={confirm} />
      )}
      <ModalView mountContainer="parent" visible={isFiltering} onClose={() => setFiltering(false)}>
        <BranchFilterPanel labels={labels} value={filter} onConfirm={apply} />
      </ModalView>
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'common/select-branches',
  component: SelectBranches,
  options: { title: $t({ defaultMessage: '门店选择' }) },
});
