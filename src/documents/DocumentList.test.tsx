import { NavigationContext } from '@react-navigation/native';
import { act, fireEvent, render, screen, within } from '@testing-library/react';
import { type ComponentProps, createRef } from 'react';
import { Provider } from 'react-redux';
import type { ListViewRef } from '#/components/list/ListView';
import type { VirtualListProps } from '#/components/list/VirtualList';
import { OverlayHost } from '#/components/overlay/overlayHost';
import { Text } from '#/components/text/Text';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { bindPlainSession } from '#test/wire';

let reachEnd: () => void;

// Nothing has a size here, so the list never finds out by itself that its end is near.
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

interface Order {
  id: string;
  day: string;
  money: number;
}
interface Answer {
  orders: Order[];
  open: number;
  money: number;
}
type Props = ComponentProps<typeof DocumentList<Order, { state: number }, Answer>>;

const orders = (...ids: number[]): Order[] =>
  ids.map((id) => ({ id: `D${id}`, day: `0${Math.ceil(id / 2)}日`, money: id }));
const answer = (...ids: number[]): Answer => ({ orders: orders(...ids), open: ids.length, money: ids.length * 10 });

/** Draws a list whose requests the test answers when it likes. */
async function show(configuration: Partial<Props> = {}) {
  const requests: { query: DocumentQuery<{ state: number }>; reply: (answer: Answer | Error) => Promise<void> }[] = [];
  const heard = new Map<string, () => void>();
  const navigation = {
    addListener: (event: string, listener: () => void) => {
      heard.set(event, listener);
      return () => heard.delete(event);
    },
    isFocused: () => true,
    setOptions: jest.fn(),
  } as never;
  const comeBack = () =>
    act(async () => {
      heard.get('blur')?.();
      heard.get('focus')?.();
    });
  const list = createRef<ListViewRef<Order>>();
  const store = bindPlainSession() as never;
  const draw = (more: Partial<Props>) => (
    <Provider store={store}>
      <NavigationContext value={navigation}>
        <DocumentList<Order, { state: number }, Answer>
          ref={list}
          navigation={navigation}
          limit={3}
          rowsOf={(found) => found.orders}
          keyExtractor={({ id }) => id}
          renderItem={({ id }) => <Text>{id}</Text>}
          fetch={(query) =>
            new Promise((resolve, reject) => {
              const reply = (found: Answer | Error) =>
                act(async () => (found instanceof Error ? reject(found) : resolve(found)));
              requests.push({ query, reply });
            })
          }
          {...configuration}
          {...more}
        />
      </NavigationContext>
      <OverlayHost />
    </Provider>
  );
  const { rerender } = render(draw({}));
  await act(async () => {});
  return { requests, list, comeBack, change: (more: Partial<Props>) => act(async () => rerender(draw(more))) };
}

const rows = () => screen.queryAllByRole('listitem').map(({ textContent }) => textContent);
const press = (name: string | RegExp, role = 'button') =>
  act(async () => fireEvent.click(screen.getByRole(role, { name })));
const scrollDown = () => act(async () => reachEnd());

const tabs: Props['tabs'] = (found) => [
  { key: 'open', title: '待审核', num: found?.open },
  { key: 'done', title: '已审核' },
];
const search = { placeholder: '输入单号' };
const scan = async (code: string) => act(async () => void deviceEvents.emit('onScanSuccess', code));

test.each<[string, Partial<Props>, () => Promise<unknown>, Partial<DocumentQuery>]>([
  ['a tab', { tabs }, () => press('已审核', 'tab'), { tab: 'done' }],
  ['a scan', { search: { ...search, onScan: (code, find) => find(code) } }, () => scan('D7'), { keywords: 'D7' }],
  [
    'a filter',
    { search, filter: { defaultValue: { state: 0 }, data: [], initialValue: { state: 2 } } },
    async () => {
      await press('筛选');
      await press('重置');
    },
    { filter: { state: 0 } },
  ],
])('%s asks anew, and only the newest answer counts', async (_, configuration, ask, expected) => {
  const totals = [{ title: '合计：', of: ({ money }: Answer) => money, unit: '元' }];
  const { requests } = await show({ ...configuration, totals });
  await ask();
  expect(requests).toHaveLength(2);
  expect(requests[1]!.query).toMatchObject({ page: 1, limit: 3, ...expected });
  await requests[1]!.reply(answer(7, 8));
  await requests[0]!.reply(answer(1));
  expect(rows()).toEqual(['D7', 'D8']);
  expect(screen.getByText('20元')).toBeTruthy();
});

