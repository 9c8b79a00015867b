import { fireEvent, render, screen } from '@testing-library/react';
import { Result } from '#/components/page/Result';

test('the back key takes the first way out, as long as the result is shown', () => {
  const [home, next] = [jest.fn(), jest.fn()];
  const actions = [
    { text: '返回首页', onPress: home },
    { text: '继续操作', onPress: next },
  ];
  const { rerender, unmount } = render(<Result type="success" title="保存成功" actions={actions} />);
  fireEvent.keyDown(window, { key: 'Escape' });
  fireEvent.click(screen.getByRole('button', { name: '继续操作' }));
  expect([home, next].map((action) => action.mock.calls.length)).toEqual([1, 1]);

  rerender(<Result type="fail" title="保存失败" message={0} actions={actions.slice(1)} />);
  expect(screen.getByText('0')).toBeTruthy();
  fireEvent.keyDown(window, { key: 'Escape' });
  unmount();
  fireEvent.keyDown(window, { key: 'Escape' });
  expect([home, next].map((action) => action.mock.calls.length)).toEqual([1, 2]);
});
