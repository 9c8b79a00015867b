import type { ReactNode } from 'react';
import { tellFailure } from '#/components/overlay/tellFailure';
import { auditTag } from '#/documents/auditTag';
import type { DocumentStore } from '#/documents/documentStore';
import { type Opening, openDocument } from '#/documents/openDocument';
import type { Press, Saved } from '#/documents/savedKind';
import { navigate, replace } from '#/services/navigation/rootNavigation';
import type { RouteName } from '#/services/navigation/routes';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface WayOn {
  /** "继续操作" unless given. */
  text?: string;
  route: RouteName;
  params?: object;
}

/** The row that names the saved document, and opens it for users who may see it. */
export interface SavedLink {
  text: string;
  /** The state after the save. Left out once the document was opened, as it may have changed since. */
  state?: string;
  onPress?: () => void;
}

interface Outcome {
  /** "success" unless given. */
  type?: 'success' | 'fail';
  /** "操作成功" unless given. */
  title?: string;
  /** Names the saved document, and opens it: `savedAs`. */
  document?: SavedLink;
  message?: ReactNode;
  /** Buttons that lead to further screens, beside the way home. */
  again?: WayOn | readonly WayOn[];
  /** For opened documents: the page replaces their screen, which would show the old state. */
  replaces?: boolean;
  /** Clears the draft, once the page is seen. */
  clear?: () => void;
  /** Stands at the right of the title bar, such as a printer for what was saved. */
  aside?: ReactNode;
}

/**
 * "采购订单PO1 待审核", which opens the document where `open` is given. Nothing where the kind has no name or the document no
 * number.
 */
export function savedAs<State>(
  { slice }: Pick<DocumentStore<State>, 'slice'>,
  { doc, number, how }: Pick<Saved<State, unknown, Press>, 'doc' | 'number' | 'how'>,
  open: ((number: string) => unknown) | false,
): SavedLink | undefined {
  const name = slice.work?.(doc as never).name;
  if (!name || !number) return undefined;
  const state = auditTag(!how.audit).text;
  const text = name + number;
  if (!open) return { text, state };
  const openOrTell = async () => {
    try {
      await open(number);
    } catch (error) {
      tellFailure(error);
    }
  };
  return { text, state, onPress: () => void openOrTell() };
}

/** Returns the `open` of `savedAs` for screens that get the opened document and not its number. */
export const opens =
  <State>(opening: (number: string) => Opening<State> | Promise<Opening<State>>, show: (doc: string) => unknown) =>
  async (number: string): Promise<unknown> =>
    show((await openDocument(await opening(number))).key!);

/** Opens the next screen from a result page. The back button doesn't return to the result page. */
export function goOnTo(navigation: ScreenNavigation, route: RouteName, params?: object): void {
  const isOpen = navigation.getState().routes.some(({ name }) => name === route);
  if (isOpen) navigation.navigate(route, params);
  else navigation.replace(route, params);
}

/** Opens the result page. */
export function showResult({
  type = 'success',
  title = $t({ defaultMessage: '操作成功' }),
  document,
  message,
  again = [],
  replaces,
  clear,
  aside,
}: Outcome): void {
  const waysOn = [again].flat();
  const open = replaces ? replace : navigate;
  open('common/result', {
    type,
    title,
    document,
    message,
    didFocus: clear,
    aside,
    actions: [
      { text: $t({ defaultMessage: '返回首页' }), onPress: (navigation: ScreenNavigation) => navigation.popToTop() },
      ...waysOn.map(({ text = $t({ defaultMessage: '继续操作' }), route, params }) => ({
        text,
        onPress: (navigation: ScreenNavigation) => goOnTo(navigation, route, params),
      })),
    ],
  });
}

/** Shows the result of a step with a saved record, in place of its screen. The page leads back to the list. */
export const showDone = (list: RouteName | WayOn, done: Omit<Outcome, 'again' | 'replaces'> = {}): void =>
  showResult({ ...done, again: typeof list === 'string' ? { route: list } : list, replaces: true });
