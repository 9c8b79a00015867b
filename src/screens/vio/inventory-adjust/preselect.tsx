import { useState } from 'react';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { ListItem } from '#/components/list/ListItem';
import { tellFailure } from '#/components/overlay/tellFailure';
import { PickerItem } from '#/components/picker/PickerItem';
import { PickItem } from '#/components/picker/PickItem';
import { pickBranch } from '#/components/picker/pickers';
import { SelectStorehouses } from '#/components/picker/SelectStorehouses';
import { draftOf } from '#/documents/documentStore';
import { HeaderForm } from '#/documents/HeaderForm';
import { useOfferDraft } from '#/documents/unfinished';
import { useStorehouses } from '#/documents/useStorehouses';
import { openBranches } from '#/services/branch/receivingBranches';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import type { BranchFields } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { reasonsFor } from '#/trade/stock/adjustment/adjustReasons';
import { emptyAdjustment, inventoryAdjustSlice } from '#/trade/stock/adjustment/inventoryAdjust';
import { getAdjustReasons } from '#/trade/stock/adjustment/inventoryAdjustService';
import { openAdjustmentGoodsEntry } from '#/trade/stock/adjustment/openGoodsEntry';

type Branch = Pick<BranchFields, 'branchNum' | 'branchName'>;

function useReasons() {
  const user = useSession((state) => state.user);
  const unionUser = useSession((state) => state.unionUser);
  const onlyShowLoss = useSession(({ preferences }) => preferences.onlyShowLoss);
  const { data = [], error, isLoading, reload } = useLoad(() => getAdjustReasons(), [], { onError: tellFailure });
  return {
    reasons: reasonsFor(data, unionUser, user, onlyShowLoss),
    readAgain: error === undefined ? undefined : reload,
    isLoading,
  };
}

function Preselect() {
  const user = useSession((state) => state.user);
  const [branch, setBranch] = useState<Branch | undefined>(
    () => user.branchs.find(({ branchNum }) => branchNum === user.branchNum) ?? user.branchs[0],
  );
  const { reasons, ...reading } = useReasons();
  const [reasonCode, setReasonCode] = useState('');
  const reason = reasons.find(({ adjustmentReasonCode }) => adjustmentReasonCode === reasonCode);
  const storehouses = useStorehouses(branch?.branchNum);
  const storehouse = storehouses.chosen;

  const draft = draftOf(inventoryAdjustSlice);
  const { run: goOn } = useRequest(() => openAdjustmentGoodsEntry(draft));
  const unfinished = { slice: inventoryAdjustSlice, goOn };
  useOfferDraft(unfinished);

  const start = () => {
    if (!branch || !reason || !storehouse) return;
    const order = {
      ...emptyAdjustment,
      orderCreator: user.userName,
      branchNum: branch.branchNum,
      branchName: branch.branchName,
      storehouseNum: storehouse.storehouseNum,
      storehouseName: storehouse.storehouseName,
      adjustmentReasonCode: reason.adjustmentReasonCode,
      adjustmentReasonName: reason.adjustmentReasonName,
      adjustmentOrderDirection: reason.adjustmentInoutType,
    };
    draft.set({ order, photos: [] });
    void goOn();
  };

  return (
    <HeaderForm isComplete={!!branch && !!reason && !!storehouse} onStart={start} unfinished={unfinished}>
      {user.branchRdc && (
        <PickItem
          title={$t({ defaultMessage: '调整门店' })}
          extra={branch?.branchName}
          pick={() => pickBranch<Branch>({ fetch: async (keywords) => openBranches(keywords) })}
          onChange={setBranch}
        />
      )}
      <PickerItem
        title={$t({ defaultMessage: '调整原因' })}
        value={reasonCode}
        onChange={setReasonCode}
        data={reasons.map(({ adjustmentReasonCode, adjustmentReasonName, adjustmentInoutType }) => ({
          value: adjustmentReasonCode,
          label: joined('|', adjustmentReasonName, adjustmentInoutType),
        }))}
        {...reading}
      />
      {!!reason?.adjustmentReasonMemo && (
        <ListItem title={$t({ defaultMessage: '调整原因备注' })} extra={reason.adjustmentReasonMemo} />
      )}
      <SelectStorehouses title={$t({ defaultMessage: '仓库' })} {...storehouses.picker} />
    </HeaderForm>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/inventory-adjust/preselect',
  component: Preselect,
  options: { title: $t({ defaultMessage: '库存调整' }) },
});