test('a text is searched for after the pause of the list, and a new date at once', async () => {
  jest.useFakeTimers();
  const { requests, change } = await show({ search: { ...search, delay: 800 }, inputs: ['2024-01-01'] });
  fireEvent.change(screen.getByLabelText('输入单号'), { target: { value: 'D1' } });
  act(() => jest.advanceTimersByTime(799));
  expect(requests).toHaveLength(1);
  act(() => jest.advanceTimersByTime(1));
  expect(requests[1]!.query.keywords).toBe('D1');
  await change({ inputs: ['2024-01-01'] });
  expect(requests).toHaveLength(2);
  await change({ inputs: ['2024-01-02'] });
  expect(requests).toHaveLength(3);
  jest.useRealTimers();
});

test('records that arrive by themselves are looked for while somebody can see them, and shown however late', async () => {
  jest.useFakeTimers();
  const { requests } = await show({ renewsEvery: 10_000 });
  await requests[0]!.reply(answer(1));
  const visibility = jest.spyOn(document, 'visibilityState', 'get');
  const asked = async (state: DocumentVisibilityState) => {
    visibility.mockReturnValue(state);
    const before = requests.length;
    await act(() => jest.advanceTimersByTimeAsync(20_000));
    return requests.length - before;
  };
  expect(await asked('visible')).toBe(1);
  await requests[1]!.reply(answer(1, 2));
  expect(rows()).toEqual(['D1', 'D2']);
  expect(await asked('hidden')).toBe(0);
  expect(await asked('visible')).toBe(1);
  visibility.mockRestore();
  jest.useRealTimers();
});

test('a failed answer takes the figures of the last one away, and is tried again by a press', async () => {
  const { requests } = await show({ tabs, totals: [{ title: '合计：', of: ({ money }) => money, unit: '元' }] });
  await requests[0]!.reply(answer(1, 2));
  expect(screen.getByText('待审核(2)')).toBeTruthy();
  await press('已审核', 'tab');
  await requests[1]!.reply(new Error('服务繁忙'));
  expect(screen.getByText('--')).toBeTruthy();
  expect(screen.getByText('待审核')).toBeTruthy();
  await press('重试');
  await requests[2]!.reply(answer(3));
  expect(rows()).toEqual(['D3']);
});

test('a record that arrives twice is shown once, and one that moves up after a removal is not skipped', async () => {
  const { requests, list } = await show();
  await requests[0]!.reply(answer(9, 8, 7));
  await scrollDown();
  await requests[1]!.reply(answer(7, 6, 5));
  expect(rows()).toEqual(['D9', 'D8', 'D7', 'D6', 'D5']);

  await act(async () => list.current!.remove(list.current!.data![0]!));
  await scrollDown();
  // The first row of page 3 is now the last one of page 2.
  expect(requests[2]!.query.page).toBe(2);
  await requests[2]!.reply(answer(6, 5, 4));
  expect(rows()).toEqual(['D8', 'D7', 'D6', 'D5', 'D4']);
  await scrollDown();
  expect(requests[3]!.query.page).toBe(3);
});

test('rows are ticked up to the limit, with a reason for those that can’t join, and forgotten with the question', async () => {
  const audit = jest.fn();
  const selection: Props['selection'] = {
    limit: 2,
    refuse: ({ id }) => (id === 'D2' ? '已作废' : undefined),
    actions: (ticked) => [{ text: '批量审核', onPress: () => audit(ticked.map(({ id }) => id)) }],
  };
  const { requests, list, change } = await show({ tabs, selection, limit: 9 });
  await requests[0]!.reply(answer(1, 2, 3, 4));
  const isTicked = (name: string) => screen.getByRole('checkbox', { name }).getAttribute('aria-checked') === 'true';

  await press('D2', 'checkbox');
  expect(screen.getByText('已作废')).toBeTruthy();
  await press('全选', 'checkbox');
  expect(['D1', 'D2', 'D3', 'D4', '全选'].map(isTicked)).toEqual([true, false, true, false, true]);
  await press('D4', 'checkbox');
  expect(screen.getByText('最多选择2条')).toBeTruthy();
  await press('批量审核');
  expect(audit).toHaveBeenLastCalledWith(['D1', 'D3']);

  await act(async () => list.current!.remove(list.current!.data![0]!));
  await press('批量审核');
  expect(audit).toHaveBeenLastCalledWith(['D3']);
  await press('已审核', 'tab');
  await requests[1]!.reply(answer(3));
  await press('批量审核');
  expect(audit).toHaveBeenLastCalledWith([]);

  await press('D3', 'checkbox');
  await change({ selection: undefined });
  await change({ selection });
  expect(isTicked('D3')).toBe(false);
});

