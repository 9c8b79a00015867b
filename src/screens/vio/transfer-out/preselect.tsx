import { useState } from 'react';
import { Modal } from '#/components/overlay/Modal';
import { PickerItem, PickerRow } from '#/components/picker/PickerItem';
import { PickItem } from '#/components/picker/PickItem';
import { pickBranch } from '#/components/picker/pickers';
import { SelectStorehouses } from '#/components/picker/SelectStorehouses';
import { draftOf } from '#/documents/documentStore';
import { HeaderForm } from '#/documents/HeaderForm';
import { useStorehouses } from '#/documents/useStorehouses';
import { getAllBranches } from '#/services/branch/branches';
import { openBranches, receivingBranches } from '#/services/branch/receivingBranches';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { useSession } from '#/services/session/session';
import type { BranchFields } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { openTransferGoodsEntry, resumeTransfer } from '#/trade/transfer/out/openGoodsEntry';
import { emptyTransferOut, transferOutSlice, type UnitType } from '#/trade/transfer/out/transferOut';

type Branch = Pick<BranchFields, 'branchNum' | 'branchName'>;

/** Returns the branches that may receive goods. This depends on the current record of the sender. */
const findReceivers = async (outBranchNum: number, keywords: string) => {
  const [sender] = outBranchNum === HEAD_OFFICE ? [] : await getAllBranches({ branchNums: String(outBranchNum) });
  return receivingBranches(
    sender ?? { branchNum: outBranchNum, branchRdc: false, branchType: '', centerBranchNum: 0 },
    keywords,
  );
};

function Preselect() {
  const user = useSession((state) => state.user);
  const preferred = useSession(({ preferences }) => preferences.storehouse.transferOut);
  const transfer = draftOf(transferOutSlice);
  const [outBranch, setOutBranch] = useState<Branch | undefined>(() =>
    user.branchs.find(({ branchNum }) => branchNum === user.branchNum),
  );
  const [branch, setBranch] = useState<Branch>();
  const [unitType, setUnitType] = useState<UnitType>('transfer');
  const storehouses = useStorehouses(outBranch?.branchNum, preferred);
  const storehouse = storehouses.chosen;

  const changeSender = (sender: Branch) => {
    setOutBranch(sender);
    setBranch(undefined);
  };
  const chooseReceiver = async () => {
    if (!outBranch) return Modal.error($t({ defaultMessage: '请先选择调出门店' }));
    const chosen = await pickBranch<Branch>({ fetch: (keywords) => findReceivers(outBranch.branchNum, keywords) });
    if (chosen) setBranch(chosen);
  };

  const start = () => {
    if (!outBranch || !branch || !storehouse) return;
    // A new transfer must not keep data of the previous one, such as its save without a reply.
    transfer.set({
      order: {
        ...emptyTransferOut,
        branchNum: branch.branchNum,
        branchName: branch.branchName,
        outBranchNum: outBranch.branchNum,
        outBranchName: outBranch.branchName,
        storehouseNum: storehouse.storehouseNum,
        storehouseName: storehouse.storehouseName,
        orderCreator: user.userName,
        unitType,
      },
    });
    openTransferGoodsEntry(transfer);
  };

  return (
    <HeaderForm
      isComplete={!!outBranch && !!branch && !!storehouse}
      onStart={start}
      unfinished={{ slice: transferOutSlice, goOn: resumeTransfer }}
    >
      {user.branchNum === HEAD_OFFICE && (
        <PickItem
          title={$t({ defaultMessage: '调出门店' })}
          extra={outBranch?.branchName}
          pick={() => pickBranch<Branch>({ fetch: async (keywords) => openBranches(keywords) })}
          onChange={changeSender}
        />
      )}
      <PickerRow title={$t({ defaultMessage: '调入门店' })} extra={branch?.branchName} onPress={chooseReceiver} />
      <SelectStorehouses title={$t({ defaultMessage: '仓库' })} {...storehouses.picker} />
      <PickerItem<UnitType>
        title={$t({ defaultMessage: '常用单位' })}
        value={unitType}
        onChange={setUnitType}
        data={[
          { value: 'transfer', label: $t({ defaultMessage: '配送单位' }) },
          { value: 'itemUnit', label: $t({ defaultMessage: '基本单位' }) },
        ]}
      />
    </HeaderForm>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/transfer-out/preselect',
  component: Preselect,
  options: { title: $t({ defaultMessage: '调拨出库' }) },
});
