import { useRef, useState } from 'react';
import { getDuration } from '#/components/filter/getDuration';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import type { ListViewRef } from '#/components/list/ListView';
import { confirm } from '#/components/overlay/ask';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { type Step, useSteps } from '#/documents/steps';
import { mallOrderFields } from '#/screens/zorvane/zorvane-mall-order/mallOrderFields';
import { SaleOrderItem } from '#/screens/zorvane/zorvane-mall-order/SaleOrderItem';
import { PRESET } from '#/services/dates/presets';
import { isUnanswered } from '#/services/http/reply';
import { systemSettingRead } from '#/services/mall/mallSettings';
import { zorvaneUserManagementRead } from '#/services/mall/zorvaneUserService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type MallOrderFilter, orderGroups, orderQueries } from '#/trade/mall/saleOrder/orderQuery';
import type { OrderAtHand } from '#/trade/mall/saleOrder/saleOrder';
import { openScanned } from '#/trade/mall/saleOrder/scannedOrder';
import {
  type OrderGroup,
  querySaleOrderNumberPage,
  querySaleOrderPage,
  sendPickUpNotice,
  type ZorvaneSaleOrder,
  type ZorvaneSaleOrderCounts,
  type ZorvaneSaleOrderQuery,
} from '#/trade/mall/saleOrder/zorvaneOrderService';
import { LOOKS_EVERY, useOrderNotices } from '#/trade/mall/useOrderNotices';
import { usualStores } from '#/trade/mall/userStore';
import { WithStore } from '#/trade/mall/WithStore';

interface Answer {
  rows: readonly ZorvaneSaleOrder[];
  /** The numbers of orders, which are read with the first page. */
  counts: ZorvaneSaleOrderCounts;
}

/** Reads a page. The first page also reads the number of orders in each group. */
async function readPage(queries: ReturnType<typeof orderQueries>, page: number, limit: number): Promise<Answer> {
  const [found, general, forPickUp] = await Promise.all([
    querySaleOrderPage({ ...queries.page, page_number: page, page_size: limit }),
    page === 1 ? querySaleOrderNumberPage(queries.all) : undefined,
    page === 1 ? querySaleOrderNumberPage(queries.forPickUp) : undefined,
  ]);
  const { wait_pick_count, wait_pick_product_count, wait_pick_payment_money } = forPickUp ?? {};
  return {
    rows: found?.content ?? [],
    counts: { ...general, wait_pick_count, wait_pick_product_count, wait_pick_payment_money },
  };
}

/** Tells the buyers of several orders that they can fetch their goods. */
const notification = ({
  after,
  untick,
}: {
  after: () => void;
  untick: () => void;
}): Step<readonly ZorvaneSaleOrder[]> => ({
  text: $t({ defaultMessage: '发送通知' }),
  isOffered: () => true,
  checks: [
    (orders) => orders.length > 0 || $t({ defaultMessage: '请选择需要发送通知的订单' }),
    () =>
      confirm($t({ defaultMessage: '确认对当前选中订单发送微信提货通知吗？' }), {
        title: $t({ defaultMessage: '发送微信提货通知' }),
      }),
  ],
  act: (orders) =>
    sendPickUpNotice(orders, 'DUPLICATE').catch((error) => {
      // The buyers may have been told already, so the user has to tick them again for a repetition.
      if (isUnanswered(error)) untick();
      throw error;
    }),
  after,
});

type Known = Pick<OrderAtHand, 'own' | 'settings'>;
async function readOwn(): Promise<Known> {
  const [own, settings] = await Promise.all([zorvaneUserManagementRead(), systemSettingRead()]);
  return { own, settings };
}

