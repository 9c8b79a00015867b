import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { type CardLine, OrderLineCard } from '#/components/goods/OrderLineCard';

const line: CardLine = {
  itemName: '牛奶',
  itemUseQty: 3,
  itemUseUnit: '箱',
  itemUsePrice: 45.5,
  itemQty: 36,
  itemUnit: '盒',
  itemBarcodes: '',
  itemBarcode: '690',
};
const footer = [
  { title: '申请备注', content: '' },
  { title: '批复备注', content: '可以' },
];

test.each([
  ['a line', {}, '牛奶3箱条码：690¥45.5/箱¥136.50'],
  [
    'of nothing',
    { item: { ...line, itemUseQty: 0, itemQty: 0 }, footer },
    '牛奶0箱条码：690¥45.5/箱¥0.00批复备注：可以',
  ],
  [
    'with notes and presents',
    { item: { ...line, itemMemo: '破损', itemPresentUseQty: 1, itemBarcodes: '691,692' }, footer, showQty: true },
    '牛奶3箱(36盒)条码：691赠品：1箱¥45.5/箱¥136.50备注：破损',
  ],
  [
    'with presents in a unit of their own',
    { item: { ...line, itemPresentUseQty: 2, itemPresentUnit: '盒' } },
    '牛奶3箱条码：690赠品：2盒¥45.5/箱¥136.50',
  ],
])('%s', (_, props, text) => expect(render(<OrderLineCard item={line} {...props} />).container.textContent).toBe(text));

test('a press hands the line over; only an editable one can be removed', async () => {
  const [onPress, onRemove] = [jest.fn(), jest.fn()];
  const { rerender } = render(<OrderLineCard item={line} onPress={onPress} onRemove={onRemove} />);
  expect(screen.queryByRole('button', { name: '删除' })).toBeNull();
  await userEvent.click(screen.getByRole('button', { name: /牛奶/ }));
  expect(onPress).toHaveBeenCalledWith(line);
  rerender(<OrderLineCard editable item={line} onPress={onPress} onRemove={onRemove} />);
  await userEvent.click(screen.getByRole('button', { name: '删除' }));
  expect(onRemove).toHaveBeenCalledWith(line);
});
