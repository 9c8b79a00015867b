import { Page } from '#/components/page/Page';
import { Result } from '#/components/page/Result';
import type { RouteName } from '#/services/navigation/routes';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface FundOutcome {
  type: 'success' | 'fail';
  title: string;
  message?: string;
  /** "返回首页" and "继续操作" unless given. */
  actions?: readonly { text: string; onPress: () => void }[];
}

interface Props extends ScreenProps<FundOutcome> {
  /** What it belongs to. */
  list: RouteName;
}

/** How something that moves money has ended. Whoever goes on to the list doesn't come back here from it. */
export function FundResult({ navigation, route, list }: Props) {
  if (!route.params.title) return <Page />;
  const goOn = () => {
    const isOpen = navigation.getState().routes.some(({ name }) => name === list);
    if (isOpen) navigation.navigate(list);
    else navigation.replace(list);
  };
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
