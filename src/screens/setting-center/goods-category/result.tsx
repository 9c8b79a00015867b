import type { ReactNode } from 'react';
import { Page } from '#/components/page/Page';
import { Result } from '#/components/page/Result';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Params {
  type: 'success' | 'fail';
  title: string;
  message?: ReactNode;
}

/** The result page after a category was saved or removed. */
const CategorySaved = ({ navigation, route }: ScreenProps<Params>) => (
  <Page>
    <Result
      {...route.params}
      actions={[
        { text: $t({ defaultMessage: '返回首页' }), onPress: () => navigation.popToTop() },
        {
          text: $t({ defaultMessage: '继续操作' }),
          onPress: () => navigation.navigate('setting-center/goods-category/list'),
        },
      ]}
    />
  </Page>
);

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/goods-category/result',
  component: CategorySaved,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
