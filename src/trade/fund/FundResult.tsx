import { Page } from '#/components/page/Page';
import { Result } from '#/components/page/Result';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface FundOutcome {
  type: 'success' | 'fail';
  title: string;
  message?: string;
  /** "返回首页" and "继续操作" unless given. */
  actions?: readonly { text: string; onPress: () => void }[];
}

/** How something that moves money has ended. `goOn` leads to the list that it belongs to. */
export function FundResult({ navigation, route, goOn }: ScreenProps<FundOutcome> & { goOn: () => void }) {
  if (!route.params.title) return <Page />;
  const actions = [
    { text: $t({ defaultMessage: '返回首页' }), onPress: () => navigation.popToTop() },
    { text: $t({ defaultMessage: '继续操作' }), onPress: goOn },
  ];
  return (
    <Page>
      <Result actions={actions} {...route.params} />
    </Page>
  );
}
