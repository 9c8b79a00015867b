import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffectEvent } from 'react';
import { Page } from '#/components/page/Page';
import { Result } from '#/components/page/Result';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Params {
  type: 'success' | 'fail';
  title: string;
  message?: string;
  /** Clears the count that was saved. The unsaved count of another shelf stays. */
  clear?: () => void;
}

const ORDERS = 'vio/check-mission/check-orders';

/** How something about a counting task has ended; the way on leads back to where it came from. */
function MissionResult({ navigation, route }: ScreenProps<Params>) {
  const { type, title, message, clear } = route.params;
  const arrive = useEffectEvent(() => clear?.());
  useFocusEffect(useCallback(() => arrive(), []));
  const goOn = () => {
    const orders = navigation
      .getState()
      .routes.filter(({ name }) => name === ORDERS)
      .at(-1);
    if (orders) navigate(ORDERS, orders.params as { orderFid: string });
    else navigate('vio/check-mission/missions');
  };
  return (
    <Page>
      <Result
        type={type}
        title={title}
        message={message}
        actions={[
          { text: $t({ defaultMessage: '返回首页' }), onPress: () => navigation.popToTop() },
          { text: $t({ defaultMessage: '继续操作' }), onPress: goOn },
        ]}
      />
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/check-mission/result',
  component: MissionResult,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
