import type { ScreenNavigation } from '#/services/navigation/screenDefinition';

const LIST = 'retail/pos-grant-code/list';

/** Returns to the list of bound accounts if it is open, or else replaces the screen with it. */
export function showBoundUsers(navigation: ScreenNavigation): void {
  const isOpen = navigation.getState().routes.some(({ name }) => name === LIST);
  if (isOpen) navigation.navigate(LIST);
  else navigation.replace(LIST);
}
