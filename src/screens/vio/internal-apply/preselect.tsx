import { useState } from 'react';
import { type Load, useLoad } from '#/components/hooks/useLoad';
import { ListItem } from '#/components/list/ListItem';
import { Modal } from '#/components/overlay/Modal';
import { PickerItem, PickerRow } from '#/components/picker/PickerItem';
import { PickItem } from '#/components/picker/PickItem';
import { type BranchName, pickBranch } from '#/components/picker/pickers';
import { SelectStorehouses } from '#/components/picker/SelectStorehouses';
import { draftOf } from '#/documents/documentStore';
import { HeaderForm } from '#/documents/HeaderForm';
import { useOfferDraft } from '#/documents/unfinished';
import { useStorehouses } from '#/documents/useStorehouses';
import { receivingBranches } from '#/services/branch/receivingBranches';
import { endOfToday } from '#/services/dates/duration';
import { navigate } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { hasFeature } from '#/services/session/features';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { wordOptions } from '#/services/text/storedWords';
import { readBatches } from '#/trade/requisition/newRequisition';
import { type ApplicationType, typesOfUser } from '#/trade/transfer/application/applicationDocument';
import { getInnerReasonsLabelValue } from '#/trade/transfer/application/innerOrderService';
import { internalApplySlice } from '#/trade/transfer/application/internalApply';
import { type ReturnApplyParams, returnedLines } from '#/trade/transfer/application/returnedGoods';

export interface Params {
  /** A document whose goods are returned. It sets both branches. */
  order?: ReturnApplyParams;
}

/** The type of an ordering cycle for goods of direct sale. */
const DIRECT_SALE_CYCLE = 2;
/** The conditions of returned goods. */
const CONDITIONS = ['次品', '良品'] as const;

interface OfferedProps<Value> {
  title: string;
  from: Load<Option<Value>[]>;
  value?: Value;
  onChange: (value: Value) => void;
}

/** A row with the company's options. If they couldn't be read, a press reads them again. */
function OfferedItem<Value>({ title, from: { data = [], error, reload }, value, onChange }: OfferedProps<Value>) {
  if (error)
    return (
      <PickerRow title={title} extra={$t({ defaultMessage: '加载失败，点击重试' })} onPress={() => void reload()} />
    );
  return data.length > 0 && <PickerItem title={title} value={value} onChange={onChange} data={data} />;
}

const unfinished = { slice: internalApplySlice, goOn: () => navigate('vio/internal-apply/order', THE_DRAFT) };

/** Begins an application of a shop to move goods. */
function Preselect({ route }: ScreenProps<Params>) {
  const given = route.params?.order;
  const user = useSession((state) => state.user);
  const types = typesOfUser();
  const [innerOrderType, setType] = useState<ApplicationType | undefined>(given ? '退货申请' : types[0]);
  const isReturn = innerOrderType === '退货申请';
  const [chosenBranch, setBranch] = useState<BranchName>();
  const branch = given ?? user;

  const usesCycles = useSession(({ setting }) => setting.branchEnableRequestBatch) && isReturn && !given;
  const cycles = useLoad(async () => {
    const found = usesCycles ? await readBatches(user.branchNum) : [];
    return found.map((each) => ({ ...each, value: each.id, label: each.name }));
  }, [usesCycles, user.branchNum]);
  const [cycleId, setCycleId] = useState<number>();
  const cycle = cycles.data?.find(({ id }) => id === cycleId);

  const reasons = useLoad(async () => (isReturn ? getInnerReasonsLabelValue() : []), [isReturn]);
  const [innerOrderReason, setReason] = useState<string>();
  const reason = reasons.data?.find(({ value }) => value === innerOrderReason);
  const hasReason = !!reason || reasons.data?.length === 0;

  const asksCondition = isReturn && hasFeature('returnCondition');
  const [condition, setCondition] = useState<(typeof CONDITIONS)[number]>('次品');

  /** Returned goods go to the branch that has sent them. */
  const source = cycle?.sendBranchNum
    ? { branchNum: cycle.sendBranchNum, branchName: cycle.sendBranchName ?? '' }
    : { branchNum: user.centerBranchNum, branchName: user.centerBranchName };
  const target = given
    ? { branchNum: given.outBranchNum, branchName: given.outBranchName }
    : isReturn
      ? source
      : chosenBranch;
  // Received goods go back from the storehouse that they lie in, even if the user may not choose it.
  const received = given?.storehouseNum
    ? { storehouseNum: given.storehouseNum, storehouseName: given.storehouseName ?? '' }
    : undefined;
  const storehouses = useStorehouses(received ? undefined : branch.branchNum);
  const storehouse = received ?? storehouses.chosen;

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
        innerOrderDeadline: endOfToday(),
        innerOrderReason: reason?.value,
        innerOrderReasonName: reason?.label,
        innerOrderConditionType: asksCondition ? condition : undefined,
        requestBatchId: cycle?.id,
        innerOrderDirectFlag: given?.orderSource === '直销' || cycle?.requestBatchType === DIRECT_SALE_CYCLE,
        innerOrderDetails: given ? returnedLines(given) : [],
      },
    });
    navigate('vio/internal-apply/goods');
    if (given?.details.length) navigate('vio/internal-apply/order', THE_DRAFT);
  };

  return (
    <HeaderForm
      isComplete={!!innerOrderType && !!target && !!storehouse && hasReason}
      onStart={start}
      unfinished={unfinished}
    >
      {given ? (
        <ListItem title={$t({ defaultMessage: '申请类型' })} extra={$t({ defaultMessage: '退货申请' })} />
      ) : (
        <PickerItem
          title={$t({ defaultMessage: '申请类型' })}
          value={innerOrderType}
          onChange={setType}
          data={wordOptions(types)}
        />
      )}
      <ListItem title={$t({ defaultMessage: '申请门店' })} extra={branch.branchName} />
      {received ? (
        <ListItem title={$t({ defaultMessage: '调出仓库' })} extra={received.storehouseName} />
      ) : (
        <SelectStorehouses title={$t({ defaultMessage: '调出仓库' })} {...storehouses.picker} />
      )}
      {given ? (
        <ListItem title={$t({ defaultMessage: '调往门店' })} extra={target?.branchName} />
      ) : isReturn ? (
        <PickerRow
          title={$t({ defaultMessage: '调往门店' })}
          extra={target?.branchName}
          onPress={() => Modal.error($t({ defaultMessage: '退货申请调往门店只可为上一级配送中心' }))}
        />
      ) : (
        <PickItem
          title={$t({ defaultMessage: '调往门店' })}
          extra={target?.branchName}
          pick={() => pickBranch<BranchName>({ fetch: (keywords) => receivingBranches(getSession().user, keywords) })}
          onChange={setBranch}
        />
      )}
      <OfferedItem title={$t({ defaultMessage: '要货周期' })} from={cycles} value={cycleId} onChange={setCycleId} />
      <OfferedItem
        title={$t({ defaultMessage: '退货原因' })}
        from={reasons}
        value={innerOrderReason}
        onChange={setReason}
      />
      {asksCondition && (
        <PickerItem
          title={$t({ defaultMessage: '品相类型' })}
          value={condition}
          onChange={setCondition}
          data={wordOptions(CONDITIONS)}
        />
      )}
    </HeaderForm>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/internal-apply/preselect',
  component: Preselect,
  options: { title: $t({ defaultMessage: '内部申请单' }) },
});
