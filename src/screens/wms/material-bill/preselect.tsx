import { useState } from 'react';
import { PickItem } from '#/components/picker/PickItem';
import { type BranchName, pickBranches } from '#/components/picker/pickers';
import { draftOf } from '#/documents/documentStore';
import { HeaderForm } from '#/documents/HeaderForm';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { materialBillSlice } from '#/trade/production/materialBill/materialBill';

const namesOf = (branches: readonly BranchName[]): string => branches.map(({ branchName }) => branchName).join(',');

function Preselect() {
  const bill = draftOf(materialBillSlice);
  const [branches, setBranches] = useState<BranchName[]>([]);
  const openGoods = () => navigate('wms/material-bill/goods');
  const start = () => {
    const { branchNum, branchName, userName } = getSession().user;
    const branchs = branches.map((branch) => ({ branchName: branch.branchName, branchNum: Number(branch.branchNum) }));
    const { order } = materialBillSlice.initialState;
    bill.set({ order: { ...order, branchNum, branchName, orderCreator: userName, branchs } });
    openGoods();
  };
  return (
    <HeaderForm
      isComplete={branches.length > 0}
      onStart={start}
      unfinished={{ slice: materialBillSlice, goOn: openGoods }}
    >
      <PickItem
        title={$t({ defaultMessage: '应用门店' })}
        extra={namesOf(branches)}
        pick={() => pickBranches({ value: branches })}
        onChange={(chosen: BranchName[]) => chosen.length > 0 && setBranches(chosen)}
      />
    </HeaderForm>
  );
}

export const StackScreen = defineScreen({
  name: 'wms/material-bill/preselect',
  component: Preselect,
  options: { title: $t({ defaultMessage: '物料调整单' }) },
});
