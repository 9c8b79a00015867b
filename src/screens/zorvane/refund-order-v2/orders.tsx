import { useRef } from 'react';
import type { FilterField } from '#/components/filter/filterField';
import { getDuration } from '#/components/filter/getDuration';
import type { ListViewRef } from '#/components/list/ListView';
import { Scanner } from '#/devices/scanner/Scanner';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { useSteps } from '#/documents/steps';
import { RefundItem } from '#/screens/zorvane/refund-order-v2/RefundItem';
import { PRESET } from '#/services/dates/presets';
import { type ZorvaneUserBranch, zorvaneUserManagementRead } from '#/services/mall/zorvaneUserService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import { pickMallStores } from '#/trade/mall/pickMallStores';
import { getMallOrders, type ZorvaneRefundOrder } from '#/trade/mall/refundOrder/refundOrderService';
import { LOOKS_EVERY, useOrderNotices } from '#/trade/mall/useOrderNotices';
import { usualStores } from '#/trade/mall/userStore';
import { WithStore } from '#/trade/mall/WithStore';

interface Filter {
  /** A date preset; 0 for all days. */
  date: number;
  /** An empty list stands for all stores. */
  branches: readonly Option<number>[];
}

const STAMP = 'YYYY-MM-DD HH:mm:ss';

const fields = (): FilterField<Filter>[] => [
  {
    key: 'date',
    type: 'radio',
    label: $t({ defaultMessage: '日期' }),
    group: [{ value: 0, label: $t({ defaultMessage: '全部' }) }, ...dateTypes()],
  },
  {
    key: 'branches',
    type: 'multi-select',
    label: $t({ defaultMessage: '提货门店/发货仓库' }),
    group: ({ branches }) => pickMallStores(branches),
  },
];

/** The tabs of the list. Their keys are the states in the request. */
const tabs = () => [
  { key: '', title: $t({ defaultMessage: '全部' }) },
  { key: 'REFUNDING', title: $t({ defaultMessage: '退款中' }) },
  { key: 'REJECTED', title: $t({ defaultMessage: '已拒绝' }) },
  { key: 'REVERSED', title: $t({ defaultMessage: '已撤销' }) },
  { key: 'REFUNDED', title: $t({ defaultMessage: '已退款' }) },
  { key: 'ABNORMAL', title: $t({ defaultMessage: '退款异常' }) },
];

async function findRefunds({
  page,
  limit,
  keywords,
  filter: { date, branches },
  tab,
}: DocumentQuery<Filter>): Promise<readonly ZorvaneRefundOrder[]> {
  const found = await getMallOrders({
    page_number: page,
    page_size: limit,
    pick_branch_ids: branches.map(({ value }) => value),
    refund_states: tab ? [tab] : [],
    ...(date && { start_at: getDuration(date, STAMP) }),
    ...(keywords && { id_or_phone: keywords }),
  });
  return found?.content ?? [];
}

function RefundList({ navigation, own }: Pick<ScreenProps, 'navigation'> & { own: ZorvaneUserBranch }) {
  const list = useRef<ListViewRef<ZorvaneRefundOrder>>(null);
  const renew = () => void list.current?.renew();
  const take = useSteps(renew);
  useOrderNotices(renew);
  return (
    <DocumentList<ZorvaneRefundOrder, Filter>
      ref={list}
      navigation={navigation}
      fetch={findRefunds}
      keyExtractor={({ refund_id }) => refund_id}
      renewsEvery={LOOKS_EVERY}
      search={{
        placeholder: $t({ defaultMessage: '请输入订单编号/手机号' }),
        delay: 1000,
        onScan(code, search) {
          search(code);
          void Scanner.success();
        },
      }}
      filter={{ defaultValue: { date: PRESET.week, branches: usualStores(own) }, data: fields() }}
      tabs={tabs()}
      renderItem={(refund) => (
        <RefundItem
          now={{ refund, own }}
          take={take}
          onPress={() => navigation.navigate('zorvane/refund-order-v2/refund-order-detail', { id: refund.refund_id })}
        />
      )}
    />
  );
}

/** Shows the refunds that buyers have requested. */
const Refunds = ({ navigation }: ScreenProps) => (
  <WithStore navigation={navigation} read={async () => ({ own: await zorvaneUserManagementRead() })}>
    {({ own }) => <RefundList navigation={navigation} own={own} />}
  </WithStore>
);

export const StackScreen = defineScreen({
  name: 'zorvane/refund-order-v2/orders',
  component: Refunds,
  options: { title: $t({ defaultMessage: '商城退款订单' }) },
});
