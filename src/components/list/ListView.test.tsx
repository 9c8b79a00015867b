import { NavigationContext } from '@react-navigation/native';
import { act, cleanup, fireEvent, type RenderOptions, render, screen } from '@testing-library/react';
import { type ContextType, createRef, type ReactNode, useState } from 'react';
import { Text } from 'react-native';
import { ListView, type ListViewProps, type ListViewRef } from '#/components/list/ListView';
import type { VirtualListProps } from '#/components/list/VirtualList';
import { RequestError } from '#/services/http/reply';

let reachEnd: () => void;

// Elements have no size in tests, so the list never reports its end by itself.
jest.mock('#/components/list/VirtualList', () => {
  const actual = jest.requireActual<typeof import('#/components/list/VirtualList')>('#/components/list/VirtualList');
  return {
    ...actual,
    VirtualList: (props: VirtualListProps<unknown>) => {
      reachEnd = props.onEndReached as () => void;
      return actual.VirtualList(props);
    },
  };
});

interface Line {
  id: number;
  name: string;
}

const lines = (count: number, from = 1): Line[] =>
  Array.from({ length: count }, (_, index) => ({ id: from + index, name: `第${from + index}行` }));

/** Requests that the test answers later. */
function answering() {
  const requests: { page: number; resolve: (records: Line[]) => void; reject: (error: unknown) => void }[] = [];
  const fetch = jest.fn(
    ({ page }: { page: number; limit: number }) =>
      new Promise<Line[]>((resolve, reject) => requests.push({ page, resolve, reject })),
  );
  const settle = (number: number, records: Line[] | { error: unknown }) =>
    act(async () => {
      if ('error' in records) requests[number]!.reject(records.error);
      else requests[number]!.resolve(records);
    });
  return { fetch, settle };
}

function show(props: Partial<ListViewProps<Line>> = {}, options?: RenderOptions) {
  const list = createRef<ListViewRef<Line>>();
  const { fetch, settle } = answering();
  render(
    <ListView<Line>
      ref={list}
      limit={3}
      fetch={fetch}
      renderItem={({ item }) => <Text>{item.name}</Text>}
      {...props}
    />,
    options,
  );
  const reload = (mode?: number) => act(async () => void list.current?.fetch(mode));
  return { list, fetch, settle, reload };
}

const rows = () => screen.queryAllByRole('listitem').map((row) => row.textContent);

const scrollDown = () => act(async () => reachEnd());
const names = (from: number, to: number) => lines(to - from + 1, from).map(({ name }) => name);

test('pages follow each other until one is short', async () => {
  const { fetch, settle } = show({ preFetch: true });
  expect(screen.queryByText('暂无数据~')).toBeNull();
  await settle(0, lines(3));
  expect(screen.queryByText('已显示全部')).toBeNull();

  await scrollDown();
  expect(fetch).toHaveBeenLastCalledWith({ page: 2, limit: 3 });
  await settle(1, lines(1, 4));
  expect(rows()).toEqual(names(1, 4));
  expect(screen.getByText('已显示全部')).toBeTruthy();

  await scrollDown();
  expect(fetch).toHaveBeenCalledTimes(2);
});

test('a record that comes twice has one row', async () => {
  const { settle } = show({ preFetch: true, keyExtractor: ({ id }) => String(id) });
  await settle(0, [...lines(2), ...lines(1)]);
  expect(rows()).toEqual(names(1, 2));
  await scrollDown();
  await settle(1, lines(2, 2));
  expect(rows()).toEqual(names(1, 3));
});

test('a next page that fails says so, and is asked for again by a press', async () => {
  const { fetch, settle } = show({ preFetch: true });
  await settle(0, lines(3));
  await scrollDown();
  await settle(1, { error: new Error('超时') });
  expect(rows()).toHaveLength(3);
  expect(screen.queryByText('已显示全部')).toBeNull();

  await scrollDown();
  expect(fetch).toHaveBeenCalledTimes(2);
  fireEvent.click(screen.getByRole('button', { name: '加载失败，点击重试' }));
  expect(fetch).toHaveBeenLastCalledWith({ page: 2, limit: 3 });
  await settle(2, lines(2, 4));
  expect(rows()).toHaveLength(5);
});

test('answers and failures that a reload has overtaken are dropped', async () => {
  const { settle, reload } = show();
  await reload();
  await reload(1);
  await settle(1, lines(3, 11));
  await settle(0, { error: 'Network Error' });
  expect(rows()).toEqual(names(11, 13));
  expect(screen.queryByRole('progressbar')).toBeNull();

  await scrollDown();
  await reload(1);
  await settle(3, []);
  await settle(2, lines(3, 23));
  expect(rows()).toEqual([]);
  expect(screen.getByText('暂无数据~')).toBeTruthy();
});

