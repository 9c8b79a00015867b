import { useRef, useState } from 'react';
import { getDuration } from '#/components/filter/getDuration';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import type { ListViewRef } from '#/components/list/ListView';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { TabBar } from '#/components/page/TabBar';
import { Timer } from '#/components/page/Timer';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { useSteps } from '#/documents/steps';
import { OutsideOrderItem } from '#/screens/oms/online-order-v2/OutsideOrderItem';
import { PRESET } from '#/services/dates/presets';
import { askEach } from '#/services/http/askEach';
import {
  type OmsShopOrder,
  type OmsTotals,
  onlineorderFindCountOmsV2,
  onlineorderFindItemNumOms,
  onlineorderFindOms,
} from '#/services/mall/omsOrderService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { difference } from '#/services/numbers/round';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import { getNewUserCenterBindOMSStores, type OmsShop } from '#/trade/mall/outsideOrder/omsService';
import {
  NEW,
  type OutsideFilter,
  outsideGroups,
  outsideQueries,
  TO_PACK,
} from '#/trade/mall/outsideOrder/outsideOrder';
import { pickBoundStores } from '#/trade/mall/outsideOrder/pickPlatformStore';
import { useAcceptance } from '#/trade/mall/outsideOrder/useAcceptance';
import { LOOKS_EVERY, useOrderNotices } from '#/trade/mall/useOrderNotices';

interface Answer {
  rows: readonly OmsShopOrder[];
  /** The number of orders by the name of their group. */
  counts: ReadonlyMap<string, number>;
  totals?: OmsTotals;
}

/** Reads a page. The first page also reads the number of orders in each group. */
async function readPage({ list, counts }: ReturnType<typeof outsideQueries>): Promise<Answer> {
  const isFirst = list.page === 1;
  const [found, counted, totals] = await Promise.all([
    onlineorderFindOms(list),
    isFirst ? askEach(counts, onlineorderFindCountOmsV2) : [],
    isFirst ? onlineorderFindItemNumOms(list) : undefined,
  ]);
  const inGroups = new Map<string, number>();
  for (const { status_name, count } of counted.flatMap((answer) => answer?.data ?? []))
    inGroups.set(status_name, (inGroups.get(status_name) ?? 0) + count);
  return {
    rows: found?.data ?? [],
    counts: inGroups,
    totals: totals?.data,
  };
}

const optionOf = ({ id, name, platform }: OmsShop): Option<number> => ({
  value: id,
  label: joined('--', platform?.str, name),
});

function OrderList({ navigation, stores }: Pick<ScreenProps, 'navigation'> & { stores: readonly Option<number>[] }) {
  const list = useRef<ListViewRef<OmsShopOrder>>(null);
  const renew = () => void list.current?.renew();
  const take = useSteps(renew);
  const { step: accept, shown } = useAcceptance(renew);
  useOrderNotices(renew);
  const [isAll, setAll] = useState(false);
  const [group, setGroup] = useState(NEW);

  const fetch = ({ filter, keywords, page, limit }: DocumentQuery<OutsideFilter>) =>
    readPage(
      outsideQueries({
        times: getDuration(filter.date, 'YYYY-MM-DD HH:mm:ss'),
        stores: filter.stores.length ? filter.stores : stores,
        keywords,
        group: isAll ? '' : group,
        page,
        limit,
      }),
    );

  return (
    <Page>
      <TabBar
        tabs={[{ title: $t({ defaultMessage: '处理中' }) }, { title: $t({ defaultMessage: '全部订单' }) }]}
        activeTab={Number(isAll)}
        onChange={(_, place) => setAll(place === 1)}
      />
      <Timer.Provider>
        <DocumentList<OmsShopOrder, OutsideFilter, Answer>
          ref={list}
          navigation={navigation}
          fetch={fetch}
          rowsOf={({ rows }) => rows}
          keyExtractor={({ id }) => String(id)}
          renewsEvery={LOOKS_EVERY}
          inputs={[isAll]}
          search={{ placeholder: $t({ defaultMessage: '查询订单号、买家姓名、电话、商品名称' }), delay: 1000 }}
          filter={{
            defaultValue: { date: PRESET.week, stores },
            data: [
              { key: 'date', type: 'radio', label: $t({ defaultMessage: '日期' }), group: dateTypes() },
              {
                key: 'stores',
                type: 'multi-select',
                label: $t({ defaultMessage: 'OMS门店' }),
                group: ({ stores: value }) => pickBoundStores(stores, value),
              },
            ],
          }}
          tabs={(answer) =>
            isAll
              ? []
              : outsideGroups().map(({ key, name, title }) => ({ key, title, num: answer?.counts.get(name) ?? 0 }))
          }
          openTab={group}
          onTab={setGroup}
          totals={[
            {
              title: $t({ defaultMessage: '订单合计：' }),
              of: ({ totals }) => totals?.count ?? 0,
              unit: $t({ defaultMessage: '单' }),
            },
            {
              title: $t({ defaultMessage: '商品合计：' }),
              of: ({ totals }) => difference(totals?.num ?? 0, totals?.refunded_num ?? 0),
              unit: $t({ defaultMessage: '个' }),
            },
          ]}
          renderItem={(listed) => {
            const order = shown(listed);
            return (
              <OutsideOrderItem
                order={order}
                isToPack={group === TO_PACK}
                onPress={() => navigation.navigate('oms/oms-orders/order', { id: Number(order.id) })}
                accept={
                  accept.isOffered(order) ? { text: accept.text, onPress: () => void take(accept, order) } : undefined
                }
              />
            );
          }}
        />
      </Timer.Provider>
    </Page>
  );
}

/** Shows the orders from outside platforms for the user's stores. */
function NewOrders({ navigation }: ScreenProps) {
  useHeaderActions(navigation, [
    {
      title: $t({ defaultMessage: '缺货商品' }),
      onPress: () => navigation.navigate('oms/online-order-v2/stock-out-goods'),
    },
  ]);
  const branches = useSession(({ user }) => user.branchs);
  const bound = useLoad(
    async () =>
      branches.length
        ? getNewUserCenterBindOMSStores({ bind_ids: branches.map(({ branchUserCenterId = 0 }) => branchUserCenterId) })
        : [],
    [branches],
  );
  return (
    <Loaded from={bound} empty={<NoData text={$t({ defaultMessage: '您的门店还没有绑定平台门店' })} />}>
      {(stores) => <OrderList navigation={navigation} stores={stores.map(optionOf)} />}
    </Loaded>
  );
}

export const StackScreen = defineScreen({
  name: 'oms/online-order-v2/list',
  component: NewOrders,
  options: { title: $t({ defaultMessage: 'OMS订单' }) },
});
