import { useRequest } from '#/components/hooks/useRequest';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { BranchList } from '#/trade/branch/BranchList';
import { readCompanyBranch } from '#/trade/branch/openedBranch';

/** Chooses the branch whose costs are shown. */
function FeeBranches({ navigation }: ScreenProps) {
  const { run: open } = useRequest(readCompanyBranch, {
    onSuccess: (data) => navigation.navigate('setting-center/branch-fee-management/detail', { data }),
  });
  return <BranchList navigation={navigation} onOpen={(branch) => void open(branch)} />;
}

export const StackScreen = defineScreen({
  name: 'setting-center/branch-fee-management/list',
  component: FeeBranches,
  options: { title: $t({ defaultMessage: '门店费用管理' }) },
});
