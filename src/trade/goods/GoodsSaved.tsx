import type { ReactNode } from 'react';
import { Page } from '#/components/page/Page';
import { Result } from '#/components/page/Result';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { listRefresh } from '#/trade/goods/listRefresh';

export interface Outcome {
  type: 'success' | 'fail';
  title: string;
  message?: ReactNode;
}

/** The result page after new goods were saved, those of a shop or of the company. */
export function GoodsSaved({ navigation, route }: ScreenProps<Outcome>) {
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
