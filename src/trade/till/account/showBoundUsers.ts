import type { ScreenNavigation } from '#/services/navigation/screenDefinition';

const LIST = 'retail/pos-grant-code/list';

/** The list of bound accounts takes the place of the screen, or comes back where it is still open below. */
export function showBoundUsers(navigation: ScreenNavigation): void {
  const isOpen = navigation.getState().routes.some(({ name }) => name === LIST);
  if (isOpen) navigation.navigate(LIST);
  else navigation.replace(LIST);
}
