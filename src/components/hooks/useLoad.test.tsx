import { act, fireEvent, render, renderHook, screen } from '@testing-library/react';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { Text } from '#/components/text/Text';
import { bindPlainSession } from '#test/wire';

beforeEach(() => void bindPlainSession({ user: { branchNum: 1 } }));

/** Requests that the test answers later. */
function asking() {
  const asked: { question: string; answer: (reply: string | Error) => Promise<void> }[] = [];
  const load = (question: string) =>
    new Promise<string>((resolve, reject) => {
      const answer = (reply: string | Error) =>
        act(async () => (reply instanceof Error ? reject(reply) : resolve(reply)));
      asked.push({ question, answer });
    });
  return { asked, load };
}

test('the newest question decides, whatever arrives when; a reload keeps the known answer, also when it fails', async () => {
  const { asked, load } = asking();
  const onError = jest.fn();
  const { result, rerender, unmount } = renderHook(({ day }) => useLoad(() => load(day), [day], { onError }), {
    initialProps: { day: '昨日' },
  });
  rerender({ day: '今日' });
  await asked[1]!.answer('新的');
  await asked[0]!.answer(new Error('旧的'));
  expect(result.current).toMatchObject({ data: '新的', error: undefined, isLoading: false });

  act(() => void result.current.reload());
  expect(result.current).toMatchObject({ data: '新的', isLoading: true });
  await asked[2]!.answer(new Error('超时'));
  expect(result.current).toMatchObject({ data: '新的', error: new Error('超时'), isLoading: false });
  expect(onError.mock.calls).toEqual([[new Error('超时'), expect.any(Function)]]);

  rerender({ day: '明日' });
  expect(result.current).toMatchObject({ data: undefined, isLoading: true });
  unmount();
  await asked[3]!.answer(new Error('走了'));
  expect(onError).toHaveBeenCalledTimes(1);
});

test('a reload that was asked for before the question changed asks the present one', async () => {
  const { asked, load } = asking();
  const { result, rerender } = renderHook(({ day }) => useLoad(() => load(day), [day]), {
    initialProps: { day: '昨日' },
  });
  const { reload } = result.current;
  rerender({ day: '今日' });
  await asked[1]!.answer('新的');
  act(() => void reload());
  expect(asked[2]!.question).toBe('今日');
  await asked[2]!.answer('更新的');
  expect(result.current).toMatchObject({ data: '更新的', isLoading: false });
});

test('what is remembered is there at once and renewed behind, for the same user and branch', async () => {
  const { asked, load } = asking();
  const open = () => renderHook(() => useLoad(() => load('单位'), [7], { memory: 'units' }));
  open().unmount();
  const first = open();
  await asked[1]!.answer('箱');
  first.unmount();

  const second = open();
  expect(second.result.current).toMatchObject({ data: '箱', isLoading: true });
  await asked[2]!.answer('件');
  expect(second.result.current.data).toBe('件');

  bindPlainSession({ user: { branchNum: 2 } });
  expect(open().result.current.data).toBeUndefined();
});

function Order({ load }: { load: () => Promise<string> }) {
  const order = useLoad(load, [load]);
  return <Loaded from={order}>{(text) => <Text onPress={() => void order.reload()}>{text}</Text>}</Loaded>;
}

test.each([
  ['by a press', () => fireEvent.click(screen.getByText('重试'))],
  ['when the connection returns', () => fireEvent(window, new Event('online'))],
])('a part of a screen covers its place, says what went wrong, and is tried again %s', async (_, tryAgain) => {
  const { asked, load } = asking();
  const read = () => load('单据');
  render(<Order load={read} />);
  expect(screen.getByRole('status').textContent).toBe('正在努力加载中...');
  await asked[0]!.answer(new Error('单据不存在'));
  expect(screen.getByRole('alert').textContent).toBe('单据不存在');
  await act(async () => tryAgain());
  expect(screen.queryByRole('alert')).toBeNull();
  await asked[1]!.answer('DB1');
  expect(screen.getByText('DB1')).toBeTruthy();
});

test('what couldn’t be renewed stays and says so, until it is', async () => {
  const { asked, load } = asking();
  const read = () => load('单据');
  render(<Order load={read} />);
  await asked[0]!.answer('DB1');
  fireEvent.click(screen.getByText('DB1'));
  expect(screen.queryByText('加载失败，点击重试')).toBeNull();
  await asked[1]!.answer(new Error('超时'));
  expect(screen.getByText('DB1')).toBeTruthy();
  fireEvent.click(screen.getByText('加载失败，点击重试'));
  await asked[2]!.answer('DB1，已审核');
  expect(screen.getByText('DB1，已审核')).toBeTruthy();
  expect(screen.queryByText('加载失败，点击重试')).toBeNull();
});
