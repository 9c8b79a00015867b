import type { ReactNode } from 'react';
import { navigate, replace } from '#/services/navigation/rootNavigation';
import type { RouteName } from '#/services/navigation/routes';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface WayOn {
  text: string;
  route: RouteName;
  params?: object;
}

interface Outcome {
  /** "success" unless given. */
  type?: 'success' | 'fail';
  title: string;
  message?: ReactNode;
  /** Where to go from here, beside the way home. */
  again?: WayOn | readonly WayOn[];
  /** For opened documents: the page takes the place of their screen, which would show what they were. */
  replaces?: boolean;
  /** Clears what was saved, such as the draft, once the page is seen. */
  clear?: () => void;
  /** Stands at the right of the title bar, such as a printer for what was saved. */
  aside?: ReactNode;
}

/** Shows how something has ended, and where to go from there. */
export function showResult({ type = 'success', title, message, again = [], replaces, clear, aside }: Outcome): void {
  const waysOn = [again].flat();
  const open = replaces ? replace : navigate;
  open('common/result', {
    type,
    title,
    message,
    didFocus: clear,
    aside,
    actions: [
      { text: $t({ defaultMessage: '返回首页' }), onPress: (navigation: ScreenNavigation) => navigation.popToTop() },
      ...waysOn.map(({ text, route, params }) => ({
        text,
        onPress: (navigation: ScreenNavigation) => navigation.navigate(route, params),
      })),
    ],
  });
}
