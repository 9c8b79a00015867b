import { useState } from 'react';
import { PickItem } from '#/components/picker/PickItem';
import { pickBranch, pickSupplier } from '#/components/picker/pickers';
import { SelectStorehouses } from '#/components/picker/SelectStorehouses';
import { HeaderForm } from '#/documents/HeaderForm';
import { useStorehouses } from '#/documents/useStorehouses';
import { allStorehouses, isNoGarage } from '#/screens/vio/supplier-delivery/storehouses';
import { useDeliveryStart } from '#/screens/vio/supplier-delivery/useDeliveryStart';
import { openBranches } from '#/services/branch/receivingBranches';
import { defineScreen } from '#/services/navigation/screenDefinition';
import type { Supplier } from '#/services/partners/partners';
import { useSession } from '#/services/session/session';
import type { BranchFields } from '#/services/session/user';
import { $t } from '#/services/text/intl';

/** Begins a centre's order, which the supplier delivers to a store. */
function Preselect() {
  const user = useSession((state) => state.user);
  const preferred = useSession(({ preferences }) => preferences.storehouse.supplierDelivery);
  const { unfinished, start } = useDeliveryStart();
  const [supplier, setSupplier] = useState<Supplier>();
  const [branch, setBranch] = useState(() => user.branchs.find(({ branchNum }) => branchNum === user.branchNum));
  const [receiver, setReceiver] = useState<BranchFields>();
  const ownPreferred = branch?.branchNum === user.branchNum ? preferred : undefined;
  const ordering = useStorehouses(branch?.branchNum, ownPreferred, isNoGarage);
  const receiving = useStorehouses(receiver?.branchNum, undefined, isNoGarage, allStorehouses);
  const [from, to] = [ordering.chosen, receiving.chosen];

  const changeBranch = (chosen: BranchFields) => {
    setBranch(chosen);
    setSupplier(undefined);
  };
  const begin = () => {
    if (!supplier || !branch || !receiver || !from || !to) return;
    start({ supplier, branch, bookedIn: from, receiver, storehouse: to });
  };

  return (
    <HeaderForm isComplete={!!supplier && !!from && !!to} onStart={begin} unfinished={unfinished}>
      <PickItem
        title={$t({ defaultMessage: '供应商' })}
        extra={supplier?.supplierName}
        pick={() => pickSupplier({ queryPool: true })}
        onChange={setSupplier}
      />
      <PickItem
        title={$t({ defaultMessage: '订货门店' })}
        extra={branch?.branchName}
        pick={() =>
          pickBranch<BranchFields>({
            fetch: async (keywords) => openBranches(keywords).filter(({ branchRdc }) => branchRdc),
          })
        }
        onChange={changeBranch}
      />
      <SelectStorehouses title={$t({ defaultMessage: '订货仓库' })} {...ordering.picker} />
      <PickItem
        title={$t({ defaultMessage: '收货门店' })}
        extra={receiver?.branchName}
        pick={() =>
          pickBranch<BranchFields>({
            fetch: async (keywords) => openBranches(keywords).filter(({ branchRdc }) => !branchRdc),
          })
        }
        onChange={setReceiver}
      />
      <SelectStorehouses title={$t({ defaultMessage: '收货仓库' })} {...receiving.picker} />
    </HeaderForm>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/supplier-delivery/preselect',
  component: Preselect,
  options: { title: $t({ defaultMessage: '供应商直送单' }) },
});
