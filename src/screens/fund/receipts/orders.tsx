import { useRef } from 'react';
import type { FilterField } from '#/components/filter/filterField';
import { type Duration, getDuration } from '#/components/filter/getDuration';
import type { ListViewRef } from '#/components/list/ListView';
import { settlementTypeOptions } from '#/components/picker/optionPickers';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { stateFieldOf } from '#/documents/list/filterFields';
import { PRESET } from '#/services/dates/presets';
import {
  type FundReceiptOrder,
  getUncheckedReceiptOrders,
  type PaymentStatus,
} from '#/services/fund/fundPaymentService';
import { WHOLE_LIST } from '#/services/http/paging';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { yuanText } from '#/services/numbers/moneyText';
import { sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { removeEmoji } from '#/services/text/removeEmoji';
import type { Option } from '#/services/text/sharedEnums';
import { businessTypeNames } from '#/trade/payment/businessType';
import { usePaymentChanges } from '#/trade/payment/paymentChanges';
import { paymentStatusTag, wholeAmount } from '#/trade/payment/paymentOrder';
import { useBusinessTypes } from '#/trade/payment/useBusinessTypes';
import { VoidCountdown } from '#/trade/payment/VoidCountdown';

interface Filter {
  /** A business type; empty for all. */
  type: string;
  date: Duration;
  /** Empty for all. */
  pay_type: PaymentStatus;
  settlement?: Option<number>[];
}

export interface Params {
  /** The tab that is open first, counted from 0: 全部, 待付款, 已付款. */
  state?: number;
}

const usualPaymentFilter: Filter = { type: '', date: PRESET.threeDays, pay_type: '' };

/** The tabs of the list. Their keys are the states in the request. */
const tabs = () => [
  { key: '', title: $t({ defaultMessage: '全部' }) },
  { key: 'CREATED', title: $t({ defaultMessage: '待付款' }) },
  { key: 'AUDITED,VERIFYING,VERIFIED', title: $t({ defaultMessage: '已付款' }) },
];

const fields = (businessTypes: Option[]): FilterField<Filter>[] => [
  {
    key: 'type',
    type: 'radio',
    label: $t({ defaultMessage: '单据类型' }),
    group: [{ value: '', label: $t({ defaultMessage: '全部' }) }, ...businessTypes],
  },
  {
    key: 'date',
    type: 'duration-picker',
    label: $t({ defaultMessage: '日期' }),
    // The period may cover a whole month.
    extraProps: { timeSpan: 31, exceptFuture: true },
  },
  stateFieldOf('pay_type', '', [
    { value: 'NO_PAY', label: $t({ defaultMessage: '待付款' }) },
    { value: 'CANCEL_PAY', label: $t({ defaultMessage: '申诉' }) },
    { value: 'CONFIRMED', label: $t({ defaultMessage: '冻结中' }) },
    { value: 'ALL_PAY', label: $t({ defaultMessage: '已付款' }) },
    { value: 'REJECT', label: $t({ defaultMessage: '已作废' }) },
  ]),
  {
    key: 'settlement',
    type: 'multi-select',
    label: $t({ defaultMessage: '结算方式' }),
    group: ({ settlement }) => settlementTypeOptions(settlement),
  },
];

function findOrders({ keywords, filter, tab }: DocumentQuery<Filter>): Promise<FundReceiptOrder[]> {
  const [start_at, end_at] = getDuration(filter.date);
  return getUncheckedReceiptOrders({
    id: removeEmoji(keywords),
    business_type: filter.type,
    start_at,
    end_at,
    settlement_type: filter.settlement?.map(({ label }) => label).join(','),
    pay_type: filter.pay_type,
    state: tab,
  });
}

function OrderRow({ order, onPress }: { order: FundReceiptOrder; onPress: () => void }) {
  const isOpen = order.pay_type === 'NO_PAY' || order.pay_type === 'CANCEL_PAY';
  return (
    <DocumentRow
      number={order.id}
      state={paymentStatusTag(order.pay_type)}
      onPress={onPress}
      facts={[
        [$t({ defaultMessage: '单据类型：' }), businessTypeNames(order)],
        [$t({ defaultMessage: '收款账户：' }), order.src_account_name],
        [$t({ defaultMessage: '单据金额：' }), yuanText(wholeAmount(order))],
        [$t({ defaultMessage: '往来单位：' }), order.dst_unit_name],
        isOpen
          ? [$t({ defaultMessage: '提交时间：' }), order.create_at]
          : [$t({ defaultMessage: '审核时间：' }), order.audit_at],
        order.pay_type === 'NO_PAY' && !!order.deadline && ['', <VoidCountdown key="" deadline={order.deadline} />],
      ]}
    />
  );
}

function PaymentOrders({ navigation, route }: ScreenProps<Params>) {
  const businessTypes = useBusinessTypes();
  const list = useRef<ListViewRef<FundReceiptOrder>>(null);
  usePaymentChanges(() => void list.current?.renew());
  return (
    <DocumentList<FundReceiptOrder, Filter>
      ref={list}
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入收款单号查询' }), delay: 800 }}
      filter={{ defaultValue: usualPaymentFilter, data: fields(businessTypes) }}
      tabs={tabs()}
      openTab={tabs()[route.params?.state ?? 0]?.key}
      totals={[
        {
          title: $t({ defaultMessage: '总单据金额：' }),
          of: (orders) => sum(orders.map(wholeAmount)),
        },
        { title: $t({ defaultMessage: '笔数：' }), of: (orders) => orders.length, unit: '' },
      ]}
      // The answer always holds the whole list.
      limit={WHOLE_LIST}
      fetch={findOrders}
      keyExtractor={({ id }) => id}
      renderItem={(order) => (
        <OrderRow order={order} onPress={() => navigation.navigate('fund/receipts/order', { order })} />
      )}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'fund/receipts/orders',
  component: PaymentOrders,
  options: { title: $t({ defaultMessage: '付款单管理' }) },
});
