import { Page } from '#/components/page/Page';
import { Result } from '#/components/page/Result';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Params {
  type: 'success' | 'fail';
  title: string;
  message?: string;
}

/** How the work on a supplier has ended. */
const SupplierResult = ({ navigation, route }: ScreenProps<Params>) => (
  <Page>
    <Result
      {...route.params}
      actions={[
        { text: $t({ defaultMessage: '返回首页' }), onPress: () => navigation.popToTop() },
        {
          text: $t({ defaultMessage: '继续操作' }),
          onPress: () => navigation.navigate('vio/supplier-manage/list', { refresh: true }),
        },
      ]}
    />
  </Page>
);

export const StackScreen = defineScreen<Params>({
  name: 'vio/supplier-manage/result',
  component: SupplierResult,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
