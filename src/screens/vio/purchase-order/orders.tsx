import type { FilterField } from '#/components/filter/filterField';
import { type Duration, timesOf } from '#/components/filter/getDuration';
import { employeeOption, inOwnBranches } from '#/components/picker/optionPickers';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { goodsField, stateField, suppliedBranchField, supplierField } from '#/documents/list/filterFields';
import { moneyOfAll } from '#/documents/list/moneyOfAll';
import { signatures } from '#/documents/signatures';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { PRESET } from '#/services/dates/presets';
import { navigate } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { branchesAsked } from '#/trade/purchase/askedBranches';
import { PURCHASE_PRICE, purchaseState } from '#/trade/purchase/order/purchaseDocument';
import { purchaseOpening } from '#/trade/purchase/order/purchaseKind';
import { purchaseOrderSlice } from '#/trade/purchase/order/purchaseOrder';
import {
  getPurchaseOrders,
  type PurchaseOrderQuery,
  type PurchaseOrderRow,
} from '#/trade/purchase/order/purchaseService';

type ReceiveState = NonNullable<PurchaseOrderQuery['receiveState']> | '全部';

interface Filter {
  date: Duration;
  /** 0 all, 1 pending, 2 audited, 7 voided. */
  state: number;
  receiveState: ReceiveState;
  branch?: Option<number>;
  supplier?: Option<number>;
  goods?: Option<number>[];
  /** The salesman. */
  operator?: Option<number>;
}

export type Params = Partial<Pick<Filter, 'state' | 'date' | 'branch' | 'receiveState'>>;

const usualPurchaseFilter: Filter = { date: PRESET.threeDays, state: 0, receiveState: '全部' };

const initialFilter = ({ state, date, branch, receiveState }: Params = {}): Filter => ({
  date: date ?? usualPurchaseFilter.date,
  state: state ?? usualPurchaseFilter.state,
  receiveState: receiveState ?? usualPurchaseFilter.receiveState,
  branch,
});

const fields = (): FilterField<Filter>[] => [
  { key: 'date', type: 'duration-picker', label: $t({ defaultMessage: '收货日期' }) },
  stateField('state', { value: 7, label: $t({ defaultMessage: '已作废' }) }),
  ...suppliedBranchField(),
  {
    key: 'receiveState',
    type: 'radio',
    label: $t({ defaultMessage: '收货状态' }),
    group: [
      { value: '全部', label: $t({ defaultMessage: '全部' }) },
      { value: '未收货', label: $t({ defaultMessage: '未收货' }) },
      { value: '收货完成', label: $t({ defaultMessage: '收货完成', description: 'state' }) },
      { value: '部分收货', label: $t({ defaultMessage: '部分收货' }) },
      { value: '中止', label: $t({ defaultMessage: '中止', description: 'state' }) },
    ],
  },
  supplierField({ queryPool: true }),
  goodsField(),
  {
    key: 'operator',
    type: 'select',
    label: $t({ defaultMessage: '业务员' }),
    group: ({ operator }) => employeeOption(operator, { ...inOwnBranches(), orderType: '业务员' }),
  },
];

function findOrders({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<PurchaseOrderRow[]> {
  const { date, state, receiveState, branch, supplier, goods = [], operator } = filter;
  return getPurchaseOrders(page, limit, {
    branchNums: branchesAsked(branch),
    orderFid: keywords,
    ...timesOf(date),
    orderState: state,
    supplierNum: supplier?.value,
    operator: operator?.label,
    receiveState: receiveState === '全部' ? undefined : receiveState,
    itemNums: goods.map(({ value }) => value),
  });
}

const OrderRow = ({ order, onPress }: { order: PurchaseOrderRow; onPress: () => void }) => (
  <DocumentRow
    number={order.orderFid}
    state={purchaseState(order)}
    facts={[
      [$t({ defaultMessage: '订货门店：' }), order.branchName],
      [$t({ defaultMessage: '供应商：' }), order.supplierName],
      ...signatures(order),
    ]}
    onPress={onPress}
  />
);

/** Shows the orders to suppliers. */
function PurchaseOrders({ navigation, route }: ScreenProps<Params>) {
  const open = useOpenDocument({
    opening: ({ orderFid, orderState }: PurchaseOrderRow) => purchaseOpening(orderFid, orderState),
    show: ({ key: id }) => navigate('vio/purchase-order/order', { id }),
  });
  return (
    <DocumentList<PurchaseOrderRow, Filter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入订单号查询' }) }}
      filter={{
        defaultValue: usualPurchaseFilter,
        initialValue: initialFilter(route.params),
        data: fields(),
      }}
      bar={<UnfinishedCard slice={purchaseOrderSlice} goOn={() => navigate('vio/purchase-order/goods', THE_DRAFT)} />}
      fetch={findOrders}
      totals={[
        moneyOfAll(
          $t({ defaultMessage: '订单金额：' }),
          ({ purchaseOrderTotalMoney }) => purchaseOrderTotalMoney,
          PURCHASE_PRICE,
        ),
      ]}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => <OrderRow order={order} onPress={() => open(order)} />}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/purchase-order/orders',
  component: PurchaseOrders,
  options: { title: $t({ defaultMessage: '采购订单' }) },
});
