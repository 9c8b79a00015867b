import { useRequest } from '#/components/hooks/useRequest';
import { Modal } from '#/components/overlay/Modal';
import { getBranchByNum } from '#/services/branch/branches';
import { messageOf } from '#/services/http/reply';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { getUserCenterBranchById, type UserCenterBranch } from '#/services/user/userCenterService';
import { BranchList } from '#/trade/branch/BranchList';

/** Without the record of the user centre there is nothing to edit. That of the back office only tells more. */
async function readBranch({ id, system_id }: UserCenterBranch) {
  const userCenterBranch = await getUserCenterBranchById({ branch_id: String(id) });
  if (!userCenterBranch?.id) throw new Error($t({ defaultMessage: '未查询到门店信息' }));
  try {
    return { userCenterBranch, vioBranch: system_id ? await getBranchByNum(system_id) : undefined };
  } catch (error) {
    Modal.error(messageOf(error));
    return { userCenterBranch };
  }
}

/** The branches whose records are looked after. */
function Branches({ navigation }: ScreenProps) {
  const { run: open } = useRequest(readBranch, {
    onSuccess: (records) => navigation.navigate('setting-center/branch-management/detail', records),
  });
  return <BranchList navigation={navigation} onOpen={(branch) => void open(branch)} />;
}

export const StackScreen = defineScreen({
  name: 'setting-center/branch-management/list',
  component: Branches,
  options: { title: $t({ defaultMessage: '门店管理' }) },
});
