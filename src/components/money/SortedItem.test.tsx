import { render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { SortedItem } from '#/components/money/SortedItem';

const sort = [
  { key: 'money', name: '销售额' },
  { key: 'qty', name: '销量', precision: 0 },
  { key: 'profit', name: '毛利' },
  { key: 'rate', name: '毛利率', formatter: (rate: unknown) => `${rate}%` },
];
const item = { money: 1234.5, qty: 30, qtyRatio: '12%', rate: 8 };
type Props = Partial<ComponentProps<typeof SortedItem>>;
const read = (more: Props) => {
  const { container, unmount } = render(<SortedItem item={item} sort={sort} name="苹果" active={1} {...more} />);
  const texts = [...container.querySelectorAll('[dir=auto]')].map(({ textContent }) => textContent);
  unmount();
  return texts.join(' ').trim();
};

test.each<[string, Props, string]>([
  [
    'the keys behind the active one, then those before it',
    { index: 3 },
    '4 苹果 30 销量 毛利  毛利率 8% 销售额 1,234.50',
  ],
  [
    'the share in place of the name, and 0 for what is missing',
    { index: 3, useRatio: true, showZeroValue: true },
    '4 苹果 30 12% 毛利 0 毛利率 8% 销售额 1,234.50',
  ],
  ['no place', { sortable: false, sort: sort.slice(0, 1), active: 0 }, '苹果 1,234.50 销售额'],
])('a ranked row shows %s', (_, props, expected) => expect(read(props)).toBe(expected));

test('the first three have medals, and a row without a place is the second', () => {
  render(<SortedItem item={item} sort={sort} name="苹果" active={0} />);
  expect(screen.getByLabelText('2')).toBeTruthy();
});
