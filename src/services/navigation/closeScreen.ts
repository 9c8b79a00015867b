import { StackActions } from '@react-navigation/native';
import type { OpenScreen } from '#/services/navigation/routes';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';

/**
 * Removes a screen from any place of the stack. `goBack` removes the top one, which may be a screen that opened
 * meanwhile, or the caller's if the user has already gone back.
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

/** Replaces a screen at its place of the stack. Does nothing once the screen has closed. */
export function replaceScreen(
  navigation: ScreenNavigation,
  { key }: { key: string },
  ...[name, params]: Parameters<OpenScreen>
): void {
  const stack = navigation.getState();
  navigation.dispatch({ ...StackActions.replace(name, params), source: key, target: stack.key });
}
