import { useFocusEffect } from '@react-navigation/native';
import { type ReactNode, useCallback, useEffectEvent, useLayoutEffect } from 'react';
import { Page } from '#/components/page/Page';
import { Result } from '#/components/page/Result';
import type { SavedLink } from '#/documents/resultPage';
import { defineScreen, type ScreenNavigation, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

interface ResultAction {
  text: string;
  onPress: (navigation: ScreenNavigation) => void;
}

export interface Params {
  type: 'success' | 'fail';
  title: string;
  document?: SavedLink;
  message?: ReactNode;
  /** The buttons that lead back or on; "返回首页" unless given. */
  actions?: ResultAction[];
  /** Runs when the page comes to the front. There the draft of a document is cleared. */
  didFocus?: () => void;
  /** Shown at the right of the title bar, such as a printer. */
  aside?: ReactNode;
}

const home = (): ResultAction => ({
  text: $t({ defaultMessage: '返回首页' }),
  onPress: (navigation) => navigation.popToTop(),
});

function ResultPage({ navigation, route }: ScreenProps<Params>) {
  const { type, title, document, message, actions = [home()], didFocus, aside } = route.params;
  const arrive = useEffectEvent(() => didFocus?.());
  useFocusEffect(useCallback(() => arrive(), []));
  useLayoutEffect(() => {
    if (aside) navigation.setOptions({ headerRight: () => aside });
  }, [navigation, aside]);
  return (
    <Page>
      <Result
        type={type}
        title={title}
        document={document}
        message={message}
        actions={actions.map(({ text, onPress }) => ({ text, onPress: () => onPress(navigation) }))}
      />
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'common/result',
  component: ResultPage,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
