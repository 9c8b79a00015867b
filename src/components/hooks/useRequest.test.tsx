import { act, render, renderHook, screen } from '@testing-library/react';
import { useRequest } from '#/components/hooks/useRequest';
import { OverlayHost } from '#/components/overlay/overlayHost';

type Options = NonNullable<Parameters<typeof useRequest<[string], string>>[1]>;

/** A back office whose answers the test sends. */
function setUp(options: Options = {}) {
  const calls: { asked: string; answer: (text: string) => void; fail: (message: string) => void }[] = [];
  const heard: string[] = [];
  const operation = (asked: string) =>
    new Promise<string>((resolve, reject) =>
      calls.push({ asked, answer: resolve, fail: (message) => reject(new Error(message)) }),
    );
  const screenOfUser = renderHook(() =>
    useRequest(operation, { onSuccess: (result) => void heard.push(result), ...options }),
  );
  const run = (asked: string) => act(() => void screenOfUser.result.current.run(asked));
  return { calls, heard, run, ...screenOfUser };
}

const wait = (time = 0) => act(() => jest.advanceTimersByTimeAsync(time));
const covers = () => screen.queryAllByRole('progressbar', { name: '请稍等' }).length;
const dialogs = () => screen.queryAllByRole('alertdialog').map((dialog) => dialog.getAttribute('aria-label'));

beforeEach(() => {
  jest.useFakeTimers();
  render(<OverlayHost />);
});
afterEach(() => jest.useRealTimers());

test('a double tap runs once, a later press runs again', async () => {
  const { calls, run } = setUp();
  run('保存');
  await wait(100);
  run('保存');
  await wait(250);
  run('再保存');
  expect(calls.map(({ asked }) => asked)).toEqual(['保存', '再保存']);
});

test('rows that are pressed one after the other each run', () => {
  const { calls, run } = setUp();
  for (const row of ['一', '二', '二', '三']) run(row);
  expect(calls.map(({ asked }) => asked)).toEqual(['一', '二', '三']);
});

test('changed filters each run, and only the last answer counts', async () => {
  const { calls, heard, run } = setUp({ throttleInterval: 0 });
  run('昨天');
  run('本月');
  expect(covers()).toBe(1);
  calls[1]!.answer('本月的数');
  await wait();
  expect(covers()).toBe(1);
  calls[0]!.answer('昨天的数');
  await wait();
  expect(covers()).toBe(0);
  expect(heard).toEqual(['本月的数']);
});

test('typing runs one search, for the last text', async () => {
  const { calls, run } = setUp({ debounceInterval: 300 });
  for (const text of ['可', '可乐', '可乐 330']) {
    run(text);
    await wait(200);
  }
  expect(calls).toEqual([]);
  await wait(100);
  expect(calls.map(({ asked }) => asked)).toEqual(['可乐 330']);
});

test('a failure is shown and the cover goes; a screen of its own mind hears of it instead', async () => {
  const errors: unknown[] = [];
  const own = setUp({ onError: (error) => errors.push(error) });
  own.run('');
  own.calls[0]!.fail('单据已审核');
  await wait();
  expect([errors, dialogs()]).toEqual([[new Error('单据已审核')], []]);

  const { calls, run } = setUp();
  run('');
  calls[0]!.fail('网络连接失败');
  await wait();
  expect([covers(), dialogs()]).toEqual([0, ['提示 网络连接失败']]);
});

test('nothing is shown once the screen is gone', async () => {
  const { calls, heard, run, unmount } = setUp({ throttleInterval: 0 });
  run('一');
  run('二');
  unmount();
  await wait();
  expect(covers()).toBe(0);
  calls[0]!.fail('网络连接失败');
  calls[1]!.answer('太迟');
  run('三');
  await wait();
  expect([covers(), dialogs(), heard]).toEqual([0, [], []]);
});

test('loading lasts until no call runs any more', async () => {
  const states: boolean[] = [];
  const { calls, run, result } = setUp({
    throttleInterval: 0,
    toast: false,
    loadingState: true,
    onLoading: (loading) => states.push(loading),
  });
  run('一');
  run('二');
  expect([covers(), result.current.loading]).toEqual([0, true]);
  calls[0]!.answer('');
  await wait();
  expect(result.current.loading).toBe(true);
  calls[1]!.answer('');
  await wait();
  expect([result.current.loading, states]).toEqual([false, [true, true, false]]);
});
