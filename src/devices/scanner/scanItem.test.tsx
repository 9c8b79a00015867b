import { act, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { OverlayHost } from '#/components/overlay/overlayHost';
import { Scanner } from '#/devices/scanner/Scanner';
import { scanItem } from '#/devices/scanner/scanItem';

const goods = [
  { itemNum: 1, itemName: '苹果', itemSpec: '大' },
  { itemNum: 2, itemName: '梨', itemSpec: '小' },
];

let heard: string[];
beforeEach(() => {
  heard = [];
  jest.spyOn(Scanner, 'success').mockImplementation(async () => void heard.push('success'));
  jest.spyOn(Scanner, 'error').mockImplementation(async () => void heard.push('error'));
  render(<OverlayHost />);
});

test('the first match is taken, or handed on, unless the user is to choose', async () => {
  expect(await act(() => scanItem(goods))).toBe(goods[0]);
  const select = jest.fn();
  expect(await act(() => scanItem(Promise.resolve(goods), select))).toBeUndefined();
  expect(select).toHaveBeenCalledWith(goods[0]);

  let chosen: unknown;
  await act(async () => {
    chosen = scanItem(goods, undefined, '690123', { multiple: true });
  });
  await screen.findByRole('dialog', { name: '690123' });
  await userEvent.click(screen.getByRole('button', { name: /梨/ }));
  expect(await chosen).toBe(goods[1]);
  expect(heard).toEqual(['success', 'success', 'success']);
});

test.each([
  ['条码690123无匹配商品', () => scanItem([], null, '690123')],
  ['无匹配商品', () => scanItem([])],
  [
    '条码格式不正确',
    () => scanItem(Promise.reject(new Error('条码格式不正确')), null, 'x', { changeMessageType: true }),
  ],
])('%s', async (message, scan) => {
  expect(await act(async () => scan())).toBeUndefined();
  expect(await screen.findByText(message)).toBeTruthy();
  expect(screen.queryByText('加载中')).toBeNull();
  expect(heard).toEqual(['error']);
});

test('what is said of a code is gone when the next one is found', async () => {
  jest.mocked(Scanner.success).mockRestore();
  await act(() => scanItem([], null, '690123'));
  await screen.findByText('条码690123无匹配商品');
  await act(() => scanItem(goods));
  expect(screen.queryByText('条码690123无匹配商品')).toBeNull();
});
