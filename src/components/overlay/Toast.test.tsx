import { act, fireEvent, render, screen } from '@testing-library/react';
import { Modal } from '#/components/overlay/Modal';
import { OverlayHost, removeOverlay } from '#/components/overlay/overlayHost';
import { BaseToast, Toast } from '#/components/overlay/Toast';

const wait = (time = 0) => act(() => jest.advanceTimersByTimeAsync(time));

beforeEach(() => {
  jest.useFakeTimers();
  render(<OverlayHost />);
});
afterEach(() => jest.useRealTimers());

test('a notice goes after its time and then says so', async () => {
  const closed = jest.fn();
  act(() => void Toast.success('设置成功', 0.5, closed, true));
  expect(screen.getByRole('alert').textContent).toContain('设置成功');
  await wait(400);
  expect(closed).not.toHaveBeenCalled();
  await wait(100);
  expect(closed).toHaveBeenCalledTimes(1);
  expect(screen.queryByRole('alert')).toBeNull();
});

test('a cover stays until its key is removed, whatever comes and goes', async () => {
  let key = 0;
  const closed = jest.fn();
  act(() => {
    key = Toast.loading('保存中', 0, closed, true);
  });
  act(() => void Toast.info('已保存一行', 1));
  await wait(60_000);
  expect(screen.getByRole('progressbar', { name: '保存中' })).toBeTruthy();
  act(() => removeOverlay(key));
  expect(screen.queryByRole('progressbar')).toBeNull();
  expect(closed).not.toHaveBeenCalled();
});

test.each([
  ['a lasting cover', () => Toast.loading('请稍等', 0, undefined, true), true],
  ['a cover that goes by itself', () => Toast.loading('请稍后'), false],
  ['the plain cover', () => BaseToast.loading({ content: '请稍等', duration: 0, mask: true }), false],
])('%s and the back key', (_, raise, blocks) => {
  act(() => Modal.alert('提示', '未保存'));
  let key = 0;
  act(() => {
    key = raise();
  });
  // Escape acts as the phone's back key.
  const pressBack = () => act(() => void fireEvent.keyDown(document.body, { key: 'Escape' }));
  pressBack();
  expect(screen.queryAllByRole('alertdialog')).toHaveLength(blocks ? 1 : 0);
  act(() => removeOverlay(key));
  pressBack();
  expect(screen.queryAllByRole('alertdialog')).toHaveLength(0);
});