test('an empty list says why', async () => {
  const { settle, reload } = show();
  expect(screen.queryByRole('status')).toBeNull();
  const reply = { status: 500, headers: {}, data: { msg: '服务繁忙' } };
  const failures: [unknown, string][] = [
    ['Network Error', '网络找不到了~'],
    [new Error('网络连接异常，请检查网络'), '网络连接异常，请检查网络'],
    [new RequestError('', reply), '服务繁忙'],
    ['没有权限', '暂无数据~'],
  ];
  for (const [index, [error, message]] of failures.entries()) {
    await reload();
    await settle(index, { error });
    expect(screen.getByText(message)).toBeTruthy();
  }
});

test('a filter looks on all pages before it has found nothing', async () => {
  const find = (id: number) => ({ filter: (line: Line) => line.id === id, preFetch: true });
  const { settle, fetch } = show(find(7));
  await settle(0, lines(3));
  expect(screen.queryByText('暂无数据~')).toBeNull();
  await settle(1, lines(3, 4));
  await settle(2, lines(3, 7));
  expect(screen.getByText('第7行')).toBeTruthy();
  expect(fetch).toHaveBeenCalledTimes(3);

  cleanup();
  const other = show(find(9));
  await other.settle(0, lines(3));
  await other.settle(1, lines(2, 4));
  expect(screen.getByText('暂无数据~')).toBeTruthy();
});

test('the owner changes single records of the list', async () => {
  const { list, settle, reload } = show({ keyExtractor: ({ id }) => String(id) });
  await reload();
  const loaded = lines(3);
  await settle(0, loaded);
  const change = (work: (current: ListViewRef<Line>) => void) => act(async () => work(list.current!));

  await change((current) => current.remove({ ...loaded[0]! }));
  await change((current) => current.update(3, { id: 9, name: '多余' }));
  expect(list.current!.data).toEqual(loaded);
  await change((current) => current.remove(loaded[0]!));
  await change((current) => current.update(0, { id: 2, name: '改过' }));
  await change((current) =>
    current.updateByKey(
      [
        { id: 7, name: '新的' },
        { id: 3, name: '换过' },
      ],
      'id',
    ),
  );
  expect(rows()).toEqual(['改过', '换过', '新的']);
});

function Owner({ fetch }: Pick<ListViewProps<Line>, 'fetch'>) {
  const [data, setData] = useState<Line[]>();
  return (
    <ListView<Line>
      preFetch
      limit={3}
      fetch={fetch}
      data={data}
      onChange={(records) => setData(records.map((line) => ({ ...line, name: `${line.name}!` })))}
      renderItem={({ item }) => <Text>{item.name}</Text>}
    />
  );
}

test('an owner that keeps the records gets all of them and shows what it likes', async () => {
  const { fetch, settle } = answering();
  render(<Owner fetch={fetch} />);
  await settle(0, lines(3));
  await scrollDown();
  await settle(1, lines(1, 4));
  expect(rows()).toEqual([...names(1, 3).map((name) => `${name}!!`), '第4行!']);
});

test('a mouse reloads without pulling', async () => {
  const { fetch, settle } = show({ preFetch: true });
  await settle(0, lines(1));
  fireEvent.click(screen.getByRole('button', { name: '刷新' }));
  expect(fetch).toHaveBeenCalledTimes(2);
  await settle(1, lines(2));
  expect(rows()).toHaveLength(2);
});

test('a disabled list doesn’t load', async () => {
  const { fetch, reload } = show({ disabled: true, preFetch: true });
  await reload();
  expect(fetch).not.toHaveBeenCalled();
});

test('of a thousand lines only the one that changes is drawn again', () => {
  const drawn: string[] = [];
  const draw = ({ item }: { item: Line }) => {
    drawn.push(item.name);
    return <Text>{item.name}</Text>;
  };
  const load = async () => [];
  const keyOf = ({ id }: Line) => String(id);
  const document = lines(1000);
  const list = (data: Line[]) => (
    <ListView<Line> fetch={load} data={data} renderItem={draw} keyExtractor={keyOf} initialNumToRender={1000} />
  );
  const { rerender } = render(list(document));
  expect(drawn).toHaveLength(1000);
  drawn.length = 0;
  rerender(list(document.map((line) => (line.id === 500 ? { ...line, name: '改过' } : line))));
  expect(drawn).toEqual(['改过']);
});

