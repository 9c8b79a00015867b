import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import type { FilterField } from '#/components/filter/filterField';
import { type Duration, timesOf } from '#/components/filter/getDuration';
import { ownBranchOption, usersBranch } from '#/components/picker/optionPickers';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow, type StateTag } from '#/documents/DocumentRow';
import { stateFieldOf } from '#/documents/list/filterFields';
import { PRESET } from '#/services/dates/presets';
import { WHOLE_LIST } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { beginReturn } from '#/trade/warehouse/basketReturn/basketReturnKind';
import { basketReturnState, type StoredBasketReturn } from '#/trade/warehouse/basketReturn/basketReturnOrder';
import { getBasketReturns } from '#/trade/warehouse/basketReturn/basketReturnService';
import { type CentreClient, findCentreClient } from '#/trade/warehouse/logisticsService';
import { warehouseOf } from '#/trade/warehouse/warehouse';

interface Filter {
  date: Duration;
  /** 0 for all. */
  orderState: number;
  branch: Option<number>;
}

const fields = (): FilterField<Filter>[] => [
  { key: 'date', type: 'duration-picker', label: $t({ defaultMessage: '调整日期' }) },
  stateFieldOf('orderState', 0, [
    { value: 3, label: $t({ defaultMessage: '待批复' }) },
    { value: 7, label: $t({ defaultMessage: '已同意' }) },
    { value: 11, label: $t({ defaultMessage: '已拒绝' }) },
    { value: 19, label: $t({ defaultMessage: '已失效' }) },
  ]),
  {
    key: 'branch',
    type: 'select',
    label: $t({ defaultMessage: '申请门店' }),
    group: ({ branch }) => ownBranchOption(branch),
    // The list always shows one store.
    after: ({ branch }) => (branch ? {} : { branch: usersBranch() }),
  },
];

/** Returns the tag of the state, which is red if the baskets stay with the store. */
const stateOf = (order: StoredBasketReturn): StateTag | undefined => {
  const text = basketReturnState(order);
  const types: Record<number, StateTag['type']> = { 3: 'warning', 7: 'success', 11: 'error', 19: 'error' };
  return text ? { text, type: types[order.stateCode]! } : undefined;
};

interface Row {
  order: StoredBasketReturn;
  /** The store's record at the centre with the application. */
  client: CentreClient;
}

async function findReturns({ keywords, filter }: DocumentQuery<Filter>): Promise<Row[]> {
  // Worked out first, as a renewal would tell the earliest day again after an `await`.
  const days = timesOf(filter.date);
  const client = await findCentreClient(filter.branch.value);
  if (!client.wmsClientNum) throw new Error($t({ defaultMessage: 'WMS配送客户未添加配送中心门店' }));
  const orders = await getBasketReturns({
    ...warehouseOf(client.branchNum),
    clientNums: [client.wmsClientNum],
    ...days,
    appUserName: getSession().user.userName,
    stateCodes: filter.orderState ? [filter.orderState] : [],
    keyword: keywords,
  });
  return orders.map((order) => ({ order, client }));
}

const add = () => {
  beginReturn();
  navigate('wms/return-basket/add');
};

/** Shows the baskets that a store has returned to its centre. */
function BasketReturns({ navigation }: ScreenProps) {
  return (
    <DocumentList<Row, Filter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入单号查询' }), delay: 800 }}
      filter={{ defaultValue: { date: PRESET.threeDays, orderState: 0, branch: usersBranch() }, data: fields() }}
      fetch={findReturns}
      limit={WHOLE_LIST}
      keyExtractor={({ order }) => order.basketReturnOrderFid}
      renderItem={({ order, client }) => (
        <DocumentRow
          number={order.basketReturnOrderFid}
          state={stateOf(order)}
          onPress={() => navigate('wms/return-basket/detail', { item: order, wmsCLient: client })}
          facts={[
            [$t({ defaultMessage: '申请门店:' }), order.clientName || '-'],
            !!(order.driverName || order.driverPhone) && [
              $t({ defaultMessage: '驾驶员:' }),
              `${order.driverName || '-'} ${order.driverPhone || '-'}`,
            ],
            [$t({ defaultMessage: '制单时间：' }), order.createTime || '-'],
          ]}
          memo={[$t({ defaultMessage: '拒绝原因：' }), order.reason]}
        />
      )}
      footer={<ConfirmFooter onPress={add}>{$t({ defaultMessage: '新增' })}</ConfirmFooter>}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'wms/return-basket/orders',
  component: BasketReturns,
  options: { title: $t({ defaultMessage: '还筐申请' }) },
});
