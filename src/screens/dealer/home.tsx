import { Activity, type ComponentType, useState } from 'react';
import { Image, Platform, StyleSheet, View, type ViewStyle } from 'react-native';
import { useBackHandler } from '#/components/hooks/useBackHandler';
import { BottomTabs } from '#/components/page/BottomTabs';
import { AboveBar } from '#/components/page/foot';
import { Page } from '#/components/page/Page';
import { scaleSize } from '#/components/theme/sizeScale';
import { DraftFence } from '#/documents/DraftFence';
import { useDocumentState } from '#/documents/documentStore';
import { GoodsTab } from '#/screens/dealer/GoodsTab';
import { defineScreen, type ScreenNavigation, type ScreenProps } from '#/services/navigation/screenDefinition';
import { WHOLESALE_USER } from '#/services/platform/appConstants';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { beginClientOrder, cart } from '#/trade/wholesale/portal/dealerCart';
import type { DealerTab } from '#/trade/wholesale/portal/dealerTabs';
import cartIcon from '#assets/img/cart.png';
import cartActive from '#assets/img/cart-active.png';
import goods from '#assets/img/goods.png';
import goodsActive from '#assets/img/goods-active.png';
import userCenter from '#assets/img/user-center.png';
import userCenterActive from '#assets/img/user-center-active.png';
import order from '#assets/img/wholesale-order.png';
import orderActive from '#assets/img/wholesale-order-active.png';

export interface Params {
  tab?: DealerTab;
}

const pictures = {
  'dealer/goods': [goods, goodsActive],
  'dealer/cart': [cartIcon, cartActive],
  'dealer/orders': [order, orderActive],
  'dealer/user': [userCenter, userCenterActive],
} as const;

interface Tab {
  name: DealerTab;
  label: string;
  /**
   * Returns the content of the tab, with its own title bar. Called when the client opens the tab, so that the goods
   * load first.
   */
  content: () => ComponentType<{ navigation: ScreenNavigation }>;
}

const cartTab = () => require('#/screens/dealer/CartTab') as typeof import('#/screens/dealer/CartTab');
const ordersTab = () => require('#/screens/dealer/OrdersTab') as typeof import('#/screens/dealer/OrdersTab');
const mineTab = () => require('#/screens/dealer/MineTab') as typeof import('#/screens/dealer/MineTab');

const tabs = (): Tab[] => [
  { name: 'dealer/goods', label: $t({ defaultMessage: '商品' }), content: () => GoodsTab },
  { name: 'dealer/cart', label: $t({ defaultMessage: '购物车' }), content: () => cartTab().CartTab },
  { name: 'dealer/orders', label: $t({ defaultMessage: '订单' }), content: () => ordersTab().OrdersTab },
  { name: 'dealer/user', label: $t({ defaultMessage: '我的' }), content: () => mineTab().MineTab },
];

/** The home screen of a wholesale client: goods, cart, orders and the client's own page. */
function Homepage({ navigation, route }: ScreenProps<Params>) {
  const { tab: active = 'dealer/goods' } = route.params;
  const [visited, setVisited] = useState<readonly DealerTab[]>([active]);
  if (!visited.includes(active)) setVisited([...visited, active]);
  const open = (tab: DealerTab) => navigation.setParams({ tab });

  // The back key first returns to the goods.
  const isBackTaken = useBackHandler(() => {
    isBackTaken.current = active !== 'dealer/goods';
    open('dealer/goods');
  });

  // The tabs belong to the client, who is changed on the client's own page.
  const clientFid = useSession(({ user }) => user.clientFid);
  const isCartFilled = useDocumentState(cart, ({ order }) => order.details.length > 0);

  return (
    <Page>
      <View style={styles.content}>
        <AboveBar>
          {tabs().map(({ name, content }) => {
            if (!visited.includes(name)) return null;
            const Content = content();
            const isActive = name === active;
            const isShelf = name === 'dealer/goods';
            return (
              // Keeps the state of hidden tabs. Only the goods also update while they are hidden.
              <Activity key={name} mode={isActive || isShelf ? 'visible' : 'hidden'}>
                <View role="tabpanel" style={[StyleSheet.absoluteFill, !isActive && isShelf && styles.behind]}>
                  {/* An error in another tab must not remove the client's own page with the sign-out. */}
                  <DraftFence
                    screen={`dealer/home ${name}`}
                    onAnew={(tryAgain) => {
                      void beginClientOrder();
                      tryAgain();
                    }}
                  >
                    <Content key={name === 'dealer/user' ? undefined : clientFid} navigation={navigation} />
                  </DraftFence>
                </View>
              </Activity>
            );
          })}
        </AboveBar>
      </View>
      <BottomTabs
        tabs={tabs().map((tab) => ({ ...tab, hasDot: tab.name === 'dealer/cart' && isCartFilled }))}
        active={active}
        renderIcon={(name, focused) => <Image source={pictures[name][focused ? 1 : 0]} style={styles.icon} />}
        onPress={open}
      />
    </Page>
  );
}

/** After a sign-out there is no client to show data for. */
const DealerHome = (props: ScreenProps<Params>) => {
  const isClient = useSession(({ user }) => user.userType === WHOLESALE_USER);
  return isClient ? <Homepage {...props} /> : <Page />;
};

const styles = StyleSheet.create({
  content: { flex: 1 },
  // Browsers forget the scroll position of a list without a layout. Phones keep it.
  behind: (Platform.OS === 'web' ? { visibility: 'hidden' } : { display: 'none' }) as ViewStyle,
  icon: { width: scaleSize(44), height: scaleSize(44) },
});

export const StackScreen = defineScreen<Params>({
  name: 'dealer/home',
  component: DealerHome,
  options: { title: $t({ defaultMessage: '首页' }), headerShown: false, gestureEnabled: false },
});
