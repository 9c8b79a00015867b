import {
  type LinkingOptions,
  type NavigationAction,
  NavigationContainer,
  type NavigationState,
  type ParamListBase,
  type Router,
  type RouterConfigOptions,
  type StackNavigationState,
} from '@react-navigation/native';
import {
  createNativeStackNavigator,
  type NativeStackHeaderProps,
  type NativeStackNavigationOptions,
} from '@react-navigation/native-stack';
import { hideAsync } from 'expo-splash-screen';
import { Platform } from 'react-native';
import { Launch } from '#/app/launch/Launch';
import { declarationOf, type RegisteredScreen, screenGate } from '#/app/registry';
import { ScreenFrame } from '#/app/ScreenFrame';
import { screens } from '#/app/screens';
import { trackScreens } from '#/app/trackScreens';
import { Header } from '#/components/header/Header';
import { HeaderBack } from '#/components/header/HeaderBack';
import { Fence } from '#/components/page/Fence';
import { processError } from '#/services/diagnostics/crashReport';
import { getPlace, navigationRef, notePlace } from '#/services/navigation/rootNavigation';
import type { ScreenDeclaration, ScreenProps } from '#/services/navigation/screenDefinition';
import { shownKey } from '#/services/navigation/shownKey';
import { $t } from '#/services/text/intl';

const Stack = createNativeStackNavigator<ParamListBase>();

type StackState = StackNavigationState<ParamListBase>;
function followUser(state: NavigationState | undefined): void {
  notePlace(state);
  trackScreens(state);
}

/** Browser addresses only hold the name of the screen, as parameters can't be written into them. */
const linking: LinkingOptions<ParamListBase> = {
  enabled: Platform.OS === 'web',
  prefixes: [],
  getStateFromPath: () => ({ routes: [{ name: 'launch' }] }),
  getPathFromState: ({ routes, index = routes.length - 1 }) => `/${routes[index]?.name ?? ''}`,
};

/**
 * Returns the options of a screen. The frame comes last, because its title is in the current language; the module's
 * title is in that of the moment it was loaded.
 */
const optionsOf =
  (screen: RegisteredScreen) =>
  (props: ScreenProps): NativeStackNavigationOptions => {
    const declaration = declarationOf(screen.name) as ScreenDeclaration | undefined;
    // A title that depends on parameters is only known after the module has loaded.
    if (!declaration) return { title: '', ...screen.frame?.() };
    const { options } = declaration;
    // Hides the header buttons of a refused screen, as they would still work.
    if (options && screenGate().refusalOf(screen.name)) return { title: screen.frame?.().title ?? '' };
    try {
      return { ...(typeof options === 'function' ? options(props) : options), ...screen.frame?.() };
    } catch (error) {
      // Parameters from outside the app may lack data for the header.
      processError(error, '页面异常', { screen: screen.name });
      return { ...screen.frame?.() };
    }
  };
const registered = screens.map((screen) => ({ name: screen.name, options: optionsOf(screen) }));

/**
 * Whether the browser's back and forward buttons ask for what is over: screens from before a sign-out, with their
 * documents and messages, or a document that was closed when the user left it. Each sign-out starts a new stack with a
 * key of its own.
 */
const isOver = ({ key, routes }: StackState, { type, payload }: NavigationAction): boolean => {
  const asked = payload as Partial<StackState> | undefined;
  if (type !== 'RESET' || asked?.stale !== false) return false;
  return (
    asked.key !== key || !!asked.routes?.slice(routes.length).some(({ params }) => screenGate().lacksDocument(params))
  );
};

/**
 * Whether a screen without a record of its own, such as a form, belongs to another order. A notice may open a second
 * order above the first one and its form.
 */
function isOfOther({ routes, index }: StackState, at: number): boolean {
  const shown = routes[index]?.name;
  return shown !== routes[at]?.name && routes.slice(0, at).some(({ name }) => name === shown);
}

/** Returns to an open screen instead of opening it again, unless it shows another document or record. */
const returning = <Action extends NavigationAction>(usual: Router<StackState, Action>) => ({
  getStateForAction: (state: StackState, action: Action, options: RouterConfigOptions) => {
    // A copy counts as a change, after which the address of the shown screen is set again.
    if (isOver(state, action)) return { ...state };
    if (action.type !== 'NAVIGATE') return usual.getStateForAction(state, action, options);
    const { name, params } = action.payload as { name: string; params?: object };
    const key = shownKey(params);
    const at = state.routes.findLastIndex((route) => route.name === name && shownKey(route.params) === key);
    if (at < 0 || (key === undefined && isOfOther(state, at)))
      return usual.getStateForAction(state, { ...action, type: 'PUSH' }, options);
    const upToIt = { ...state, routes: state.routes.slice(0, at + 1), index: at };
    // Without new parameters the screen keeps its own.
    const payload = { ...action.payload, pop: true, merge: !params };
    return usual.getStateForAction(upToIt, { ...action, payload }, options);
  },
});

function StackHeader({ options, route, back }: NativeStackHeaderProps) {
  const { title, headerLeft, headerRight, headerTitle, headerBackVisible = true } = options;
  const canGoBack = !!back;
  const side = { tintColor: '#fff', canGoBack };
  const left = headerLeft ?? (() => <HeaderBack />);
  const plain = {
    title: title ?? route.name,
    headerLeft: canGoBack && headerBackVisible ? () => left(side) : undefined,
  };
  return (
    <Fence screen={route.name} instead={() => <Header.InternalHeader {...plain} />}>
      <Header.InternalHeader
        {...(options as object)}
        {...plain}
        headerTitle={headerTitle}
        headerRight={headerRight && (() => headerRight(side))}
      />
    </Fence>
  );
}

export function Navigator() {
  return (
    <NavigationContainer
      ref={navigationRef}
      linking={linking}
      initialState={getPlace()}
      documentTitle={{ enabled: false }}
      onReady={() => hideAsync()}
      onStateChange={followUser}
    >
      <Stack.Navigator screenOptions={{ header: StackHeader, animation: 'ios_from_right' }} UNSTABLE_router={returning}>
        <Stack.Screen
          name="launch"
          component={Launch}
          options={() => ({ title: $t({ defaultMessage: '首页' }), headerShown: false })}
        />
        {registered.map(({ name, options }) => (
          <Stack.Screen
            key={name}
            name={name}
            component={ScreenFrame as never}
            options={options as never}
            // Screens opened without parameters get an empty record.
            initialParams={{}}
          />
        ))}
      </Stack.Navigator>
    </NavigationContainer>
  );
}
