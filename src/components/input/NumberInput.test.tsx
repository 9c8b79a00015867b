import { act, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { createRef, useState } from 'react';
import type { TextInput } from 'react-native';
import { NumberInput, type NumberInputProps } from '#/components/input/NumberInput';

const field = () => screen.getByRole<HTMLInputElement>('textbox');
let reports: (number | null)[];
let own: (value: number | null | undefined) => void;

/** A field whose owner stores the result of `store`. */
function Owned({
  first,
  store = (value) => value,
  ...rest
}: Omit<NumberInputProps, 'value' | 'onChangeText' | 'nullable'> & {
  first?: number | null;
  nullable?: boolean;
  store?: (value: number | null) => number | null | undefined;
}) {
  const [value, setValue] = useState<number | null | undefined>(first);
  own = setValue;
  return (
    <NumberInput
      nullable={false as boolean}
      {...rest}
      value={value}
      onChangeText={(number: number | null) => {
        reports.push(number);
        setValue(store(number));
      }}
    />
  );
}

beforeEach(() => {
  reports = [];
});

test.each([
  ['1.', {}, '1.', 1],
  ['0.05', {}, '0.05', 0.05],
  ['-', {}, '-', 0],
  ['-0.5', {}, '-0.5', -0.5],
  ['１２。５', {}, '12.5', 12.5],
  ['3,5', {}, '3.5', 3.5],
  ['1.239', { precision: 2 }, '1.23', 1.23],
  ['1.5', { precision: 0 }, '1.', 1],
  ['-5', { enableNegative: false }, '5', 5],
  ['1e5x', {}, '15', 15],
  ['007', {}, '007', 7],
  ['0.00000001', { precision: 8 }, '0.00000001', 1e-8],
])('typed %s with %j stands as %s', async (typed, rules, text, number) => {
  render(<Owned {...rules} />);
  await userEvent.type(field(), typed);
  expect(field().value).toBe(text);
  expect(reports.at(-1)).toBe(number);
});

test('a pasted amount loses its group commas, and nothing that is no number gets in', async () => {
  render(<Owned precision={2} />);
  await userEvent.click(field());
  await userEvent.paste('¥12,345.60\n');
  expect(reports).toEqual([12345.6]);
  await userEvent.paste('1e9');
  expect(field().value).toBe('12,345.60'.replace(',', ''));
  expect(reports).toHaveLength(1);
});

test('a refused or converted key leaves the caret where it was', async () => {
  render(<Owned first={1234} />);
  await userEvent.type(field(), 'x5３6', { initialSelectionStart: 1, initialSelectionEnd: 1 });
  expect(field().value).toBe('1536234');
});

test('a number typed in front of a 0 replaces it', async () => {
  render(<Owned first={0} />);
  await userEvent.type(field(), '25', { initialSelectionStart: 0, initialSelectionEnd: 0 });
  expect([field().value, reports]).toEqual(['25', [2, 25]]);
});

test('opening and leaving a field changes nothing, whatever decimals the value has', async () => {
  render(<Owned first={1.23456} precision={2} />);
  expect(field().value).toBe('1.23');
  await userEvent.click(field());
  await userEvent.tab();
  expect(reports).toEqual([]);
});

test('a number that is typed and put back is as exact as before', async () => {
  render(<Owned first={2.0004} precision={3} />);
  await userEvent.type(field(), '{Backspace}5');
  await userEvent.type(field(), '{Backspace}2');
  expect(reports).toEqual([0, 5, 0, 2.0004]);
  // What follows is added to the text that was typed.
  await userEvent.type(field(), '.05{Backspace}3');
  expect([field().value, reports.at(-1)]).toEqual(['2.03', 2.03]);
});

test.each([
  [false, 0, '0'],
  [true, null, ''],
])('emptied with nullable %s it reports %s', async (nullable, report, afterwards) => {
  render(<Owned first={5} nullable={nullable} />);
  await userEvent.clear(field());
  expect(field().value).toBe('');
  expect(reports).toEqual([report]);
  await userEvent.tab();
  expect(field().value).toBe(afterwards);
});

test('it shows what its owner sets instead', async () => {
  render(<Owned first={9} store={(value) => Math.min(value ?? 0, 30)} />);
  await userEvent.type(field(), '9');
  expect(field().value).toBe('30');
  act(() => own(2.5));
  expect(field().value).toBe('2.5');
});

test('who clears a field to type another number does not find a smallest value in the way', async () => {
  render(<Owned first={5} store={(value) => Math.max(value ?? 0, 1)} />);
  await userEvent.clear(field());
  await userEvent.type(field(), '8');
  expect(reports.at(-1)).toBe(8);
  await userEvent.clear(field());
  act(() => own(3.2));
  expect(field().value).toBe('3.2');
});

test('an owner that takes its time, or keeps nothing, does not cost the typed text', async () => {
  render(<Owned first={5} store={() => 5} />);
  await userEvent.type(field(), '67');
  expect(field().value).toBe('567');
  await userEvent.tab();
  expect(field().value).toBe('5');
});

test('a field without an owner keeps its text', async () => {
  render(<NumberInput defaultValue={4} />);
  await userEvent.type(field(), '2');
  await userEvent.tab();
  expect(field().value).toBe('42');
});

test('inputRef focuses, tells and blurs', () => {
  const inputRef = createRef<TextInput>();
  render(<NumberInput inputRef={inputRef} />);
  act(() => inputRef.current?.focus());
  expect(inputRef.current?.isFocused()).toBe(true);
  act(() => inputRef.current?.blur());
  expect(inputRef.current?.isFocused()).toBe(false);
});

test('what is typed into a field that has just been opened replaces its number, however slow the device is', async () => {
  render(<Owned first={5} selectTextOnFocus />);
  const hurried = userEvent.setup({ delay: null });
  jest.useFakeTimers();
  try {
    act(() => field().focus());
    field().setSelectionRange(1, 1);
    await hurried.keyboard('3');
    act(() => jest.runAllTimers());
    await hurried.keyboard('00');
  } finally {
    jest.useRealTimers();
  }
  expect(reports).toEqual([3, 30, 300]);
});

test('a weight that arrives in an opened field is replaced by what is typed, too', async () => {
  render(<Owned first={0} selectTextOnFocus />);
  await userEvent.click(field());
  act(() => own(1.234));
  await userEvent.keyboard('25');
  expect(reports).toEqual([2, 25]);
});
