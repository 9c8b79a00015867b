import { useState } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { VirtualList } from '#/components/list/VirtualList';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { TabBar } from '#/components/page/TabBar';
import type { GoodsRecord } from '#/services/goods/records';
import { useOrderStatistic } from '#/services/goods/statistics';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { round } from '#/services/numbers/round';
import { authUser } from '#/services/rules/authority';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { RequestLineCard } from '#/trade/request/RequestLineCard';
import { linesOf, requestPrice, useCart, useRequisition } from '#/trade/request/requisition';

export interface Params {
  /** The goods of the cart, with what the centre has of each. */
  goodsList?: readonly (GoodsRecord & { itemCenterInventoryQty?: number })[];
}

/** The lines that the centre can deliver, and those that it can't. */
function SplitByStock({ route }: ScreenProps<Params>) {
  const requisition = useRequisition();
  const cart = useCart(requisition);
  const [tab, setTab] = useState(0);
  const { goodsList = [] } = route.params ?? {};
  const there = new Set(
    goodsList.filter(({ itemCenterInventoryQty = 0 }) => itemCenterInventoryQty > 0).map(({ itemNum }) => itemNum),
  );
  const lines = linesOf(cart).filter(({ itemNum }) => there.has(itemNum) === (tab === 0));
  const { money, count, amount } = useOrderStatistic(lines, { fields: { price: 'itemUsePrice', quantity: 'count' } });
  const seesPrices = useSession(({ user }) => authUser(user.privileges, requestPrice(cart)));
  return (
    <Page>
      <TabBar
        tabs={[{ title: $t({ defaultMessage: '有货' }) }, { title: $t({ defaultMessage: '无货' }) }]}
        activeTab={tab}
        onChange={(_, index) => setTab(index)}
      />
      <VirtualList
        data={lines}
        initialNumToRender={15}
        keyExtractor={({ itemCode }) => itemCode}
        ListEmptyComponent={<NoData type="goods" />}
        renderItem={({ item }) => <RequestLineCard requisition={requisition} line={item} />}
      />
      <ActionFooter
        money={seesPrices ? money : '***'}
        count={count}
        amount={round(amount, 3)}
        actions={[
          {
            text: $t({ defaultMessage: '确定' }),
            type: 'primary',
            onPress: () => navigate('vio/replenishment/cart'),
          },
        ]}
      />
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/replenishment/stock',
  component: SplitByStock,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
