import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { useLayoutEffect } from 'react';
import { AppState, type AppStateStatus } from 'react-native';
import { Button } from '#/components/button/Button';
import { signOut } from '#/components/session/signOut';
import { Text } from '#/components/text/Text';
import { navigate, navigationRef } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenDeclaration, type ScreenProps } from '#/services/navigation/screenDefinition';
import { LogoutReason } from '#/services/session/appActions';
import { setPreferences } from '#/services/session/preferences';
import { $t } from '#/services/text/intl';
import { renderApp } from '#test/renderApp';

/** The screens of these tests have routes of their own. */
const open = navigate as (name: string, params?: object) => void;

/** The requested modules of screens, in their order. A test resolves each by itself. */
const mockAsked: { arrive: (module: { StackScreen: ScreenDeclaration<never> }) => void; fail: () => void }[] = [];
const mockModules = new Map<string, ScreenDeclaration<never>>();

jest.mock('#/app/screens', () => {
  const { $t } = jest.requireActual<typeof import('#/services/text/intl')>('#/services/text/intl');
  const at = (name: string) => async () => ({ StackScreen: mockModules.get(name) });
  const late = () => new Promise((arrive, fail) => mockAsked.push({ arrive, fail: () => fail(new Error('gone')) }));
  const frame = () => ({ title: $t({ defaultMessage: '首页' }) });
  return {
    screens: [
      { name: 'vio/a/list', load: at('vio/a/list'), frame },
      { name: 'vio/a/broken', load: at('vio/a/broken') },
      { name: 'vio/a/options', load: at('vio/a/options') },
      { name: 'vio/a/buttons', load: at('vio/a/buttons') },
      { name: 'vio/a/late', load: late, frame },
      { name: 'vio/a/lost', load: late },
      { name: 'vio/bills/list', load: late, frame },
    ],
  };
});
jest.mock('#/services/diagnostics/crashReport', () => ({
  ...jest.requireActual('#/services/diagnostics/crashReport'),
  processError: jest.fn(),
}));

function List() {
  return (
    <>
      <Text>{$t({ defaultMessage: '退出登录' })}</Text>
      <Button onPress={() => open('vio/a/late')}>打开</Button>
    </>
  );
}
const declare = (declaration: ScreenDeclaration) => mockModules.set(declaration.name, defineScreen(declaration));
// Like in modules, the title is looked up once, in the language of that moment.
declare({ name: 'vio/a/list', component: List, options: { title: '首页' } });

const routes = () => navigationRef.getRootState()?.routes.map(({ name }) => name);
const header = () => screen.getAllByRole('heading').at(-1)!;

function Late({ navigation, route }: ScreenProps<{ done?: boolean }>) {
  useLayoutEffect(() => navigation.setOptions({ headerTitle: route.params?.done ? '已完成' : undefined }));
  return <Button onPress={() => navigationRef.setParams({ done: true })}>完成</Button>;
}

test('the frame stands before the screen, whose own header follows its parameters', async () => {
  await renderApp('vio/a/late', { below: ['vio/a/list'] });
  expect(header().textContent).toBe('首页');
  expect(screen.queryByRole('button', { name: '完成' })).toBeNull();

  const declaration = defineScreen<{ done?: boolean }>({
    name: 'vio/a/late',
    component: Late,
    options: ({ route }) => ({ headerRight: () => route.params?.done && <Text>打印</Text> }),
  });
  mockAsked.shift()!.arrive({ StackScreen: declaration as ScreenDeclaration<never> });
  fireEvent.click(await screen.findByRole('button', { name: '完成' }));
  await screen.findByText('打印');
  expect(header().textContent).toBe('已完成');

  fireEvent.click(screen.getAllByRole('button', { name: '返回' }).at(-1)!);
  await waitFor(() => expect(routes()).toEqual(['vio/a/list']));
  expect(screen.queryByRole('button', { name: '返回' })).toBeNull();
});

test('a screen that can’t be fetched is asked for again', async () => {
  await renderApp('vio/a/lost');
  // The route isn't shown as the title.
  expect(screen.queryByText('vio/a/lost')).toBeNull();
  mockAsked.shift()!.fail();
  fireEvent.click(await screen.findByRole('button', { name: '加载失败，点击重试' }));
  const declaration = defineScreen({ name: 'vio/a/lost', component: () => <Text>到了</Text> });
  mockAsked.shift()!.arrive({ StackScreen: declaration });
  await screen.findByText('到了');
});

test('who lacks the right of a screen reads so, and gets neither the screen nor its buttons', async () => {
  const holder = await renderApp('vio/bills/list', { user: { privileges: ['往来账款查看'] } });
  const declaration = defineScreen({
    name: 'vio/bills/list',
    component: () => <Text>账款</Text>,
    options: { headerRight: () => <Text>下载</Text> },
  });
  mockAsked.shift()!.arrive({ StackScreen: declaration });
  await screen.findByText('下载');
  holder.unmount();

  await renderApp('vio/bills/list', { user: { privileges: [] } });
  await screen.findByText('当前用户无权限，请联系管理员');
  expect([screen.queryByText('账款'), screen.queryByText('下载'), mockAsked]).toEqual([null, null, []]);
});

let isBroken = true;
function Broken() {
  if (isBroken) throw new Error('broken');
  return <Text>好了</Text>;
}

