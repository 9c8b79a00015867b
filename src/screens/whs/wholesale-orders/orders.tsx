import type { FilterField } from '#/components/filter/filterField';
import { getDuration } from '#/components/filter/getDuration';
import { Money } from '#/components/money/Money';
import { goodsOptions } from '#/components/picker/optionPickers';
import { pickClients, pickOption } from '#/components/picker/pickers';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { signatures } from '#/documents/signatures';
import { getClientEmployees } from '#/services/commonService/wholesaleClients';
import { dateTypes, type Option } from '#/services/constants/sharedEnums';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { round, sum } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { BOOKING_PRICE, bookingState } from '#/trade/wholesale/booking';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { getWholesaleOrders } from '#/trade/wholesale/wholesaleService';

interface Filter {
  dateType: number;
  /** The name of the state; empty for all. */
  orderState: string;
  client: readonly Option[];
  clientEmployee?: Option<number>;
  /** 0 all, 1 unpaid, 2 paid. */
  enablePayConfirm: number;
  itemNums: readonly Option<number>[];
}

export interface Params extends Partial<Pick<Filter, 'dateType' | 'orderState'>> {
  refresh?: boolean;
}

const usual: Filter = { dateType: 1, orderState: '', client: [], enablePayConfirm: 0, itemNums: [] };

const initialFilter = ({ dateType, orderState }: Params = {}): Filter => ({
  ...usual,
  dateType: dateType ?? usual.dateType,
  orderState: orderState ?? usual.orderState,
});

const pickSalesman = (value?: Option<number>) =>
  pickOption({
    title: $t({ defaultMessage: '选择销售员' }),
    value,
    fetch: async () =>
      (await getClientEmployees(getSession().user.branchNum)).map(({ employeeName, employeeNum }) => ({
        label: employeeName,
        value: employeeNum,
      })),
  });

const fields = (): FilterField<Filter>[] => {
  const all = $t({ defaultMessage: '全部' });
  return [
    { key: 'dateType', type: 'radio', label: $t({ defaultMessage: '提交日期' }), group: dateTypes() },
    {
      key: 'orderState',
      type: 'radio',
      label: $t({ defaultMessage: '单据状态' }),
      group: [
        { value: '', label: all },
        { value: '制单', label: $t({ defaultMessage: '待审核' }) },
        { value: '审核', label: $t({ defaultMessage: '已审核' }) },
        { value: '作废', label: $t({ defaultMessage: '已作废' }) },
      ],
    },
    {
      key: 'client',
      type: 'multi-select',
      label: $t({ defaultMessage: '客户' }),
      group: ({ client }) => pickClients({ value: client }),
    },
    {
      key: 'clientEmployee',
      type: 'select',
      label: $t({ defaultMessage: '销售员' }),
      group: ({ clientEmployee }) => pickSalesman(clientEmployee),
    },
    {
      key: 'enablePayConfirm',
      type: 'radio',
      label: $t({ defaultMessage: '付款状态' }),
      group: [
        { value: 0, label: all },
        { value: 1, label: $t({ defaultMessage: '未付款' }) },
        { value: 2, label: $t({ defaultMessage: '已付款' }) },
      ],
    },
    {
      key: 'itemNums',
      type: 'multi-select',
      label: $t({ defaultMessage: '商品' }),
      group: ({ itemNums }) => goodsOptions(itemNums),
    },
  ];
};

function findOrders({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<WholesaleOrder[]> {
  const { dateType, orderState, client, clientEmployee, enablePayConfirm, itemNums } = filter;
  const [start, end] = getDuration(dateType);
  return getWholesaleOrders({
    dateFrom: `${start} 00:00:00`,
    dateTo: `${end} 23:59:59`,
    offset: (page - 1) * limit,
    limit,
    bookOrderState: '',
    orderState,
    dateType: '制单时间',
    orderFid: keywords,
    clientFid: client.map(({ value }) => value).join(','),
    regionNums: getSession()
      .user.regions.map(({ regionNum }) => regionNum)
      .join(','),
    enablePayConfirm: enablePayConfirm ? enablePayConfirm === 2 : undefined,
    operator: clientEmployee?.label,
    itemNums: itemNums.map(({ value }) => value),
  });
}

function OrderRow({ order }: { order: WholesaleOrder }) {
  const { wholesaleBookPostFee: freight = 0 } = order;
  const money = round(sum([order.orderTotalMoney, freight]), 2, 'halfUp');
  return (
    <DocumentRow
      number={order.orderFid}
      tags={[
        order.existOrderMemo && { type: 'warning', text: $t({ defaultMessage: '注' }) },
        order.wholesaleBookEnablePayConfirm && { type: 'primary', text: $t({ defaultMessage: '已结算' }) },
      ]}
      state={bookingState(order)}
      onPress={() => navigate('whs/wholesale-orders/order', { id: order.orderFid })}
      facts={[
        [$t({ defaultMessage: '客户：' }), order.clientName],
        ...signatures({ ...order, orderState: order.state.stateCode }),
        [$t({ defaultMessage: '金额：' }), <Money key="money" size="sm" price={money} authority={BOOKING_PRICE} />],
        !!freight && [$t({ defaultMessage: '运费：' }), `¥${freight}`],
      ]}
    />
  );
}

const WholesaleOrders = ({ navigation, route }: ScreenProps<Params>) => (
  <DocumentList<WholesaleOrder, Filter>
    navigation={navigation}
    limit={50}
    search={{ placeholder: $t({ defaultMessage: '输入批发订单号查询' }) }}
    filter={{ defaultValue: usual, initialValue: initialFilter(route.params), data: fields(), scrollable: true }}
    fetch={findOrders}
    totals={[
      {
        title: $t({ defaultMessage: '订单金额：' }),
        // Every row carries the money of the whole query.
        of: ([first]) => round(first?.wholesaleBookAllMoney || 0, 2, 'halfUp'),
        authority: BOOKING_PRICE,
      },
    ]}
    keyExtractor={({ orderFid }) => orderFid}
    renderItem={(order) => <OrderRow order={order} />}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale-orders/orders',
  component: WholesaleOrders,
  options: { title: $t({ defaultMessage: '批发订单' }) },
});
