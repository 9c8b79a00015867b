import { useEffect, useState } from 'react';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { ListItem } from '#/components/list/ListItem';
import { Modal } from '#/components/overlay/Modal';
import { PickerItem } from '#/components/picker/PickerItem';
import { PickItem } from '#/components/picker/PickItem';
import { type BranchName, pickBranch } from '#/components/picker/pickers';
import { draftOf } from '#/documents/documentStore';
import { HeaderForm } from '#/documents/HeaderForm';
import { openBranches } from '#/services/branch/receivingBranches';
import { navigate } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { hasFeature } from '#/services/session/features';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { cartSlice } from '#/trade/requisition/cart';
import { createRequisition, mayForce, readBatches } from '#/trade/requisition/newRequisition';
import { FORCED } from '#/trade/requisition/requestQuantity';

const REPLENISHMENT = 2;
const NO_DAYS = 0;
/** The ways of delivery: the centre delivers the goods, or the shop fetches them. */
const [DELIVERED, FETCHED] = [1, 2];

/** Begins a requisition of a shop. */
function Preselect() {
  const user = useSession((state) => state.user);
  const setting = useSession((state) => state.setting);
  const scans = useSession(({ preferences }) => preferences.enableScanMode);
  const [branch, setBranch] = useState<BranchName | undefined>(() =>
    user.branchs.find(({ branchNum }) => branchNum === user.branchNum),
  );
  const [type, setType] = useState(REPLENISHMENT);
  const [days, setDays] = useState(NO_DAYS);
  const [batchId, setBatchId] = useState<number>();
  const [sendType, setSendType] = useState(DELIVERED);
  const usesBatches = setting.branchEnableRequestBatch;
  const {
    data: batches = [],
    error: missing,
    isLoading,
    reload,
  } = useLoad(async () => (usesBatches && branch ? readBatches(branch.branchNum) : []), [usesBatches, branch]);
  const batch = batches.find(({ id }) => id === batchId) ?? batches[0];
  // Not told by the request, whose reply may come after the user has left or chosen another shop.
  const hasNone = usesBatches && !!branch && !isLoading && !missing && !batch;
  useEffect(() => {
    if (hasNone) Modal.error($t({ defaultMessage: '无可用要货周期' }));
  }, [hasNone]);

  const draft = draftOf(cartSlice);
  const goOn = () => navigate(scans ? 'vio/replenishment/scan-result' : 'vio/replenishment/goods', THE_DRAFT);
  const { run: start } = useRequest(createRequisition, {
    onSuccess: ({ cart, items }) => {
      draft.set(cart);
      if (items.length) navigate('vio/replenishment/request-shortage', { items });
      else goOn();
    },
  });

  return (
    <HeaderForm
      isComplete={!!branch && (!usesBatches || !!batch)}
      onStart={() =>
        void start({
          branchNum: branch?.branchNum,
          requestOrderType: type === REPLENISHMENT ? undefined : type,
          batch,
          requestOrderSendType: sendType,
          requestShortage: days || undefined,
        })
      }
      unfinished={{ slice: cartSlice, goOn }}
    >
      <PickItem
        title={$t({ defaultMessage: '要货门店' })}
        extra={branch?.branchName}
        pick={() => pickBranch<BranchName>({ fetch: async (keywords) => openBranches(keywords) })}
        onChange={setBranch}
      />
      <PickerItem
        title={$t({ defaultMessage: '单据类型' })}
        value={type}
        onChange={setType}
        data={[
          { value: REPLENISHMENT, label: $t({ defaultMessage: '门店补货' }) },
          { value: 1, label: $t({ defaultMessage: '门店加货' }) },
          ...(mayForce() ? [{ value: FORCED, label: $t({ defaultMessage: '门店强配' }) }] : []),
        ]}
      />
      {usesBatches && !!missing && (
        <ListItem
          title={$t({ defaultMessage: '要货周期' })}
          extra={$t({ defaultMessage: '加载失败，点击重试' })}
          arrow
          onPress={() => void reload()}
        />
      )}
      {usesBatches && !missing && (
        <PickerItem
          title={$t({ defaultMessage: '要货周期' })}
          value={batch?.id}
          onChange={setBatchId}
          data={batches.map(({ id, name: label }) => ({ value: id, label }))}
          isLoading={isLoading}
        />
      )}
      {hasFeature('sendType') && (
        <PickerItem
          title={$t({ defaultMessage: '配送方式' })}
          value={sendType}
          onChange={setSendType}
          data={[
            { value: DELIVERED, label: $t({ defaultMessage: '配送' }) },
            { value: FETCHED, label: $t({ defaultMessage: '自提' }) },
          ]}
        />
      )}
      {setting.inItemNoCheckCenterInventory && (
        <PickerItem
          title={$t({ defaultMessage: '缺货商品' })}
          extra={$t({ defaultMessage: '不查询' })}
          value={days}
          onChange={setDays}
          data={[
            { value: NO_DAYS, label: $t({ defaultMessage: '不查询' }) },
            ...[1, 3, 7].map((value) => ({ value, label: $t({ defaultMessage: '近{value}天' }, { value }) })),
          ]}
        />
      )}
    </HeaderForm>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/replenishment/preselect',
  component: Preselect,
  options: { title: $t({ defaultMessage: '门店补货' }) },
});
