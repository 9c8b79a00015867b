import { Page } from '#/components/page/Page';
import { Result } from '#/components/page/Result';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Params {
  type: 'success' | 'fail';
  title: string;
  message?: string;
}

/** What has become of a basket return, wherever it was entered. */
function ReturnResult({ navigation, route }: ScreenProps<Params>) {
  // A link may lead here without anything to show.
  if (!route.params?.title) return <Page />;
  return (
    <Page>
      <Result
        {...route.params}
        actions={[
          { text: $t({ defaultMessage: '返回首页' }), onPress: () => navigation.popToTop() },
          {
            text: $t({ defaultMessage: '继续操作' }),
            onPress: () => navigation.navigate('wms/return-basket/orders'),
          },
        ]}
      />
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'wms/return-basket/result',
  component: ReturnResult,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
