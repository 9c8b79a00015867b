import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { type ComponentProps, useState } from 'react';
import { SetAmount } from '#/components/input/SetAmount';

const reported = jest.fn();
beforeEach(() => reported.mockClear());

const press = (name: string) => userEvent.click(screen.getByRole('button', { name }));

/** A document that keeps the line as exact as it came and shows it rounded. */
function Owned({ first, ...rest }: { first: number } & Partial<ComponentProps<typeof SetAmount>>) {
  const [quantity, setQuantity] = useState(first);
  return (
    <SetAmount
      {...rest}
      value={quantity}
      onChange={(next, kind) => {
        reported(next, kind);
        setQuantity(next);
      }}
    />
  );
}

test.each([
  [0.5, 1, '减少', [0, 'subtract']],
  [0.5, 1, '增加', [1.5, 'add']],
  [0.1, 0.2, '增加', [0.3, 'add']],
  [0, 1, '添加', [1, 'add']],
  [-2, 1, '添加', [-1, 'add']],
] as const)('%p with steps of %p: %s', async (value, radix, name, report) => {
  render(<SetAmount value={value} radix={radix} onChange={reported} />);
  expect(screen.getAllByRole('button')).toHaveLength(value > 0 ? 3 : 1);
  await press(name);
  expect(reported.mock.calls).toEqual([report]);
});

test('opening and leaving the field changes nothing; what is typed is reported once', async () => {
  render(<Owned first={1.23456} />);
  await press('1.235');
  await userEvent.tab();
  expect(reported).not.toHaveBeenCalled();

  await press('1.235');
  await userEvent.keyboard('12{Enter}');
  await screen.findByRole('button', { name: '12' });
  expect(reported.mock.calls).toEqual([[12, 'input']]);
});

test('a press on plus while typing counts on from what was typed', async () => {
  render(<Owned first={3} />);
  await press('3');
  await userEvent.keyboard('12');
  await press('增加');
  await userEvent.tab();
  expect(screen.getByText('13')).toBeTruthy();
  expect(reported).toHaveBeenLastCalledWith(13, expect.anything());
});

test('where every keystroke counts, leaving the field adds nothing', async () => {
  render(<Owned autoSubmit first={3} />);
  await press('3');
  await userEvent.keyboard('12');
  await userEvent.tab();
  expect(reported.mock.calls).toEqual([
    [1, 'input'],
    [12, 'input'],
  ]);
});

test('a quantity that may not be typed is plain text', () => {
  render(<SetAmount value={3} enableInput={false} />);
  expect(screen.queryByRole('button', { name: '3' })).toBeNull();
});
