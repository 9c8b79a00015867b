import { useState } from 'react';
import { useLoad } from '#/components/hooks/useLoad';
import { ListItem } from '#/components/list/ListItem';
import { PickerItem } from '#/components/picker/PickerItem';
import { PickItem } from '#/components/picker/PickItem';
import { type BranchName, pickBranch } from '#/components/picker/pickers';
import { SelectStorehouses } from '#/components/picker/SelectStorehouses';
import { draftOf } from '#/documents/documentStore';
import { HeaderForm } from '#/documents/HeaderForm';
import { useOfferDraft } from '#/documents/unfinished';
import { useStorehouses } from '#/documents/useStorehouses';
import { receivingBranches } from '#/services/branch/receivingBranches';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type ApplicationType, typesOfUser } from '#/trade/transfer/application/applicationDocument';
import { getInnerReasonsLabelValue } from '#/trade/transfer/application/innerOrderService';
import { internalApplySlice } from '#/trade/transfer/application/internalApply';
import { type ReturnApplyParams, returnedLines } from '#/trade/transfer/application/returnedGoods';

export interface Params {
  /** A document whose goods go back. It says from where and to where. */
  order?: ReturnApplyParams;
}

const unfinished = { slice: internalApplySlice, goOn: () => navigate('vio/internal-apply/order') };

/** Where a shop begins to ask for goods to be moved. */
function Preselect({ route }: ScreenProps<Params>) {
  const given = route.params?.order;
  const user = useSession((state) => state.user);
  const types = typesOfUser();
  const [innerOrderType, setType] = useState<ApplicationType | undefined>(given ? '退货申请' : types[0]);
  const [chosenBranch, setBranch] = useState<BranchName>();
  const centre = { branchNum: user.centerBranchNum, branchName: user.centerBranchName };
  const target = given
    ? { branchNum: given.outBranchNum, branchName: given.outBranchName }
    : innerOrderType === '退货申请'
      ? centre
      : chosenBranch;
  const branch = given ?? user;
  const storehouses = useStorehouses(branch.branchNum, given?.storehouseNum);
  const storehouse = storehouses.chosen;
  const { data: reasons = [] } = useLoad(getInnerReasonsLabelValue, []);
  const [innerOrderReason, setReason] = useState('');
  const reason = reasons.find(({ value }) => value === innerOrderReason) ?? reasons[0];

  const draft = draftOf(internalApplySlice);
  useOfferDraft(unfinished);

  const start = () => {
    if (!innerOrderType || !target || !storehouse) return;
    draft.set({
      order: {
        ...internalApplySlice.initialState.order,
        innerOrderType,
        branchNum: branch.branchNum,
        branchName: branch.branchName,
        outBranchNum: target.branchNum,
        outBranchName: target.branchName,
        storehouseNum: storehouse.storehouseNum,
        storehouseName: storehouse.storehouseName,
        innerOrderReason: reason?.value,
        innerOrderReasonName: reason?.label,
        innerOrderDirectFlag: given?.orderSource === '直销',
        innerOrderDetails: given ? returnedLines(given) : [],
      },
    });
    navigate('vio/internal-apply/goods');
    if (given) navigate('vio/internal-apply/order');
  };

  return (
    <HeaderForm isComplete={!!innerOrderType && !!target && !!storehouse} onStart={start} unfinished={unfinished}>
      {given ? (
        <ListItem title={$t({ defaultMessage: '申请类型' })} extra={$t({ defaultMessage: '退货申请' })} />
      ) : (
        <PickerItem
          title={$t({ defaultMessage: '申请类型' })}
          value={innerOrderType}
          onChange={setType}
          data={types.map((type) => ({
            value: type,
            label: type === '退货申请' ? $t({ defaultMessage: '退货申请' }) : $t({ defaultMessage: '直调申请' }),
          }))}
        />
      )}
      <ListItem title={$t({ defaultMessage: '申请门店' })} extra={branch.branchName} />
      {given?.storehouseNum ? (
        <ListItem title={$t({ defaultMessage: '仓库' })} extra={given.storehouseName} />
      ) : (
        <SelectStorehouses title={$t({ defaultMessage: '仓库' })} {...storehouses.picker} />
      )}
      {innerOrderType === '直调申请' ? (
        <PickItem
          title={$t({ defaultMessage: '调往门店' })}
          extra={target?.branchName}
          pick={() => pickBranch<BranchName>({ fetch: (keywords) => receivingBranches(getSession().user, keywords) })}
          onChange={setBranch}
        />
      ) : (
        <ListItem title={$t({ defaultMessage: '调往门店' })} extra={target?.branchName} />
      )}
      <PickerItem
        title={$t({ defaultMessage: '申请原因' })}
        value={reason?.value}
        onChange={setReason}
        data={reasons}
      />
    </HeaderForm>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/internal-apply/preselect',
  component: Preselect,
  options: { title: $t({ defaultMessage: '内部申请' }) },
});