test('a screen that breaks leaves the rest of the app alone', async () => {
  const complaints = jest.spyOn(console, 'error').mockImplementation(() => {});
  declare({ name: 'vio/a/broken', component: Broken });
  await renderApp('vio/a/broken', { below: ['vio/a/list'] });
  const again = await screen.findByRole('button', { name: '加载失败，点击重试' });
  isBroken = false;
  fireEvent.click(again);
  await screen.findByText('好了');
  complaints.mockRestore();
});

test.each<[string, ScreenDeclaration['options']]>([
  ['options', ({ route }) => ({ title: (route.params as { order: { name: string } }).order.name })],
  ['buttons', { headerRight: () => <Broken /> }],
])('a header whose %s break leaves the screen and the way back', async (broken, options) => {
  const complaints = jest.spyOn(console, 'error').mockImplementation(() => {});
  isBroken = true;
  const name = `vio/a/${broken}`;
  declare({ name, component: () => <Text>内容</Text>, options });
  await renderApp(name, { below: ['vio/a/list'] });
  await screen.findByText('内容');
  fireEvent.click(screen.getAllByRole('button', { name: '返回' }).at(-1)!);
  await waitFor(() => expect(routes()).toEqual(['vio/a/list']));
  complaints.mockRestore();
});

test('screens return to one that is open already, whoever asks', async () => {
  await renderApp('vio/a/list', { below: ['vio/a/late'] });
  fireEvent.click(await screen.findByRole('button', { name: '打开' }));
  await waitFor(() => expect(routes()).toEqual(['vio/a/late']));

  open('vio/a/list', { page: 1 });
  open('vio/a/list', { page: 2 });
  await waitFor(() => expect(routes()).toEqual(['vio/a/late', 'vio/a/list']));
  expect(navigationRef.getCurrentRoute()?.params).toEqual({ page: 2 });
  open('vio/a/list');
  // Returning without parameters keeps those of the screen.
  expect(navigationRef.getCurrentRoute()?.params).toEqual({ page: 2 });

  // Another record opens a screen of its own, and the first one is returned to.
  open('vio/a/list', { id: 1 });
  open('vio/a/list', { id: 2 });
  await waitFor(() => expect(routes()).toEqual(['vio/a/late', 'vio/a/list', 'vio/a/list', 'vio/a/list']));
  open('vio/a/list', { id: 1, page: 3 });
  await waitFor(() => expect(routes()).toHaveLength(3));
  expect(navigationRef.getCurrentRoute()?.params).toEqual({ id: 1, page: 3 });
});

test('what one record has opened stays its own when another record opens the same', async () => {
  await renderApp('vio/a/list', { params: { id: 1 } });
  open('vio/a/late', { of: 1 });
  open('vio/a/list', { id: 2 });
  open('vio/a/late', { of: 2 });
  await waitFor(() => expect(routes()).toEqual(['vio/a/list', 'vio/a/late', 'vio/a/list', 'vio/a/late']));
  expect(navigationRef.getRootState()?.routes[1]?.params).toEqual({ of: 1 });
});

test('the browser’s forward button leads to no document that has been closed', async () => {
  await renderApp('vio/a/list');
  await screen.findByText('退出登录');
  const state = navigationRef.getRootState()!;
  const forward = (params: object) => {
    const next = { key: 'next', name: 'vio/a/options', params };
    const payload = { ...state, index: 1, routes: [...state.routes, next] };
    act(() => navigationRef.dispatch({ type: 'RESET', payload }));
    return routes();
  };
  expect(forward({ doc: 'AD1' })).toEqual(['vio/a/list']);
  expect(forward({ id: 'AD1' })).toEqual(['vio/a/list', 'vio/a/options']);
});

test('a new language draws everything anew, and the user stays where they are until they sign out', async () => {
  const { store } = await renderApp('vio/a/list', { below: ['vio/a/late'] });
  await screen.findByText('退出登录');
  act(() => void store.dispatch(setPreferences({ locale: 'zh-HK' })));
  await screen.findByText('退出登錄');
  expect(header().textContent).toBe('首頁');
  expect(routes()).toEqual(['vio/a/late', 'vio/a/list']);

  void signOut(LogoutReason.settings);
  fireEvent.click(within(await screen.findByRole('alertdialog')).getByRole('button', { name: '確定' }));
  await waitFor(() => expect(routes()).toEqual(['launch']));
  await screen.findByRole('button', { name: '登录' });
  expect(routes()).toEqual(['launch']);
});

test('the workflows hear when the app leaves the screen and when it comes back', async () => {
  let change: (state: AppStateStatus) => void = () => {};
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    change = listener;
    return { remove: () => {} } as ReturnType<typeof AppState.addEventListener>;
  });
  const { store } = await renderApp('vio/a/list');
  const dispatched = jest.spyOn(store, 'dispatch').mockImplementation((action) => action as never);
  const heard = (...states: AppStateStatus[]) => {
    dispatched.mockClear();
    states.forEach(change);
    return dispatched.mock.calls.map(([{ type }]) => type);
  };
  expect(heard('inactive', 'background', 'active')).toEqual(['app/hide', 'app/active']);
  expect(heard('inactive', 'active')).toEqual(['app/active']);
  expect(heard('active')).toEqual([]);
});
