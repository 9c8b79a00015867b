import dayjs, { type Dayjs } from 'dayjs';
import { useRef } from 'react';
import type { FilterField } from '#/components/filter/filterField';
import { type Duration, getDuration } from '#/components/filter/getDuration';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import type { ListViewRef } from '#/components/list/ListView';
import { branchOption } from '#/components/picker/optionPickers';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow, type DocumentTag, type Fact } from '#/documents/DocumentRow';
import { branchesField, goodsField, stateFieldOf } from '#/documents/list/filterFields';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { useOrderBatch } from '#/screens/vio/request-orders/useOrderBatch';
import { monday } from '#/services/dates/duration';
import { PRESET } from '#/services/dates/presets';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { withYen } from '#/services/numbers/moneyText';
import { round, sum } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { storedPeriod } from '#/services/session/storedFilter';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import type { Option } from '#/services/text/sharedEnums';
import { yesOrNo } from '#/services/text/yesOrNo';
import { cartSlice } from '#/trade/requisition/cart';
import {
  getRequestOrders,
  type ListedRequisition,
  type RequestOrderPage,
} from '#/trade/requisition/requestOrderService';
import { requestPrice } from '#/trade/requisition/requisition';
import { requisitionTag } from '#/trade/requisition/requisitionState';

export interface Params {
  state?: number;
  date?: number;
  branches?: Option<number>[];
}

interface Filter {
  dateType: '制单时间' | '采购日' | '审核时间';
  date: Duration;
  /** 0 stands for all, here and below. */
  state: number;
  requestOrderType: number;
  transferStateCode: number;
  settlementState: number;
  branches: Option<number>[];
  outBranch?: Option<number>;
  goods: Option<number>[];
}

const usualRequisitionFilter = ({ state = 0, date = PRESET.threeDays, branches = [] }: Params = {}): Filter => ({
  dateType: '制单时间',
  date,
  state,
  requestOrderType: 0,
  transferStateCode: 0,
  settlementState: 0,
  branches,
  goods: [],
});

const all = () => ({ value: 0, label: $t({ defaultMessage: '全部' }) });

/** Returns the user's branches that supply others. */
const centres = (keywords: string) =>
  getSession().user.branchs.filter(({ branchRdc, branchName }) => branchRdc && mentions(keywords, branchName));

const SETTLEMENTS = (): Record<number, DocumentTag> => ({
  0: { type: 'warning', text: $t({ defaultMessage: '待结算' }) },
  1: { type: 'primary', text: $t({ defaultMessage: '已生成收款单' }) },
  2: { type: 'primary', text: $t({ defaultMessage: '已结算' }) },
});

const fields = (): FilterField<Filter>[] => [
  {
    key: 'dateType',
    type: 'radio',
    label: $t({ defaultMessage: '日期类型' }),
    group: [
      { value: '制单时间', label: $t({ defaultMessage: '要货日期' }) },
      { value: '采购日', label: $t({ defaultMessage: '配送日期' }) },
      { value: '审核时间', label: $t({ defaultMessage: '审核日期' }) },
    ],
  },
  // Deliveries may be in the future.
  { key: 'date', type: 'duration-picker', label: $t({ defaultMessage: '日期范围' }), group: [] },
  stateFieldOf('state', 0, [
    { value: 1, label: $t({ defaultMessage: '待审核' }) },
    { value: 3, label: $t({ defaultMessage: '已审核' }) },
    { value: 7, label: $t({ defaultMessage: '已作废' }) },
    { value: 9, label: $t({ defaultMessage: '已失效' }) },
    { value: 11, label: $t({ defaultMessage: '已中止' }) },
  ]),
  {
    key: 'requestOrderType',
    type: 'radio',
    label: $t({ defaultMessage: '单据类型' }),
    group: [
      all(),
      { value: 2, label: $t({ defaultMessage: '门店补货' }) },
      { value: 1, label: $t({ defaultMessage: '门店加货' }) },
      { value: 3, label: $t({ defaultMessage: '门店强配' }) },
    ],
  },
  {
    key: 'transferStateCode',
    type: 'radio',
    label: $t({ defaultMessage: '配送状态' }),
    group: [
      all(),
      { value: 1, label: $t({ defaultMessage: '待处理' }) },
      { value: 6, label: $t({ defaultMessage: '拣货中' }) },
      { value: 2, label: $t({ defaultMessage: '部分发货' }) },
      { value: 3, label: $t({ defaultMessage: '全部发货' }) },
    ],
  },
  {
    key: 'settlementState',
    type: 'radio',
    label: $t({ defaultMessage: '付款状态' }),
    group: [
      all(),
      { value: 1, label: $t({ defaultMessage: '未付款' }) },
      { value: 2, label: $t({ defaultMessage: '已付款' }) },
    ],
  },
  branchesField($t({ defaultMessage: '要货门店' })),
  {
    key: 'outBranch',
    type: 'select',
    label: $t({ defaultMessage: '发货门店' }),
    group: () => branchOption({ fetch: async (keywords) => centres(keywords) }),
  },
  goodsField(),
];

