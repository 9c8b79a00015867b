import { fireEvent, render, screen } from '@testing-library/react';
import { Header } from '#/components/header/Header';
import { HeaderBack } from '#/components/header/HeaderBack';
import { type HeaderAction, HeaderOperators } from '#/components/header/HeaderOperators';
import { OverlayHost } from '#/components/overlay/overlayHost';

const buttons = () =>
  screen.queryAllByRole('button').map((button) => button.getAttribute('aria-label') ?? button.textContent);

function draw(actions: HeaderAction[], collapsed?: boolean) {
  const { unmount } = render(
    <>
      <HeaderOperators actions={actions} collapsed={collapsed} />
      <OverlayHost />
    </>,
  );
  return unmount;
}

const print = jest.fn();
const actions: HeaderAction[] = [
  { title: '打印', icon: 'printer', onPress: print },
  { title: '作废', disabled: true, onPress: print },
  { title: '复制', onPress: print },
];

test('a few actions lie in a menu, a single one is a button', () => {
  for (const [given, collapsed, expected] of [
    [[], undefined, []],
    [actions.slice(2), undefined, ['复制']],
    [actions, false, ['打印', '复制']],
    [actions.slice(2), true, [expect.stringContaining('功能')]],
    [actions, undefined, [expect.stringContaining('功能')]],
  ] as const) {
    const unmount = draw([...given], collapsed);
    expect(buttons()).toEqual(expected);
    unmount();
  }
});

test('the menu stays open when a disabled action is pressed', async () => {
  draw(actions);
  fireEvent.click(screen.getByRole('button', { name: /功能/ }));
  const items = await screen.findAllByRole('menuitem');
  expect(items.map((item) => item.textContent)).toEqual(['打印', '作废', '复制']);

  fireEvent.click(items[1]!);
  expect(print).not.toHaveBeenCalled();
  expect(screen.getAllByRole('menuitem')).toHaveLength(3);

  fireEvent.click(items[0]!);
  expect(print).toHaveBeenCalledTimes(1);
  expect(screen.queryAllByRole('menuitem')).toHaveLength(0);
});

test('options of the navigator go before the header’s own', () => {
  const leave = jest.fn();
  render(<Header title="旧标题" headerTitle="调拨单" left={<HeaderBack onPress={leave} />} />);
  expect(screen.getByRole('heading').textContent).toBe('调拨单');
  const back = screen.getByRole('button', { name: '返回' });
  fireEvent.click(back, { detail: 1 });
  // A double tap must not leave the screen below as well.
  fireEvent.click(back, { detail: 2 });
  expect(leave).toHaveBeenCalledTimes(1);
});
