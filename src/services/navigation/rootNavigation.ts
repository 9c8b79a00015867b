import {
  CommonActions,
  createNavigationContainerRef,
  type NavigationState,
  StackActions,
} from '@react-navigation/native';
import type { OpenScreen, RouteName } from '#/services/navigation/routes';
import { createFollowers } from '#/services/platform/followers';

/** Route parameters of any screen, callbacks included. */
type RouteParams = object;

export const navigationRef = createNavigationContainerRef<Record<string, RouteParams | undefined>>();

function whenReady(act: () => void): void {
  if (navigationRef.isReady()) act();
  else console.warn('navigationRef is not ready');
}

/** Opens a screen, or returns to it where it is already open below. For code outside screens. */
export const navigate: OpenScreen = (name, params?: RouteParams) =>
  whenReady(() => navigationRef.dispatch(CommonActions.navigate(name, params)));

/** Opens a screen once more, above the one of the same name that is shown. */
export const push: OpenScreen = (name, params?: RouteParams) =>
  whenReady(() => navigationRef.dispatch(StackActions.push(name, params)));

/** Replaces the shown screen. */
export const replace: OpenScreen = (name, params?: RouteParams) =>
  whenReady(() => navigationRef.dispatch(StackActions.replace(name, params)));

/** The open screens, and which of them is shown. */
type Place = NavigationState | (Pick<NavigationState, 'index'> & { routes: { name: string; params?: RouteParams }[] });

let place: Place | undefined;

/** Returns the open screens. A change of language draws the navigator anew, which then opens them again. */
export const getPlace = (): Place | undefined => place;

const { follow, tell } = createFollowers();

export function notePlace(current: Place | undefined): void {
  place = current;
  tell();
}

/** Calls the function when screens were opened or closed. Returns the function that ends this. */
export const followPlace = follow;

/** Opens these screens. A sign-out also changes the language, so the next navigator may have to do it. */
export function reset(state: Place): void {
  notePlace(state);
  whenReady(() => navigationRef.reset(state));
}

let routes = new Set<string>();

/** Sets the names of all screens, at the start of the app. */
export function registerRoutes(names: string[]): void {
  routes = new Set(names);
}

/** Whether the screen exists. Links to missing screens are hidden. */
export const hasRoute = (name: string): name is RouteName => routes.has(name);
