import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import type { FilterField } from '#/components/filter/filterField';
import { timesOf } from '#/components/filter/getDuration';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { ownBranchField, stateFieldOf } from '#/documents/list/filterFields';
import { PRESET } from '#/services/dates/presets';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type Option, recentDateTypes } from '#/services/text/sharedEnums';
import { carryDay, carryState, isCarried } from '#/trade/stock/carry/stockCarry';
import { getInventoryBusiness, type StockCarryOrder } from '#/trade/stock/carry/stockCarryService';

interface Filter {
  dateType: number;
  branch?: Option<number>;
  /** 0 for all. */
  orderState: number;
}
const usualCarryFilter: Filter = { dateType: PRESET.threeDays, orderState: 0 };

const fields = (): FilterField<Filter>[] => [
  { key: 'dateType', type: 'radio', label: $t({ defaultMessage: '结转日期' }), group: recentDateTypes() },
  ownBranchField(),
  stateFieldOf(
    'orderState',
    0,
    [1, 2, 3, 4].map((value) => ({ value, label: carryState(value).text })),
  ),
];

function findOrders({ page, limit, filter }: DocumentQuery<Filter>): Promise<StockCarryOrder[]> {
  const own = getSession().user.branchs.map(({ branchNum }) => branchNum);
  return getInventoryBusiness({
    branchNums: String(filter.branch?.value ?? own.join(',')),
    ...timesOf(filter.dateType),
    orderState: filter.orderState || undefined,
    ...paging(page, limit),
  });
}

/** Shows the documents that carry the cost of stock forward, by branch. */
function StockCarries({ navigation }: ScreenProps) {
  const mayEdit = useMay('成本结转编辑');
  const open = (order: StockCarryOrder) =>
    isCarried(order.stockCarryStatus)
      ? navigate('vio/inventory-business/success', { order })
      : navigate('vio/inventory-business/detail', { order });
  return (
    <DocumentList<StockCarryOrder, Filter>
      navigation={navigation}
      filter={{ defaultValue: usualCarryFilter, data: fields() }}
      limit={10}
      fetch={findOrders}
      keyExtractor={({ stockCarryId }) => String(stockCarryId)}
      renderItem={(order) => (
        <DocumentRow
          number={String(order.stockCarryId)}
          state={carryState(order.stockCarryStatus)}
          onPress={() => open(order)}
          facts={[
            [$t({ defaultMessage: '结转门店：' }), order.branchName],
            [$t({ defaultMessage: '上次结转日期：' }), carryDay(order.stockCarryLastCarryDate)],
            [$t({ defaultMessage: '结转日期：' }), carryDay(order.stockCarryDate)],
          ]}
        />
      )}
      footer={
        mayEdit && (
          <ConfirmFooter onPress={() => navigate('vio/inventory-business/add')}>
            {$t({ defaultMessage: '新增成本结转' })}
          </ConfirmFooter>
        )
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/inventory-business/list',
  component: StockCarries,
  options: { title: $t({ defaultMessage: '成本结转' }) },
});
