import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { tellFailure } from '#/components/overlay/tellFailure';
import { pickFrom } from '#/components/picker/pickFrom';
import { Text } from '#/components/text/Text';
import type { BatchSelection } from '#/documents/list/batch';
import { isUnanswered } from '#/services/http/reply';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  confirmOrders,
  type DuplicateGoodsGroup,
  findRepeated,
  mergeRequisitions,
} from '#/trade/requisition/repeatedGoods';
import type { ListedRequisition } from '#/trade/requisition/requestOrderService';

/** Asks for a confirmation, with the numbers of the orders below the question. */
const confirmList = (orders: readonly ListedRequisition[]): Promise<boolean> =>
  confirm(
    <View>
      <Text size="h3" color="dark">
        {$t({ defaultMessage: '是否确认下列要货单，已选择：{count}' }, { count: orders.length })}
      </Text>
      <ScrollView style={{ height: 120 }}>
        {orders.map(({ orderFid }) => (
          <Text key={orderFid} size="h4" color="grey">
            {orderFid}
          </Text>
        ))}
      </ScrollView>
    </View>,
    { title: '' },
  );

/** Audits or merges several waiting orders, and reads the list again. */
export function useOrderBatch(reload: () => void) {
  const [isOpen, setOpen] = useState(false);
  const finish = () => {
    setOpen(false);
    reload();
  };
  /** Reads the list again after a failure, as another user may have changed the orders. */
  const tellAnew = (error: unknown) => {
    reload();
    tellFailure(error);
  };
  const onError = (error: unknown) => {
    if (isUnanswered(error)) setOpen(false);
    tellAnew(error);
  };
  const { run: audit } = useRequest(
    (orders: ListedRequisition[], chosen: DuplicateGoodsGroup[]) =>
      confirmOrders({
        orderFids: orders.map(({ orderFid }) => orderFid),
        operator: getSession().user.userName,
        removedDetails: chosen
          .flatMap(({ details }) => details)
          .filter(({ requestFlag }) => !requestFlag)
          .map(({ requestOrderFid, itemNum }) => ({ requestOrderFid, itemNum })),
      }),
    {
      onError,
      onSuccess: (audited) => {
        finish();
        Toast.success($t({ defaultMessage: '已审核{count}张要货单' }, { count: audited.length }));
      },
    },
  );
  const { run: compare } = useRequest(
    async (orders: ListedRequisition[]) => ({ orders, repeated: await findRepeated(orders) }),
    {
      onError: tellAnew,
      onSuccess: async ({ orders, repeated }) => {
        if (!repeated) return audit(orders, []);
        const answer = await pickFrom<[DuplicateGoodsGroup[]]>('vio/request-orders/check-orders', {
          orders: [repeated],
        });
        if (answer) await audit(orders, answer[0]);
      },
    },
  );
  const { run: merge } = useRequest(mergeRequisitions, {
    onError,
    onSuccess: (merged) => {
      finish();
      Modal.alert(
        $t({ defaultMessage: '提示' }),
        $t({ defaultMessage: '已成功合并{count}张要货单' }, { count: merged.length }),
        [{ text: $t({ defaultMessage: '确定' }) }],
        'process',
        { maskClosable: false },
      );
    },
  });

  const areOfOneShop = (orders: ListedRequisition[]): boolean => {
    const isOne = new Set(orders.map(({ branchNum }) => branchNum)).size === 1;
    if (!isOne) Modal.error($t({ defaultMessage: '不同门店要货单不允许合并确认' }));
    return isOne;
  };
  const askToAudit = async (orders: ListedRequisition[]) => {
    if (areOfOneShop(orders) && (await confirmList(orders))) void compare(orders);
  };
  const askToMerge = async (orders: ListedRequisition[]) => {
    if (!areOfOneShop(orders) || !(await confirm($t({ defaultMessage: '确定要合并多张要货单吗?' })))) return;
    void merge({ orderFids: orders.map(({ orderFid }) => orderFid), operator: getSession().user.userName });
  };

  const selection: BatchSelection<ListedRequisition> = {
    // Only waiting orders can still be changed.
    refuse: ({ orderState }) => (orderState === 1 ? undefined : ''),
    actions: (ticked) => [
      may('要货单制单') && {
        text: $t({ defaultMessage: '合并' }),
        type: 'warning',
        disabled: ticked.length < 2,
        onPress: () => void askToMerge(ticked),
      },
      may('要货单审核') && {
        text: $t({ defaultMessage: '确认' }),
        type: 'primary',
        disabled: !ticked.length,
        onPress: () => void askToAudit(ticked),
      },
    ],
  };
  return {
    selection: isOpen ? selection : undefined,
    /** Whether the user may do anything with several orders. */
    mayStart: may('要货单制单') || may('要货单审核'),
    toggle: () => setOpen(!isOpen),
  };
}
