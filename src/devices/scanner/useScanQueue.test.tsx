import { act, renderHook } from '@testing-library/react';
import { Toast } from '#/components/overlay/Toast';
import { useScanQueue } from '#/devices/scanner/useScanQueue';

jest.mock('#/devices/sound/playSound', () => ({ playSound: jest.fn(async () => {}) }));
jest.mock('#/components/overlay/Toast', () => ({ Toast: { fail: jest.fn() } }));

test('codes are taken in their order, whatever becomes of one; those that are left behind are named', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const taken: string[] = [];
  let finish = () => {};
  const take = async (code: string) => {
    taken.push(code);
    if (code === 'broken') throw new Error('nope');
    if (code === 'slow') await new Promise<void>((resolve) => (finish = resolve));
    return code;
  };
  const { result, unmount } = renderHook(() => useScanQueue(take));
  const { push, settled, isBusy } = result.current;
  let answers: unknown[] = [];
  await act(async () => {
    answers = await Promise.all(['1', 'broken', '2'].map(push));
    await settled();
  });
  expect([answers, isBusy()]).toEqual([['1', undefined, '2'], false]);

  await act(async () => void ['slow', '3', '4'].map(push));
  expect(isBusy()).toBe(true);
  unmount();
  expect(Toast.fail).toHaveBeenCalledWith('还有2个条码未处理');
  finish();
  await settled();
  expect(taken).toEqual(['1', 'broken', '2', 'slow']);
});