/** The last day of each period. It also covers deliveries later in the week or month; weeks end on Sunday. */
const PERIOD_ENDS: Record<number, () => Dayjs> = {
  [PRESET.thisWeek]: () => monday(dayjs()).add(6, 'day'),
  [PRESET.thisMonth]: () => dayjs().endOf('month'),
};

function findOrders({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<RequestOrderPage> {
  const { user } = getSession();
  const [from, to] = getDuration(filter.date);
  const wholeEnd = filter.dateType === '采购日' && typeof filter.date === 'number' && PERIOD_ENDS[filter.date]?.();
  const end = wholeEnd ? wholeEnd.format('YYYY-MM-DD') : to;
  const chosen = filter.branches.map(({ value }) => value);
  const own = user.branchs.map(({ branchNum }) => branchNum);
  return getRequestOrders((chosen.length ? chosen : own).join(','), {
    dateType: filter.dateType,
    ...paging(page, limit),
    orderFid: keywords,
    dateFrom: `${from} 00:00:00`,
    dateTo: `${end} 23:59:59`,
    ...(filter.state && { stateCodes: filter.state }),
    ...(filter.transferStateCode && { transferStateCode: filter.transferStateCode }),
    ...(filter.settlementState && { settlementState: filter.settlementState }),
    ...(filter.requestOrderType && { requestOrderType: filter.requestOrderType }),
    branchNum: user.branchNum,
    ...(filter.outBranch && { outBranchNum: filter.outBranch.value }),
    ...(filter.goods.length > 0 && { itemNums: filter.goods.map(({ value }) => value).join(',') }),
  });
}

/** Returns an amount with only the decimals that it needs. */
const yuan = (amount: number): string => withYen(round(amount, 2));

/** Returns the money of an order with its fees. */
function totalWithFees(order: ListedRequisition, seesPrices: boolean): string {
  if (!seesPrices) return '***';
  const { orderTotalMoney = 0, requestOrderFeeMoney: freight = 0, requestOrderBillingFee: billing = 0 } = order;
  const fees = [
    freight && $t({ defaultMessage: '运费:¥{money}' }, { money: round(freight, 2) }),
    billing && $t({ defaultMessage: '开单费:¥{money}' }, { money: round(billing, 2) }),
  ].filter(Boolean);
  const total = yuan(sum([orderTotalMoney, freight, billing]));
  return fees.length ? `${total} ${$t({ defaultMessage: '(含{fees})' }, { fees: fees.join(' ') })}` : total;
}

/** Returns the facts of the order's payment. */
const paidFacts = (order: ListedRequisition, seesPrices: boolean): (Fact | false)[] => {
  const { requestOrderFundPayMoney: paid, requestOrderFundBalanceDeduct: deducted } = order;
  return [
    seesPrices && !!paid && [$t({ defaultMessage: '资金付款：' }), yuan(paid)],
    seesPrices && !!deducted && [$t({ defaultMessage: '余额抵扣：' }), yuan(deducted)],
  ];
};

function RequestOrders({ navigation, route }: ScreenProps<Params>) {
  const list = useRef<ListViewRef<ListedRequisition>>(null);
  const batch = useOrderBatch(() => void list.current?.renew());
  useHeaderActions(
    navigation,
    batch.mayStart ? [{ title: $t({ defaultMessage: '多单合并' }), onPress: batch.toggle }] : undefined,
  );
  return (
    <DocumentList<ListedRequisition, Filter, RequestOrderPage>
      ref={list}
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入单据号查询' }), delay: 500 }}
      filter={{
        defaultValue: usualRequisitionFilter(),
        initialValue: usualRequisitionFilter({ date: storedPeriod('requestOrders'), ...route.params }),
        data: fields(),
      }}
      bar={<UnfinishedCard slice={cartSlice} goOn={() => navigate('vio/replenishment/cart')} />}
      fetch={findOrders}
      selection={batch.selection}
      rowsOf={({ requestOrders }) => requestOrders}
      totals={[
        {
          title: $t({ defaultMessage: '金额' }),
          of: ({ totalMoney }) => round(totalMoney ?? 0, 2),
          authority: '配送价查看',
        },
        {
          title: $t({ defaultMessage: '运费' }),
          of: ({ totalFeeMoney }) => round(totalFeeMoney ?? 0, 2),
          authority: '配送价查看',
          hidesZero: true,
        },
        {
          title: $t({ defaultMessage: '开单费' }),
          of: ({ totalBillingFeeMoney }) => round(totalBillingFeeMoney ?? 0, 2),
          authority: '配送价查看',
          hidesZero: true,
        },
        {
          title: $t({ defaultMessage: '件数' }),
          of: ({ totalUseQty }) => round(totalUseQty ?? 0, 3),
          unit: $t({ defaultMessage: '件' }),
        },
      ]}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => (
        <DocumentRow
          number={order.orderFid}
          state={requisitionTag(order)}
          tags={[
            order.existOrderMemo && { type: 'warning', text: $t({ defaultMessage: '注' }) },
            SETTLEMENTS()[order.requestOrderSettlementState ?? -1],
          ]}
          onPress={() =>
            navigate('vio/request-orders/order', { id: order.orderFid, isWaiting: order.orderState === 1 })
          }
          facts={[
            [$t({ defaultMessage: '要货门店：' }), order.branchName],
            [$t({ defaultMessage: '制单人：' }), order.orderCreator],
            order.orderState !== 1 && [$t({ defaultMessage: '审核人：' }), order.orderAuditor],
            order.orderState === 1
              ? [$t({ defaultMessage: '制单时间：' }), order.requestOrderCreateTime]
              : [$t({ defaultMessage: '审核时间：' }), order.orderAuditTime],
            !!order.requestOrderPurchaseDate && [
              $t({ defaultMessage: '配送日期：' }),
              order.requestOrderPurchaseDate.slice(0, 10),
            ],
            !!order.requestBatchName && [$t({ defaultMessage: '要货周期：' }), order.requestBatchName],
            [$t({ defaultMessage: '金额：' }), totalWithFees(order, may(requestPrice(order)))],
            ...paidFacts(order, may(requestPrice(order))),
            [$t({ defaultMessage: '件数：' }), round(order.requestOrderUseQty ?? 0, 3)],
            !!order.orderMemo && [$t({ defaultMessage: '备注：' }), order.orderMemo],
            [$t({ defaultMessage: '是否生成调出单：' }), yesOrNo(order.transferOutFids?.length)],
          ]}
        />
      )}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/request-orders/orders',
  component: RequestOrders,
  options: { title: $t({ defaultMessage: '要货单' }) },
});
