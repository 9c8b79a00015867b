import { useRef, useState } from 'react';
import type { FilterField } from '#/components/filter/filterField';
import { Header } from '#/components/header/Header';
import { HeaderButton } from '#/components/header/HeaderButton';
import type { ListViewRef } from '#/components/list/ListView';
import { Page } from '#/components/page/Page';
import { pickOptions } from '#/components/picker/pickers';
import { DocumentList } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { goodsField, stateFieldOf } from '#/documents/list/filterFields';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { useOpenDocument } from '#/documents/useOpenDocument';
import {
  type ClientOrderFilter,
  findDealerOrders,
  type ListedOrder,
  moneyOfListed,
  type OrderKind,
  orderLists,
  usualDealerOrderFilter,
} from '#/screens/dealer/orderLists';
import { navigate } from '#/services/navigation/rootNavigation';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { yuanText } from '#/services/numbers/moneyText';
import { useMay } from '#/services/rights/may';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { recentDateTypes } from '#/services/text/sharedEnums';
import { usePaymentChanges } from '#/trade/payment/paymentChanges';
import { BOOKING_PRICE } from '#/trade/wholesale/booking/booking';
import { claimSlice } from '#/trade/wholesale/claim/claimDraft';
import { beginOwnClaim, useOpenClaim } from '#/trade/wholesale/claim/openClaim';
import { clientOrderOpening } from '#/trade/wholesale/portal/clientOrder';
import { findOutlets } from '#/trade/wholesale/portal/dealerService';

const pickOutlets = ({ clients }: ClientOrderFilter) =>
  pickOptions({
    title: $t({ defaultMessage: '选择客户' }),
    value: clients,
    async fetch() {
      const { clientFid, clientName, storedClientFid } = getSession().user;
      // The outlets may include the client itself.
      const family = [{ clientFid, clientName }, ...(await findOutlets({ parentClient: storedClientFid }))];
      const names = new Map(family.map((client) => [client.clientFid, client.clientName]));
      return [...names].map(([value, label]) => ({ value, label }));
    },
  });

const fields = (kind: OrderKind, hasOutlets: boolean): FilterField<ClientOrderFilter>[] => [
  {
    key: 'date',
    type: 'radio',
    label: $t({ defaultMessage: '提交日期' }),
    group: [...recentDateTypes(), { value: 4, label: $t({ defaultMessage: '最近三月' }) }],
  },
  stateFieldOf('orderState', '', orderLists()[kind].states),
  ...(kind === 'sales' || kind === 'returns'
    ? [
        {
          key: 'settlementType' as const,
          type: 'radio' as const,
          label: $t({ defaultMessage: '结算状态' }),
          group: [
            { value: 0, label: $t({ defaultMessage: '全部' }) },
            { value: 1, label: $t({ defaultMessage: '未结算' }) },
            { value: 2, label: $t({ defaultMessage: '部分结算' }) },
            { value: 3, label: $t({ defaultMessage: '已结算' }) },
          ],
        },
      ]
    : []),
  ...(hasOutlets
    ? [{ key: 'clients', type: 'multi-select', label: $t({ defaultMessage: '客户' }), group: pickOutlets } as const]
    : []),
  goodsField(),
];

/** Shows the client's orders, deliveries, returns and claims. */
export function OrdersTab({ navigation }: { navigation: ScreenNavigation }) {
  const [kind, setKind] = useState<OrderKind>('orders');
  const isMain = useSession(({ user }) => !!user.mainClientFid);
  const mayClaim = useMay('售后申请');
  const list = useRef<ListViewRef<ListedOrder>>(null);
  usePaymentChanges(() => void list.current?.renew());

  const openOrder = useOpenDocument({
    opening: clientOrderOpening,
    show: ({ key }) => navigate('dealer/order', { id: key! }),
  });
  const openClaim = useOpenClaim();
  const open = (order: ListedOrder) => {
    const { orderFid: id } = order;
    if (kind === 'orders') openOrder(order);
    else if (kind === 'sales') navigate('dealer/sale-order', { id });
    else if (kind === 'returns') navigate('dealer/back-order', { id });
    else openClaim({ innerOrderFid: id, state: order.state });
  };

  return (
    <Page>
      <Header
        title={$t({ defaultMessage: '订单' })}
        right={
          mayClaim && (
            <HeaderButton onPress={() => void beginOwnClaim()}>{$t({ defaultMessage: '申请售后' })}</HeaderButton>
          )
        }
      />
      <DocumentList<ListedOrder, ClientOrderFilter>
        ref={list}
        navigation={navigation}
        search={{ placeholder: $t({ defaultMessage: '输入单据号查询' }) }}
        filter={{ defaultValue: usualDealerOrderFilter, data: fields(kind, isMain) }}
        tabs={Object.entries(orderLists()).map(([key, { title }]) => ({ key, title }))}
        onTab={(key) => setKind(key as OrderKind)}
        bar={
          kind === 'claims' && <UnfinishedCard slice={claimSlice} goOn={() => navigate('whs/wholesale-inner/goods')} />
        }
        fetch={findDealerOrders}
        keyExtractor={({ orderFid }) => orderFid}
        renderItem={(order) => <OrderRow order={order} kind={kind} onPress={() => open(order)} />}
      />
    </Page>
  );
}

function OrderRow({ order, kind, onPress }: { order: ListedOrder; kind: OrderKind; onPress: () => void }) {
  const mayPrice = useMay(BOOKING_PRICE);
  const isMain = useSession(({ user }) => !!user.mainClientFid);
  const { stateOf, tagOf } = orderLists()[kind];
  const freight = kind === 'orders' && order.wholesaleBookPostFee;
  const money = mayPrice ? yuanText(moneyOfListed(order, kind)) : '¥***';
  return (
    <DocumentRow
      number={order.orderFid}
      state={stateOf(order)}
      tags={[tagOf?.(order)]}
      onPress={onPress}
      facts={[
        isMain && !!order.clientName && [$t({ defaultMessage: '客户：' }), order.clientName],
        [
          $t({ defaultMessage: '金额：' }),
          freight ? $t({ defaultMessage: '{money} （运费{freight}）' }, { money, freight }) : money,
        ],
        [
          kind === 'claims' ? $t({ defaultMessage: '申请时间：' }) : $t({ defaultMessage: '提交时间：' }),
          order.orderCreateTime,
        ],
      ]}
    />
  );
}
