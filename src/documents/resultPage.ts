import { navigate } from '#/services/navigation/rootNavigation';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

interface Outcome {
  title: string;
  /** The way on, beside the way home. */
  again: { text: string; route: string; params?: object };
  /** What there is nothing left of, such as the draft. It runs once the page is seen. */
  clear: () => void;
}

/** Shows that something has succeeded, and where to go from there. */
export const showResult = ({ title, again, clear }: Outcome): void =>
  navigate('common/result', {
    type: 'success',
    title,
    didFocus: clear,
    actions: [
      { text: $t({ defaultMessage: '返回首页' }), onPress: (navigation: ScreenNavigation) => navigation.popToTop() },
      {
        text: again.text,
        onPress: (navigation: ScreenNavigation) => navigation.navigate(again.route, again.params),
      },
    ],
  });
