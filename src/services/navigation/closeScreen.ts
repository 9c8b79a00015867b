import { StackActions } from '@react-navigation/native';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';

/**
 * Takes a screen off the stack, wherever it stands there. `goBack` takes the top one, which may be a screen that opened
 * meanwhile, or the caller's when the user has already gone back.
 */
export function closeScreen(navigation: ScreenNavigation, { key }: { key: string }): void {
  const stack = navigation.getState();
  if (stack.routes.findIndex((route) => route.key === key) < 1) return;
  navigation.dispatch({ ...StackActions.pop(), source: key, target: stack.key });
}