function OrderList({ navigation, own, settings }: Pick<ScreenProps, 'navigation'> & Known) {
  const list = useRef<ListViewRef<ZorvaneSaleOrder>>(null);
  const renew = () => void list.current?.renew();
  const take = useSteps(renew);
  useOrderNotices(renew);
  const [group, setGroup] = useState<OrderGroup>('total');
  const [isNotifying, setNotifying] = useState(false);
  const asked = useRef<ZorvaneSaleOrderQuery>(undefined);

  const fetch = async (query: DocumentQuery<MallOrderFilter>) => {
    const { filter, keywords, tab, page, limit } = query;
    const days = getDuration(filter.date);
    const queries = orderQueries({ filter, days, keywords, group: tab });
    asked.current = tab === 'wait_pick' ? queries.forPickUp : queries.all;
    return readPage(queries, page, limit);
  };

  const isForPickUp = group === 'wait_pick';
  useHeaderActions(navigation, [
    {
      title: $t({ defaultMessage: '商品明细' }),
      onPress: () =>
        asked.current &&
        navigation.navigate('zorvane/zorvane-mall-order/product-details', {
          sendParams: asked.current,
          active: orderGroups().findIndex(({ key }) => key === group),
        }),
    },
    {
      title: $t({ defaultMessage: '提货通知' }),
      disabled: !isForPickUp,
      onPress: () => setNotifying((is) => !is),
    },
  ]);

  return (
    <DocumentList<ZorvaneSaleOrder, MallOrderFilter, Answer>
      ref={list}
      navigation={navigation}
      fetch={fetch}
      rowsOf={({ rows }) => rows}
      keyExtractor={({ id }) => id}
      renewsEvery={LOOKS_EVERY}
      search={{
        placeholder: $t({ defaultMessage: '订单号/收货人/手机号/商品名称' }),
        onScan: (id) => take(openScanned(), { own, settings, weights: {}, order: { id, pick_type: 'SELF_PICK' } }),
      }}
      filter={{
        defaultValue: {
          date: PRESET.week,
          branches: usualStores(own),
          type: '',
          advanced: null,
          started_pick: null,
          overdue: null,
          part_picked: null,
        },
        data: mallOrderFields(isForPickUp),
      }}
      tabs={(answer) =>
        orderGroups().map(({ key, title }) => ({ key, title, num: answer?.counts[`${key}_count`] ?? 0 }))
      }
      onTab={(key) => {
        setGroup(key as OrderGroup);
        setNotifying(false);
      }}
      totals={[
        {
          title: $t({ defaultMessage: '订单合计：' }),
          of: ({ counts }) => counts[`${group}_count`],
          unit: $t({ defaultMessage: '单' }),
        },
        {
          title: $t({ defaultMessage: '商品合计：' }),
          of: ({ counts }) => counts[`${group}_product_count`],
          unit: $t({ defaultMessage: '个' }),
        },
        {
          title: $t({ defaultMessage: '实付金额合计：' }),
          of: ({ counts }) => counts[`${group}_payment_money`],
          unit: $t({ defaultMessage: '元' }),
        },
      ]}
      selection={
        isForPickUp && isNotifying
          ? {
              refuse: ({ delivery_notice_record_dto }) => (delivery_notice_record_dto ? '' : undefined),
              opensOthers: true,
              actions: (orders, clear) => {
                const after = () => {
                  clear();
                  renew();
                };
                const notify = notification({ after, untick: clear });
                return [
                  { text: $t({ defaultMessage: '取消' }), type: 'gray', onPress: () => setNotifying(false) },
                  { text: notify.text, type: 'primary', onPress: () => void take(notify, orders) },
                ];
              },
            }
          : undefined
      }
      renderItem={(order) => (
        <SaleOrderItem
          order={order}
          system={settings}
          onPress={() =>
            navigation.navigate('zorvane/zorvane-mall-order/sale-order-detail', {
              id: order.id,
              branch_id: own.all_branch ? undefined : own.id,
            })
          }
        />
      )}
    />
  );
}

/** Shows the orders that a store has to hand over or to send. */
const SaleOrders = ({ navigation }: ScreenProps) => (
  <WithStore navigation={navigation} read={readOwn}>
    {(known) => <OrderList navigation={navigation} {...known} />}
  </WithStore>
);

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-mall-order/orders',
  component: SaleOrders,
  options: { title: $t({ defaultMessage: '商城订单' }) },
});
