import dayjs from 'dayjs';
import { useState } from 'react';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { PickItem } from '#/components/picker/PickItem';
import { type BranchName, pickBranch } from '#/components/picker/pickers';
import { SelectStorehouses } from '#/components/picker/SelectStorehouses';
import { draftOf } from '#/documents/documentStore';
import { HeaderForm } from '#/documents/HeaderForm';
import { useStorehouses } from '#/documents/useStorehouses';
import { openBranches } from '#/services/branch/receivingBranches';
import { navigate } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { branchProcessSlice, emptyProcess } from '#/trade/production/receipt/branchProcess';

const openGoods = () => navigate('vio/branch-process/goods', THE_DRAFT);
const unfinished = { slice: branchProcessSlice, goOn: openGoods };

function Preselect() {
  const user = useSession((state) => state.user);
  const draft = draftOf(branchProcessSlice);
  const [branch, setBranch] = useState<BranchName | undefined>(() =>
    user.branchs.find(({ branchNum }) => branchNum === user.branchNum),
  );
  const storehouses = useStorehouses(branch?.branchNum);
  const storehouse = storehouses.chosen;
  const [orderDate, setDate] = useState(() => dayjs().format('YYYY-MM-DD'));

  const start = () => {
    if (!branch || !storehouse) return;
    draft.set({
      order: {
        ...emptyProcess,
        branchNum: branch.branchNum,
        branchName: branch.branchName,
        storehouseNum: storehouse.storehouseNum,
        storehouseName: storehouse.storehouseName,
        operator: user.userName,
        creator: user.userName,
        orderDate,
      },
    });
    openGoods();
  };

  return (
    <HeaderForm isComplete={!!branch && !!storehouse} onStart={start} unfinished={unfinished}>
      <PickItem
        title={$t({ defaultMessage: '门店' })}
        extra={branch?.branchName}
        pick={() => pickBranch<BranchName>({ fetch: async (keywords) => openBranches(keywords) })}
        onChange={setBranch}
      />
      <SelectStorehouses title={$t({ defaultMessage: '仓库' })} {...storehouses.picker} />
      <DatePickerItem
        required
        title={$t({ defaultMessage: '入库时间' })}
        mode="date"
        value={orderDate}
        onChange={setDate}
      />
    </HeaderForm>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/branch-process/preselect',
  component: Preselect,
  options: { title: $t({ defaultMessage: '门店加工' }) },
});
