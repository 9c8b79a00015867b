import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { memo, type ReactNode } from 'react';
import type { OpenScreen } from '#/services/navigation/routes';

export interface ScreenNavigation extends Omit<NavigationProp<ParamListBase>, 'navigate'> {
  /** Opens a screen, or returns to it where it is already open below. */
  navigate: OpenScreen;
  /** Replaces this screen. */
  replace: OpenScreen;
  /** Opens a screen once more, above the one of the same name that is shown. */
  push: OpenScreen;
  pop: (count?: number) => void;
  popToTop: () => void;
}

export interface ScreenProps<Params extends object = object> {
  navigation: ScreenNavigation;
  route: { key: string; name: string; params: Params };
}

/** A function for options that depend on parameters or on the user. A plain title follows the language. */
type Options<Params extends object> =
  NativeStackNavigationOptions | ((props: ScreenProps<Params>) => NativeStackNavigationOptions);

export interface ScreenDeclaration<Params extends object = object> {
  /** The route path, which is also the file's path under `src/screens`. */
  name: string;
  component: (props: ScreenProps<Params>) => ReactNode;
  options?: Options<Params>;
}

/**
 * Gives every screen module the same form; it is exported as `StackScreen`. In development the result counts as a
 * component, because only modules that export nothing else are replaced without a reload of the page.
 */
export const defineScreen = <Params extends object = object>(
  declaration: ScreenDeclaration<Params>,
): ScreenDeclaration<Params> => (__DEV__ ? Object.assign(memo(declaration.component), declaration) : declaration);