test('"全选" leaves ticks alone that a search hides', async () => {
  const audit = jest.fn();
  const selection: Props['selection'] = {
    outlivesSearch: true,
    actions: (ticked) => [{ text: '批量审核', onPress: () => audit(ticked.map(({ id }) => id)) }],
  };
  const { requests, list } = await show({
    selection,
    limit: 9,
    search: { ...search, onScan: (code, find) => find(code) },
  });
  const auditAfter = async (box: string) => {
    await press(box, 'checkbox');
    await press('批量审核');
    return audit.mock.lastCall?.[0];
  };
  await requests[0]!.reply(answer(1, 2, 3));
  await press('D3', 'checkbox');
  await scan('D1');
  await requests[1]!.reply(answer(1, 2));
  expect(await auditAfter('全选')).toEqual(['D3', 'D1', 'D2']);
  expect(await auditAfter('全选')).toEqual(['D3']);
  await act(async () => void list.current!.fetch());
  await requests[2]!.reply(answer());
  expect(screen.getByRole('checkbox', { name: '全选' }).getAttribute('aria-checked')).toBe('false');
  expect(await auditAfter('全选')).toEqual(['D3']);
});

test('a ticked document that a colleague has done with is no longer part of the batch', async () => {
  const audit = jest.fn();
  const done = new Set<string>();
  const { requests, list } = await show({
    selection: {
      refuse: ({ id }) => (done.has(id) ? '' : undefined),
      actions: (ticked) => [{ text: '批量审核', onPress: () => audit(ticked.map(({ id }) => id)) }],
    },
  });
  await requests[0]!.reply(answer(1, 2));
  await press('全选', 'checkbox');
  done.add('D1');
  await act(async () => void list.current!.fetch());
  await requests[1]!.reply(answer(1, 2));
  await press('批量审核');
  expect(audit).toHaveBeenLastCalledWith(['D2']);
});

test('a batch never holds rows that the list leaves out', async () => {
  const audit = jest.fn();
  const { requests } = await show({
    shows: ({ id }) => id !== 'D2',
    selection: { actions: (ticked) => [{ text: '批量审核', onPress: () => audit(ticked.map(({ id }) => id)) }] },
  });
  await requests[0]!.reply(answer(1, 2, 3));
  await press('全选', 'checkbox');
  await press('批量审核');
  expect(audit).toHaveBeenLastCalledWith(['D1', 'D3']);
});

test('days stand above their rows, also across pages, and each row has its own actions', async () => {
  const stop = jest.fn();
  const { requests } = await show({
    groups: { of: ({ day }) => day, heading: (day) => <Text>{`${day}:`}</Text> },
    swipe: ({ id }) => (id === 'D4' ? [{ text: '停用', onPress: () => stop(id) }] : []),
  });
  await requests[0]!.reply(answer(1, 2, 3));
  await scrollDown();
  await requests[1]!.reply(answer(4, 5));
  expect(rows()).toEqual(['01日:D1', 'D2', '02日:D3', '停用D4', '03日:D5']);
  fireEvent.click(within(screen.getAllByRole('listitem')[3]!).getByText('停用'));
  expect(stop).toHaveBeenCalledWith('D4');
});

test('coming back renews rows, counts and totals together, and keeps tab, search and ticks', async () => {
  const audit = jest.fn();
  const { requests, comeBack } = await show({
    tabs,
    search: { ...search, onScan: (code, find) => find(code) },
    totals: [{ title: '合计：', of: ({ money }) => money, unit: '元' }],
    selection: { actions: (ticked) => [{ text: '批量审核', onPress: () => audit(ticked.map(({ id }) => id)) }] },
  });
  await press('已审核', 'tab');
  await scan('D');
  await requests[2]!.reply(answer(1, 2, 3));
  await press('D2', 'checkbox');
  await scrollDown();
  await requests[3]!.reply(answer(4));

  await comeBack();
  expect(requests.slice(4).map(({ query }) => query)).toMatchObject([
    { page: 1, keywords: 'D', tab: 'done' },
    { page: 2, keywords: 'D', tab: 'done' },
  ]);
  await requests[4]!.reply(answer(9, 2));
  expect([rows(), screen.queryByText('30元') !== null]).toEqual([['D1', 'D2', 'D3', 'D4'], true]);
  await requests[5]!.reply(new Error('服务繁忙'));
  expect([rows(), screen.queryByText('30元') !== null]).toEqual([['D1', 'D2', 'D3', 'D4'], true]);

  await comeBack();
  await requests[6]!.reply(answer(9, 2));
  await requests[7]!.reply(answer());
  expect(rows()).toEqual(['D9', 'D2']);
  expect(screen.getByText('20元')).toBeTruthy();
  expect(screen.getByText('待审核(2)')).toBeTruthy();
  await press('批量审核');
  expect(audit).toHaveBeenLastCalledWith(['D2']);
});
