import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import type { ReactNode } from 'react';

export type ScreenNavigation = NavigationProp<ParamListBase> & {
  replace: (name: string, params?: object) => void;
  push: (name: string, params?: object) => void;
  pop: (count?: number) => void;
  popToTop: () => void;
};

export interface ScreenProps<Params extends object = object> {
  navigation: ScreenNavigation;
  route: { key: string; name: string; params: Params };
}

type Options<Params extends object> =
  NativeStackNavigationOptions | ((props: ScreenProps<Params>) => NativeStackNavigationOptions);

export interface ScreenDeclaration<Params extends object = object> {
  /** The route path, which is also the file's path under `src/screens`. */
  name: string;
  component: (props: ScreenProps<Params>) => ReactNode;
  options?: Options<Params>;
}

/** Gives every screen module the same form; it is exported as `StackScreen`. */
export const defineScreen = <Params extends object = object>(
  declaration: ScreenDeclaration<Params>,
): ScreenDeclaration<Params> => declaration;
