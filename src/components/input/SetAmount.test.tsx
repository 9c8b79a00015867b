import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { type ComponentProps, useState } from 'react';
import { SetAmount } from '#/components/input/SetAmount';
import { onBackKey } from '#/components/overlay/backKey';
import { OverlayHost } from '#/components/overlay/overlayHost';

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

test('where things can only be whole, no decimals are typed', async () => {
  render(<Owned first={1} precision={0} />);
  await press('1');
  await userEvent.keyboard('2.5{Enter}');
  expect(reported.mock.calls).toEqual([[2, 'input']]);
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

test.each([
  ['plus stops at the most', { first: 9, max: 9 }, '增加', []],
  ['minus stops at 0', { first: 1, radix: 2, min: -5 }, '减少', [[0, 'subtract']]],
  ['minus goes on below it where that is allowed', { first: -4, radix: 2, min: -5 }, '减少', [[-5, 'subtract']]],
])('%s', async (_, props, name, reports) => {
  render(<Owned {...props} />);
  await press(name);
  expect(reported.mock.calls).toEqual(reports);
});

test('a quantity out of bounds is refused with its reason', async () => {
  render(
    <>
      <Owned first={3} max={99} />
      <OverlayHost />
    </>,
  );
  await press('3');
  await userEvent.keyboard('100{Enter}');
  expect(screen.getByRole('alert').textContent).toBe('数量输入过大');
  expect(reported).not.toHaveBeenCalled();
  expect(screen.getByRole('button', { name: '3' })).toBeTruthy();
});

/** A document that looks something up before it takes a quantity. */
function Slow({ lookUp }: { lookUp: () => Promise<void> }) {
  const [quantity, setQuantity] = useState(0);
  const change = async (next: number) => {
    reported(quantity, next);
    await lookUp();
    setQuantity(next);
  };
  return <SetAmount value={quantity} onChange={change} />;
}

test('quick presses count on while the owner is busy, and reach it one after the other', async () => {
  const answers: (() => void)[] = [];
  render(<Slow lookUp={() => new Promise((resolve) => answers.push(resolve))} />);
  await press('添加');
  await press('增加');
  await press('增加');
  expect(screen.getByText('3')).toBeTruthy();
  expect(reported.mock.calls).toEqual([[0, 1]]);
  answers[0]!();
  await waitFor(() => expect(reported).toHaveBeenLastCalledWith(1, 3));
  expect(reported).toHaveBeenCalledTimes(2);
});

/** A cart, whose rows can be drawn anew after each change. */
function Lines({ areDrawnAnew = false }) {
  const [lines, setLines] = useState<[string, number][]>([
    ['苹果', 2],
    ['香蕉', 3],
    ['橙子', 5],
  ]);
  const change = (name: string) => (quantity: number) =>
    setLines((now) => {
      const changed = now.map((line): [string, number] => (line[0] === name ? [name, quantity] : line));
      return changed.filter(([, left]) => left > 0);
    });
  return lines.map(([name, quantity]) => (
    <SetAmount key={areDrawnAnew ? name + quantity : name} value={quantity} onChange={change(name)} />
  ));
}

/** Ahead of all taps that other tests make. */
let clock = performance.now() + 60_000;

/** Taps a button of the first line after a pause, and returns the quantities of all lines. */
function tap(name: '增加' | '减少', pause: number): number[] {
  clock += pause;
  jest.spyOn(performance, 'now').mockReturnValue(clock);
  fireEvent.click(screen.getAllByRole('button', { name })[0]!);
  jest.restoreAllMocks();
  return screen.getAllByRole('button', { name: /\d/ }).map(({ textContent }) => Number(textContent));
}

test('a row of taps on the minus that removes a line leaves the line alone that slides under the finger', () => {
  render(<Lines />);
  for (let taps = 0; taps < 7; taps += 1) tap('减少', 400);
  expect(tap('减少', 400)).toEqual([3, 5]);
  expect(tap('减少', 600)).toEqual([2, 5]);
});

test('a plus that was aimed at the next line before it moved up adds nothing to the one after it', () => {
  render(<Lines />);
  tap('减少', 1000);
  expect(tap('减少', 200)).toEqual([3, 5]);
  expect(tap('增加', 250)).toEqual([3, 5]);
  for (const quantity of [4, 5]) expect(tap('增加', 150)).toEqual([quantity, 5]);
});

test('quick taps on plus and minus all count, also where their row is drawn anew after each', () => {
  render(<Lines areDrawnAnew />);
  tap('增加', 1000);
  for (const quantity of [4, 5]) expect(tap('增加', 150)).toEqual([quantity, 3, 5]);
  for (const quantity of [4, 3]) expect(tap('减少', 150)).toEqual([quantity, 3, 5]);
  expect(tap('增加', 150)).toEqual([4, 3, 5]);
});

test('a typed quantity counts when the browser’s back button leaves the page', async () => {
  Object.assign(window, { navigation: Object.assign(new EventTarget(), { currentEntry: { index: 1 } }) });
  const stop = onBackKey(() => true);
  render(<Owned first={1} />);
  await userEvent.click(screen.getByText('1'));
  await userEvent.keyboard('9');
  const move = { navigationType: 'traverse', userInitiated: true, destination: { index: 0 } };
  act(() => void window.navigation.dispatchEvent(Object.assign(new Event('navigate', { cancelable: true }), move)));
  expect(reported.mock.calls).toEqual([[9, 'input']]);
  stop();
});

test('minus stays until a row of quick taps has ended: none of them falls on the card, or goes below 0', async () => {
  render(<Owned first={2} min={-5} />);
  for (let tap = 0; tap < 4; tap += 1) await press('减少');
  expect(reported.mock.calls).toEqual([
    [1, 'subtract'],
    [0, 'subtract'],
  ]);
  await screen.findByRole('button', { name: '添加' });
  expect(screen.getAllByRole('button')).toHaveLength(1);
});
