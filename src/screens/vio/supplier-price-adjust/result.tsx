import { useFocusEffect } from '@react-navigation/native';
import { type ReactNode, useCallback } from 'react';
import { Page } from '#/components/page/Page';
import { Result } from '#/components/page/Result';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Params {
  type: 'success' | 'fail';
  title: string;
  message?: ReactNode;
  /** Clears the draft that was saved, once the page is seen. */
  needClear?: () => void;
}

/** How the work on a price adjustment has ended. */
function PriceResult({ navigation, route }: ScreenProps<Params>) {
  const { needClear, ...outcome } = route.params;
  useFocusEffect(useCallback(() => needClear?.(), [needClear]));
  return (
    <Page>
      <Result
        {...outcome}
        actions={[
          { text: $t({ defaultMessage: '返回首页' }), onPress: () => navigation.popToTop() },
          {
            text: $t({ defaultMessage: '继续操作' }),
            onPress: () => navigation.navigate('vio/supplier-price-adjust/orders'),
          },
        ]}
      />
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/supplier-price-adjust/result',
  component: PriceResult,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
