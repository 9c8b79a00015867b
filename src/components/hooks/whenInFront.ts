import type { ScreenNavigation } from '#/services/navigation/screenDefinition';

/**
 * Acts at once, or where other screens lie above this one, when the user returns to it: the screens below a result page
 * are closed without being seen again. The returned function calls it off.
 */
export function whenInFront(
  navigation: Pick<ScreenNavigation, 'addListener' | 'isFocused'> | undefined,
  act: () => unknown,
): () => void {
  if (!navigation || navigation.isFocused()) {
    act();
    return () => {};
  }
  const stop = navigation.addListener('focus', () => {
    stop();
    act();
  });
  return stop;
}
