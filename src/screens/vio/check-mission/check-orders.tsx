import { useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import type { FilterField } from '#/components/filter/filterField';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { useReturn } from '#/components/hooks/useReturn';
import { Loaded } from '#/components/page/Loaded';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { stateFieldOf } from '#/documents/list/filterFields';
import { missionStatusTag } from '#/screens/vio/check-mission/statusTag';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { CheckOrder } from '#/trade/stock/count/checkOrder';
import { type CountingTask, getCheckOrders, getMission } from '#/trade/stock/count/countingTaskService';
import { openShelf, statusOf, takesNew } from '#/trade/stock/count/shelfCount';

export interface Params {
  /** The number of the task. */
  orderFid: string;
}

type Kind = CheckOrder['checkOrderType'];

/** Each kind has a filter of its own: 0 all, 1 being counted, 2 done. */
type Filter = Record<Kind, number>;

const fields = (kind: Kind): FilterField<Filter>[] => [
  stateFieldOf(kind, 0, [
    { value: 1, label: statusOf(kind, false) },
    { value: 2, label: statusOf(kind, true) },
  ]),
];

const OrderRow = ({ order, task, onPress }: { order: CheckOrder; task: CountingTask; onPress: () => void }) => (
  <DocumentRow
    number={order.preCheckOrderFid ?? ''}
    state={missionStatusTag(order.checkOrderStatus)}
    onPress={onPress}
    facts={[
      [$t({ defaultMessage: '仓库：' }), task.storehouseName],
      [$t({ defaultMessage: '门店：' }), order.branchName],
      [
        order.checkOrderType === '预盘单' ? $t({ defaultMessage: '初盘人：' }) : $t({ defaultMessage: '复盘人：' }),
        order.checkOrderFirstOperator,
      ],
      [$t({ defaultMessage: '货架号：' }), order.checkOrderShelveNum],
    ]}
  />
);

interface Props extends Pick<ScreenProps, 'navigation'> {
  task: CountingTask;
}

/** Shows the first and second counts of a task's shelves. */
function ShelfCounts({ navigation, task }: Props) {
  const [kind, setKind] = useState<Kind>('预盘单');
  const { run: open } = useRequest(openShelf);
  const findOrders = ({ page, limit, keywords, filter, tab }: DocumentQuery<Filter>) =>
    getCheckOrders({
      orderFid: task.checkOrderMissionFid,
      orderType: tab as Kind,
      keywords,
      orderState: filter[tab as Kind] || undefined,
      ...paging(page, limit),
    });
  return (
    <DocumentList<CheckOrder, Filter>
      navigation={navigation}
      limit={10}
      search={{ placeholder: $t({ defaultMessage: '输入货架号' }) }}
      filter={{ defaultValue: { 预盘单: 0, 复盘单: 0 }, data: fields(kind) }}
      tabs={[
        { key: '预盘单', title: $t({ defaultMessage: '预盘单' }) },
        { key: '复盘单', title: $t({ defaultMessage: '复盘单' }) },
      ]}
      onTab={(key) => setKind(key as Kind)}
      fetch={findOrders}
      keyExtractor={({ preCheckOrderFid }) => String(preCheckOrderFid)}
      renderItem={(order) => <OrderRow order={order} task={task} onPress={() => void open(task, order)} />}
      footer={
        takesNew(task, kind) &&
        (kind === '预盘单' ? (
          <ConfirmFooter onPress={() => navigate('vio/check-mission/preselect', { mission: task })}>
            {$t({ defaultMessage: '新建预盘单' })}
          </ConfirmFooter>
        ) : (
          <ConfirmFooter onPress={() => navigate('vio/check-mission/reselect', { mission: task })}>
            {$t({ defaultMessage: '新建复盘单' })}
          </ConfirmFooter>
        ))
      }
    />
  );
}

function TaskScreen({ navigation, route }: ScreenProps<Params>) {
  const { orderFid } = route.params;
  const task = useLoad(() => getMission({ orderFid }), [orderFid]);
  // A saved count may have changed the state of the task.
  useReturn(navigation, () => void task.reload());
  // The list below says by itself that it couldn't be renewed.
  const shown = task.data ? { ...task, error: undefined } : task;
  return <Loaded from={shown}>{(found) => <ShelfCounts navigation={navigation} task={found} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/check-mission/check-orders',
  component: TaskScreen,
  options: { title: $t({ defaultMessage: '预盘单' }) },
});
