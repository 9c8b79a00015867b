import { NavigationContext } from '@react-navigation/native';
import { act, fireEvent, renderHook, screen, waitFor } from '@testing-library/react';
import type { ContextType, ReactNode } from 'react';
import { Provider } from 'react-redux';
import { useAllBranchRegion } from '#/components/hooks/useAllBranchRegion';
import { useAppInfo } from '#/components/hooks/useAppInfo';
import { useBackHandler } from '#/components/hooks/useBackHandler';
import { useCategories } from '#/components/hooks/useCategories';
import { useCountingDown } from '#/components/hooks/useCountingDown';
import { useDebounce } from '#/components/hooks/useDebounce';
import { useDefaultPreferFilter } from '#/components/hooks/useDefaultPreferFilter';
import { useInterval } from '#/components/hooks/useInterval';
import { useItemLots } from '#/components/hooks/useItemLots';
import { useSalePrice } from '#/components/hooks/useSalePrice';
import { useSelection } from '#/components/hooks/useSelection';
import { useThrottle } from '#/components/hooks/useThrottle';
import { useToday } from '#/components/hooks/useToday';
import { useUnits } from '#/components/hooks/useUnits';
import { OverlayHost } from '#/components/overlay/overlayHost';
import { dispatch, type SessionState } from '#/services/session/session';
import { setSettings } from '#/services/session/setting';
import { updateUser } from '#/services/session/user';
import { answerWith, bindPlainSession } from '#test/wire';

let store: never;
const signIn = (filled: Parameters<typeof bindPlainSession>[0] = {}) => {
  store = bindPlainSession(filled) as never;
};
const wrapper = ({ children }: { children: ReactNode }) => (
  <Provider store={store}>
    {children}
    <OverlayHost />
  </Provider>
);
beforeEach(() => signIn());

describe('what takes its time', () => {
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());
  const pass = (milliseconds: number) => act(() => jest.advanceTimersByTime(milliseconds));

  test('a debounced call runs once after a pause, with the last arguments and the state of that moment', () => {
    const heard = jest.fn();
    const { result, rerender, unmount } = renderHook(
      ({ state }) => useDebounce((text: string) => heard(state, text), 300),
      { initialProps: { state: 'old' } },
    );
    const search = result.current;
    for (const text of ['苹', '苹果', '苹果汁']) {
      search(text);
      pass(100);
    }
    rerender({ state: 'new' });
    pass(200);
    expect(heard.mock.calls).toEqual([['new', '苹果汁']]);
    search('梨');
    unmount();
    pass(300);
    expect(heard).toHaveBeenCalledTimes(1);
  });

  test('a throttled call runs at once, and not again for a while', () => {
    const heard = jest.fn();
    const { result } = renderHook(() => useThrottle(heard, 1000));
    result.current(1);
    pass(200);
    result.current(2);
    pass(800);
    result.current(3);
    expect(heard.mock.calls).toEqual([[1], [3]]);
  });

  test('an interval rests without a period', () => {
    const tick = jest.fn();
    const { rerender } = renderHook(({ every }) => useInterval(tick, every), {
      initialProps: { every: 100 as number | undefined },
    });
    pass(250);
    rerender({ every: undefined });
    pass(1000);
    expect(tick).toHaveBeenCalledTimes(2);
  });

  test('an open screen hears of the new day within a minute', () => {
    jest.setSystemTime(new Date('2026-12-24 23:59:30'));
    const { result } = renderHook(useToday);
    expect(result.current).toBe('2026-12-24');
    pass(60_000);
    expect(result.current).toBe('2026-12-25');
  });

  test('a countdown runs to its end once, or is stopped', () => {
    const done = jest.fn();
    const { result } = renderHook(() => useCountingDown({ done }));
    const [, setRunning] = result.current;
    act(() => setRunning(true));
    expect(result.current[0]).toBe(59);
    pass(58_000);
    expect([result.current[0], done.mock.calls.length]).toEqual([1, 0]);
    pass(5000);
    expect([result.current[0], done.mock.calls.length]).toEqual([0, 1]);
    act(() => setRunning(true));
    act(() => setRunning(false));
    pass(60_000);
    expect([result.current[0], done.mock.calls.length]).toEqual([0, 1]);
    act(() => setRunning(true));
    // Phones stop the timers while another app is in front.
    jest.setSystemTime(Date.now() + 40_000);
    pass(1000);
    expect(result.current[0]).toBe(18);
  });
});

