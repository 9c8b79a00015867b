import { useState } from 'react';
import { ListItem } from '#/components/list/ListItem';
import { PickItem } from '#/components/picker/PickItem';
import { type BranchName, pickBranch, pickSupplier } from '#/components/picker/pickers';
import { SelectStorehouses } from '#/components/picker/SelectStorehouses';
import { HeaderForm } from '#/documents/HeaderForm';
import { useStorehouses } from '#/documents/useStorehouses';
import { allStorehouses, isForBooking, isNoGarage } from '#/screens/vio/supplier-delivery/storehouses';
import { useDeliveryStart } from '#/screens/vio/supplier-delivery/useDeliveryStart';
import { getBranchByNum } from '#/services/branch/branches';
import { defineScreen } from '#/services/navigation/screenDefinition';
import type { Supplier } from '#/services/partners/partners';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** Returns the branches that may order for the store: its distribution centre, or head office. */
async function orderingBranches(): Promise<BranchName[]> {
  const centre = await getBranchByNum(getSession().user.centerBranchNum);
  if (!centre) return [];
  const headOffice = { branchNum: HEAD_OFFICE, branchCode: String(HEAD_OFFICE), branchName: '管理中心' };
  return centre.branchNum === HEAD_OFFICE ? [centre] : [centre, headOffice];
}

/** Begins the receipt of goods that a supplier has delivered to the store without an order. */
function BranchPreselect() {
  const user = useSession((state) => state.user);
  const { unfinished, start } = useDeliveryStart();
  const [supplier, setSupplier] = useState<Supplier>();
  const [branch, setBranch] = useState<BranchName>({
    branchNum: user.centerBranchNum,
    branchName: user.centerBranchName,
  });
  const booking = useStorehouses(branch.branchNum, undefined, isForBooking).chosen;
  const receiving = useStorehouses(user.branchNum, undefined, isNoGarage, allStorehouses);
  const to = receiving.chosen;

  const changeBranch = (chosen: BranchName) => {
    setBranch(chosen);
    setSupplier(undefined);
  };
  const begin = () => {
    if (!supplier || !booking || !to) return;
    const { branchNum, branchName } = user;
    start({ supplier, branch, bookedIn: booking, receiver: { branchNum, branchName }, storehouse: to });
  };

  return (
    <HeaderForm isComplete={!!supplier && !!booking && !!to} onStart={begin} unfinished={unfinished}>
      <PickItem
        title={$t({ defaultMessage: '供应商' })}
        extra={supplier?.supplierName}
        pick={() =>
          pickSupplier({
            queryPool: true,
            queryShared: true,
            queryOnlyShared: true,
            branchNum: branch.branchNum,
            branchNums: `${branch.branchNum},${user.branchNum}`,
          })
        }
        onChange={setSupplier}
      />
      <PickItem
        title={$t({ defaultMessage: '订货门店' })}
        extra={branch.branchName}
        pick={() => pickBranch({ fetch: orderingBranches })}
        onChange={changeBranch}
      />
      <ListItem title={$t({ defaultMessage: '收货门店' })} extra={user.branchName} />
      <SelectStorehouses title={$t({ defaultMessage: '收货仓库' })} {...receiving.picker} />
    </HeaderForm>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/supplier-delivery/branch-preselect',
  component: BranchPreselect,
  options: { title: $t({ defaultMessage: '供应商直送单' }) },
});
