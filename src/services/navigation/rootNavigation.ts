import {
  CommonActions,
  createNavigationContainerRef,
  type NavigationState,
  StackActions,
} from '@react-navigation/native';
import type { OpenScreen, RouteName } from '#/services/navigation/routes';
import { createFollowers } from '#/services/platform/followers';

/** Route parameters hold whatever the opened screen asks for, callbacks included. */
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

/** The screen takes the place of the one that is shown. */
export const replace: OpenScreen = (name, params?: RouteParams) =>
  whenReady(() => navigationRef.dispatch(StackActions.replace(name, params)));

/** Open screens, and which of them is shown. */
type Place = NavigationState | (Pick<NavigationState, 'index'> & { routes: { name: string; params?: RouteParams }[] });

let place: Place | undefined;

/** Where the user stands. A change of language draws the navigator anew, and it goes on from here. */
export const getPlace = (): Place | undefined => place;

const { follow, tell } = createFollowers();

export function notePlace(current: Place | undefined): void {
  place = current;
  tell();
}

/** Calls whenever screens were opened or closed, until the returned function is called. */
export const followPlace = follow;

/** A sign-out changes the language as well, so the navigator that hears this may not be the one that is drawn next. */
export function reset(state: Place): void {
  notePlace(state);
  whenReady(() => navigationRef.reset(state));
}

let routes = new Set<string>();

/** Names every screen of the app, once, at its start. */
export function registerRoutes(names: string[]): void {
  routes = new Set(names);
}

/** Whether the screen exists. What leads to one that is still to come isn't shown. */
export const hasRoute = (name: string): name is RouteName => routes.has(name);
