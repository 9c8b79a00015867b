import type { FilterField } from '#/components/filter/filterField';
import { timesOf } from '#/components/filter/getDuration';
import { branchOption } from '#/components/picker/optionPickers';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { goodsField, stateField } from '#/documents/list/filterFields';
import { moneyOfAll } from '#/documents/list/moneyOfAll';
import { redOrderField } from '#/documents/list/redOrderField';
import { moneyFact } from '#/documents/moneyFact';
import { signatures } from '#/documents/signatures';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { receivingBranches } from '#/services/branch/receivingBranches';
import { PRESET } from '#/services/dates/presets';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { storedPeriod } from '#/services/session/storedFilter';
import { $t } from '#/services/text/intl';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import { resumeTransfer } from '#/trade/transfer/out/openGoodsEntry';
import { receiversOfCentre } from '#/trade/transfer/out/receivers';
import { arrivalText, priceAuthority, TRANSFER_PRICE, transferState } from '#/trade/transfer/out/transferDocument';
import { transferOutSlice } from '#/trade/transfer/out/transferOut';
import { getTransferOutOrders } from '#/trade/transfer/out/transferOutService';

interface Filter {
  date: number;
  state: number;
  /** -1 for all. */
  outInState?: number;
  branch?: Option<number>;
  goods?: Option<number>[];
  filterRedOrder: boolean;
  /** The sending branch, if the list is opened for another one. */
  outBranch?: Option<number>;
}

export interface Params extends Partial<Pick<Filter, 'state' | 'date' | 'outInState'>> {
  filter?: Partial<Filter>;
}

type Row = Awaited<ReturnType<typeof getTransferOutOrders>>[number];

/** The filter after "重置", which also clears all choices. */
const usualTransferFilter: Filter = { date: PRESET.threeDays, state: 0, filterRedOrder: true };

function initialFilter({ state, date, outInState, filter }: Params = {}): Filter {
  return {
    ...usualTransferFilter,
    date: date ?? storedPeriod('transferOutOrders'),
    state: state ?? usualTransferFilter.state,
    outInState: outInState ?? -1,
    goods: [],
    ...filter,
  };
}

const fields = (): FilterField<Filter>[] => {
  const all = $t({ defaultMessage: '全部' });
  const options = (...labels: [number, string][]) => labels.map(([value, label]) => ({ value, label }));
  return [
    { key: 'date', type: 'radio', label: $t({ defaultMessage: '调出日期' }), group: dateTypes() },
    stateField(
      'state',
      ...options(
        [3, $t({ defaultMessage: '已配货' })],
        [4, $t({ defaultMessage: '已发货' })],
        [7, $t({ defaultMessage: '已作废' })],
      ),
    ),
    {
      key: 'outInState',
      type: 'radio',
      label: $t({ defaultMessage: '调入状态' }),
      group: options(
        [-1, all],
        [0, $t({ defaultMessage: '未调入' })],
        [1, $t({ defaultMessage: '部分调入' })],
        [2, $t({ defaultMessage: '全部调入' })],
      ),
    },
    { key: 'branch', type: 'select', label: $t({ defaultMessage: '调往门店' }), group: pickReceiver },
    goodsField(),
    redOrderField(),
  ];
};

const pickReceiver = () => branchOption({ fetch: (keywords) => receivingBranches(getSession().user, keywords) });

function findOrders({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<Row[]> {
  const { date, state, outInState = -1, goods, filterRedOrder, outBranch } = filter;
  return getTransferOutOrders(page, limit, {
    outBranchNum: outBranch?.value ?? getSession().user.branchNum,
    orderFid: keywords,
    ...timesOf(date),
    orderState: [1, 2, 7].includes(state) ? state : undefined,
    queryUnPick: state === 3 ? false : undefined,
    queryUnSend: state === 4 ? false : undefined,
    branchNums: filter.branch?.value ?? receiversOfCentre(),
    filterRedOrder,
    ...(outInState >= 0 && { outInState, dateType: '审核时间' }),
    itemNums: goods?.map((one) => one.value).join(','),
  });
}

const OrderRow = ({ order }: { order: Row }) => (
  <DocumentRow
    number={order.orderFid}
    isReversed={order.repealFlag || order.antiFlag}
    state={transferState(order)}
    onPress={() => navigate('vio/transfer-out-orders/order', { id: order.orderFid, isWaiting: order.orderState === 1 })}
    facts={[
      [$t({ defaultMessage: '调往门店：' }), order.branchName],
      moneyFact(order.orderTotalMoney ?? 0, priceAuthority(order)),
      ...signatures(order),
      [$t({ defaultMessage: '调入状态：' }), arrivalText(order)],
    ]}
    memo={[$t({ defaultMessage: '备注：' }), order.orderMemo]}
  />
);

const TransferOutOrders = ({ navigation, route }: ScreenProps<Params>) => (
  <DocumentList<Row, Filter>
    navigation={navigation}
    search={{ placeholder: $t({ defaultMessage: '请输入调出单号查询' }) }}
    filter={{
      defaultValue: usualTransferFilter,
      initialValue: initialFilter(route.params),
      data: fields(),
    }}
    bar={<UnfinishedCard slice={transferOutSlice} goOn={resumeTransfer} />}
    fetch={findOrders}
    totals={[moneyOfAll($t({ defaultMessage: '调出金额：' }), ({ totalMoney }) => totalMoney, TRANSFER_PRICE)]}
    keyExtractor={({ orderFid }) => orderFid}
    renderItem={(order) => <OrderRow order={order} />}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'vio/transfer-out-orders/orders',
  component: TransferOutOrders,
  options: { title: $t({ defaultMessage: '调出单' }) },
});
