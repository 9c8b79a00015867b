import { useRequest } from '#/components/hooks/useRequest';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { BranchList } from '#/trade/branch/BranchList';
import { openBranch } from '#/trade/branch/openedBranch';

/** Shows the branches whose records the user can edit. */
function Branches({ navigation }: ScreenProps) {
  const { run: open } = useRequest(openBranch, {
    onSuccess: (opened) => navigation.navigate('setting-center/branch-management/detail', opened),
  });
  return <BranchList navigation={navigation} onOpen={(branch) => void open(branch)} />;
}

export const StackScreen = defineScreen({
  name: 'setting-center/branch-management/list',
  component: Branches,
  options: { title: $t({ defaultMessage: '门店管理' }) },
});