test('the back key is heard by the screen in front, and held back while the flag is up', () => {
  const handler = jest.fn();
  const isFocused = jest.fn(() => true);
  const navigation = { isFocused } as unknown as ContextType<typeof NavigationContext>;
  const { result } = renderHook(() => useBackHandler(handler), {
    wrapper: ({ children }) => <NavigationContext value={navigation}>{children}</NavigationContext>,
  });
  // An unhandled key press keeps its default action in the browser.
  const isLeft = () => fireEvent.keyDown(document.body, { key: 'Escape' });
  expect(isLeft()).toBe(true);
  result.current.current = true;
  expect(isLeft()).toBe(false);
  isFocused.mockReturnValue(false);
  expect(isLeft()).toBe(true);
  expect(handler).toHaveBeenCalledTimes(2);
});

test('several things of the store draw again only when one of them changes', () => {
  let draws = 0;
  const { result } = renderHook(
    () => {
      draws += 1;
      return useAppInfo(({ user, preferences }: SessionState) => [user, preferences]);
    },
    { wrapper },
  );
  act(() => dispatch(setSettings({ enableTare: true })));
  expect(draws).toBe(1);
  act(() => dispatch(updateUser({ userName: '小王' })));
  expect(draws).toBe(2);
  expect(result.current[0].userName).toBe('小王');
});

test('stored choices lie over the defaults of a list, and only over those', () => {
  signIn({ preferences: { filter: { analysisAbc: { type: '月', other: 1 } } as never } });
  const { result } = renderHook(() => useDefaultPreferFilter('analysisAbc', { type: '日', limit: 20 }), { wrapper });
  expect(result.current).toEqual({ type: '月', limit: 20 });
});

test('only who speaks for all branches can choose all of them', () => {
  const values = () =>
    renderHook(() => useAllBranchRegion(), { wrapper }).result.current.branchRangeTypeOptions.map(({ value }) => value);
  expect(values()).toEqual(['SELECTED']);
  signIn({ unionUser: { type: 'OWNER' } });
  expect(values()).toEqual(['ALL', 'SELECTED', 'EXCEPT']);
});

test.each([
  ['categories', () => useCategories(), { categoryCode: '1', categoryName: '水果' }],
  ['lots', () => useItemLots({ itemNum: 7, storehouseNum: 11, isLotItem: true }), { lotNumber: '0501' }],
  ['units', () => useUnits(7), { itemUnit: '公斤' }],
])('%s that can’t be read say why and are asked for again', async (_, useList: () => unknown[], row) => {
  const reply = { code: 1, msg: '没有权限' };
  answerWith(() => ({ body: reply }));
  const list = renderHook(useList, { wrapper }).result;
  expect((await screen.findByRole('alertdialog')).textContent).toContain('没有权限');
  expect(list.current).toEqual([]);
  Object.assign(reply, { code: 0, content: [row] });
  fireEvent.click(screen.getByText('重试'));
  await waitFor(() => expect(list.current).toHaveLength(1));
});

test('a price that can’t be read isn’t that of other goods', async () => {
  answerWith(({ url }) => ({
    body: url.includes('/7') ? { code: 0, content: { itemSalePrice: 3.5 } } : { code: 1, msg: '没有' },
  }));
  const { result, rerender } = renderHook(({ id }) => useSalePrice(id), {
    initialProps: { id: undefined as number | undefined },
  });
  expect(result.current).toBe('--');
  rerender({ id: 7 });
  await waitFor(() => expect(result.current).toBe(3.5));
  rerender({ id: 8 });
  expect(result.current).toBe('--');
});

test('an item that is removed and chosen again still holds what the opener knows of it', () => {
  const typed = { id: 1, quantity: 8 };
  const { result } = renderHook(() => useSelection<{ id: number }>([typed], ({ id }) => id));
  for (let i = 0; i < 2; i++) act(() => result.current.press({ id: 1 }));
  expect(result.current.items).toEqual([typed]);
  act(() => result.current.choose([]));
  act(() => result.current.choose([{ id: 1 }, { id: 2 }]));
  expect(result.current.items).toEqual([typed, { id: 2 }]);
});
