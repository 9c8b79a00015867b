import { useRef, useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import type { FilterField } from '#/components/filter/filterField';
import { timesOf } from '#/components/filter/getDuration';
import { useRequest } from '#/components/hooks/useRequest';
import type { ListViewRef } from '#/components/list/ListView';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { tellFailure } from '#/components/overlay/tellFailure';
import { auditTag } from '#/documents/auditTag';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { ownBranchField, stateField } from '#/documents/list/filterFields';
import { signatures } from '#/documents/signatures';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { PRESET } from '#/services/dates/presets';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import { inWords } from '#/services/text/storedWords';
import { mayCount } from '#/trade/stock/count/countDocument';
import { countSavedOrder, countsFor, savedCountOpening } from '#/trade/stock/count/openCount';
import { getStockTakingOrders, type ListedStockTaking, mergeStockCounts } from '#/trade/stock/count/stockTakingService';

interface Filter {
  date: number;
  /** 0 for all. */
  state: number;
  branch?: Option<number>;
}

const usualCountFilter: Filter = { date: PRESET.threeDays, state: 0 };

const fields = (): FilterField<Filter>[] => [
  { key: 'date', type: 'radio', label: $t({ defaultMessage: '盘点日期' }), group: dateTypes() },
  stateField('state'),
  ownBranchField(),
];

function findOrders({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<ListedStockTaking[]> {
  const own = getSession().user.branchs.map(({ branchNum }) => branchNum);
  return getStockTakingOrders(page, limit, {
    branchNums: String(filter.branch?.value ?? own.join(',')),
    orderFid: keywords,
    orderState: filter.state || undefined,
    ...timesOf(filter.date),
  });
}

const OrderRow = ({ order, onPress }: { order: ListedStockTaking; onPress: () => void }) => (
  <DocumentRow
    number={order.orderFid}
    state={auditTag(order.orderState === 1)}
    onPress={onPress}
    facts={[
      [$t({ defaultMessage: '盘点门店：' }), order.branchName],
      [$t({ defaultMessage: '盘点仓库：' }), order.storehouseName],
      [$t({ defaultMessage: '盘点类型：' }), inWords(order.checkOrderScope)],
      ...signatures(order),
    ]}
    memo={[$t({ defaultMessage: '单据备注：' }), order.orderMemo]}
  />
);

/** Returns why an order can't be merged. */
function refuse(order: ListedStockTaking): string | undefined {
  if (order.orderState !== 1) return $t({ defaultMessage: '已审核的盘点单不能合并' });
  return countsFor(order) && $t({ defaultMessage: '单据有未保存的盘点数据，请先保存' });
}

/** Returns why the ticked orders can't be merged: a count covers a single storehouse. */
function mergeProblem(orders: readonly ListedStockTaking[]): string | undefined {
  if (!orders.length) return $t({ defaultMessage: '请先选择盘点单' });
  if (orders.length === 1) return $t({ defaultMessage: '请选择多张盘点单' });
  const isOnePlace = new Set(orders.map(({ storehouseNum }) => storehouseNum)).size === 1;
  return isOnePlace ? undefined : $t({ defaultMessage: '只能合并同一仓库的盘点单' });
}

/** Shows the saved counts, which can be corrected, audited and merged. */
function SavedCounts({ navigation }: ScreenProps) {
  const list = useRef<ListViewRef<ListedStockTaking>>(null);
  const [isMerging, setMerging] = useState(false);
  const openSaved = useOpenDocument({
    opening: savedCountOpening,
    show: ({ key: doc }) => navigate('vio/stock-taking-orders/order', { doc }),
  });
  const { run: goOnCounting } = useRequest(countSavedOrder);
  /** Unsaved counts on the device are continued on their own screen. */
  const open = (order: ListedStockTaking) => {
    if (mayCount(order) && countsFor(order)) void goOnCounting(order, 'orders');
    else openSaved(order);
  };
  // Another user may have merged or audited the orders, so the list is read again.
  const onError = (error: unknown) => {
    list.current?.renew();
    tellFailure(error);
  };
  const { run: merge } = useRequest(mergeStockCounts, {
    onError,
    onSuccess: () => {
      setMerging(false);
      list.current?.fetch();
      Toast.success($t({ defaultMessage: '合并成功，请核对新盘点单后再审核' }));
    },
  });
  const askAndMerge = async (orders: readonly ListedStockTaking[]) => {
    const problem = mergeProblem(orders);
    if (problem) return Modal.error(problem);
    const text = $t({ defaultMessage: '确定要合并多张盘点单么' });
    if (!(await confirm(text, { ok: $t({ defaultMessage: '确认' }) }))) return;
    const { storehouseNum } = orders[0]!;
    void merge({ orderFids: orders.map(({ orderFid }) => orderFid), storehouseNum });
  };
  return (
    <DocumentList<ListedStockTaking, Filter>
      ref={list}
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入盘点单号查询' }) }}
      filter={{ defaultValue: usualCountFilter, data: fields() }}
      fetch={findOrders}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => <OrderRow order={order} onPress={() => open(order)} />}
      selection={
        isMerging
          ? {
              refuse,
              actions: (ticked) => [
                { text: $t({ defaultMessage: '取消' }), type: 'gray', onPress: () => setMerging(false) },
                { text: $t({ defaultMessage: '合并' }), type: 'primary', onPress: () => void askAndMerge(ticked) },
              ],
            }
          : undefined
      }
      footer={<ConfirmFooter onPress={() => setMerging(true)}>{$t({ defaultMessage: '合并盘点单' })}</ConfirmFooter>}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/stock-taking-orders/orders',
  component: SavedCounts,
  options: { title: $t({ defaultMessage: '盘点单' }) },
});
