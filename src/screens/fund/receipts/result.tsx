import { Page } from '#/components/page/Page';
import { Result } from '#/components/page/Result';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Params {
  type: 'success' | 'fail';
  title: string;
  message?: string;
}

function PaymentResult({ navigation, route }: ScreenProps<Params>) {
  if (!route.params.title) return <Page />;
  return (
    <Page>
      <Result
        {...route.params}
        actions={[
          { text: $t({ defaultMessage: '返回首页' }), onPress: () => navigation.popToTop() },
          { text: $t({ defaultMessage: '继续操作' }), onPress: () => navigation.navigate('fund/receipts/orders') },
        ]}
      />
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'fund/receipts/result',
  component: PaymentResult,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
