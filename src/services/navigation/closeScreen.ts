import { StackActions } from '@react-navigation/native';
import type { OpenScreen } from '#/services/navigation/routes';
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

/** Whether no other screen lies above this one. */
export function isScreenShown(navigation: ScreenNavigation, { key }: { key: string }): boolean {
  const { routes, index } = navigation.getState();
  return routes[index]?.key === key;
}

/** The new screen takes the place of this one, wherever it stands on the stack. Nothing happens once it has closed. */
export function replaceScreen(
  navigation: ScreenNavigation,
  { key }: { key: string },
  ...[name, params]: Parameters<OpenScreen>
): void {
  const stack = navigation.getState();
  navigation.dispatch({ ...StackActions.replace(name, params), source: key, target: stack.key });
}
