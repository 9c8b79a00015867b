import type { ReactNode } from 'react';
import { Page } from '#/components/page/Page';
import { Result } from '#/components/page/Result';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { listRefresh } from '#/trade/goods/listRefresh';

export interface Params {
  type: 'success' | 'fail';
  title: string;
  message?: ReactNode;
}

/** The result page after new goods of the company were saved. */
function ProductSaved({ navigation, route }: ScreenProps<Params>) {
  const goOn = () => {
    listRefresh.next();
    navigation.navigate('vio/goods-info/goods');
  };
  return (
    <Page>
      <Result
        {...route.params}
        actions={[
          { text: $t({ defaultMessage: '返回首页' }), onPress: () => navigation.popToTop() },
          { text: $t({ defaultMessage: '继续操作' }), onPress: goOn },
        ]}
      />
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/result',
  component: ProductSaved,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