describe('when the user comes back', () => {
  /** A list below other screens, which the user leaves and returns to. */
  async function showScreen(props: Partial<ListViewProps<Line>> = {}) {
    const heard = new Map<string, () => void>();
    const navigation = {
      addListener: (event: string, listener: () => void) => {
        heard.set(event, listener);
        return () => heard.delete(event);
      },
      isFocused: () => true,
    } as unknown as ContextType<typeof NavigationContext>;
    const wrapper = ({ children }: { children: ReactNode }) => (
      <NavigationContext value={navigation}>{children}</NavigationContext>
    );
    const shown = show({ preFetch: true, keyExtractor: ({ id }) => String(id), ...props }, { wrapper });
    const comeBack = () =>
      act(async () => {
        heard.get('blur')?.();
        heard.get('focus')?.();
      });
    return { ...shown, comeBack };
  }
  const renamed = (count: number, from = 1) => lines(count, from).map((line) => ({ ...line, name: `${line.name}*` }));

  test('all loaded pages are renewed at once, and only the rows that have changed are drawn again', async () => {
    const drawn: string[] = [];
    const renderItem = ({ item }: { item: Line }) => {
      drawn.push(item.name);
      return <Text>{item.name}</Text>;
    };
    const { fetch, settle, comeBack } = await showScreen({ renderItem });
    await settle(0, lines(3));
    await scrollDown();
    await settle(1, lines(3, 4));
    drawn.length = 0;

    await comeBack();
    expect(fetch.mock.calls.slice(2).map(([{ page }]) => page)).toEqual([1, 2]);
    expect(screen.queryByRole('progressbar')).toBeNull();
    await settle(3, [...lines(2, 4), ...renamed(1, 6)]);
    expect(rows()).toEqual(names(1, 6));
    await settle(2, lines(3));
    expect(rows()).toEqual([...names(1, 5), '第6行*']);
    expect(drawn).toEqual(['第6行*']);

    await scrollDown();
    expect(fetch).toHaveBeenLastCalledWith({ page: 3, limit: 3 });
  });

  test('a phone that is unlocked shows new rows', async () => {
    const { fetch, settle } = await showScreen();
    await settle(0, lines(3));
    for (const state of ['hidden', 'visible'] as const) {
      jest.spyOn(document, 'visibilityState', 'get').mockReturnValue(state);
      fireEvent(document, new Event('visibilitychange'));
    }
    expect(fetch).toHaveBeenCalledTimes(2);
  });

  test('a renewal that fails changes no row but is told, and the next one is shown', async () => {
    const { settle, comeBack } = await showScreen();
    await settle(0, lines(3));
    await scrollDown();
    await settle(1, lines(1, 4));
    await comeBack();
    await settle(2, renamed(3));
    await settle(3, { error: 'Network Error' });
    expect(rows()).toEqual(names(1, 4));
    expect(screen.getByText('已显示全部')).toBeTruthy();
    const loadAgain = () => fireEvent.click(screen.getByText('加载失败，点击重试'));

    loadAgain();
    await settle(4, { error: 'Network Error' });
    await settle(5, { error: 'Network Error' });
    expect(rows()).toEqual(names(1, 4));

    loadAgain();
    await settle(6, lines(2));
    await settle(7, []);
    expect(rows()).toEqual(names(1, 2));
    expect(screen.queryByText('加载失败，点击重试')).toBeNull();
  });

  test('a row that new ones have pushed to the next page is fetched, although the end was reached before', async () => {
    const { settle, comeBack } = await showScreen();
    await settle(0, lines(3, 2));
    await scrollDown();
    await settle(1, []);
    expect(screen.getByText('已显示全部')).toBeTruthy();
    await comeBack();
    await settle(2, lines(3));
    await settle(3, lines(1, 4));
    expect(rows()).toEqual(names(1, 4));
  });

  test('the newest question decides, whether it is a return, a reload or a removed row', async () => {
    const { list, fetch, settle, reload, comeBack } = await showScreen();
    await settle(0, lines(2));
    await comeBack();
    await comeBack();
    await settle(2, lines(1, 22));
    await settle(1, lines(1, 11));
    expect(rows()).toEqual(names(22, 22));

    await comeBack();
    await reload();
    await settle(3, lines(1, 33));
    await settle(4, lines(2, 44));
    expect(rows()).toEqual(names(44, 45));

    await comeBack();
    await act(async () => list.current!.remove(list.current!.data![0]!));
    await settle(5, lines(2, 44));
    expect(rows()).toEqual(names(45, 45));
    await settle(6, lines(1, 45));
    expect(fetch).toHaveBeenCalledTimes(7);
  });

  test('what the user waits for comes first, and the renewal after it knows the new page', async () => {
    const { fetch, settle, comeBack } = await showScreen();
    await comeBack();
    expect(fetch).toHaveBeenCalledTimes(1);
    await settle(0, lines(3));
    expect(rows()).toEqual(names(1, 3));
    expect(fetch).toHaveBeenCalledTimes(2);

    await scrollDown();
    await settle(1, renamed(3));
    await settle(2, lines(1, 4));
    expect(rows()).toEqual(names(1, 4));
    await settle(3, renamed(3));
    await settle(4, renamed(1, 4));
    expect(rows()).toEqual(renamed(4).map(({ name }) => name));
  });

  test('a list that has loaded nothing, or whose rows no other screen changes, stays as it is', async () => {
    const idle = await showScreen({ preFetch: false });
    await idle.comeBack();
    expect(idle.fetch).not.toHaveBeenCalled();
    const fixed = await showScreen({ renews: false });
    await fixed.settle(0, lines(1));
    await fixed.comeBack();
    expect(fixed.fetch).toHaveBeenCalledTimes(1);
  });
});
