import { useState } from 'react';
import { Keyboard, TextInput, type TextInputProps } from 'react-native';
import { act, create, type ReactTestRenderer } from 'react-test-renderer';
import { NumberInput } from '#/components/input/NumberInput';
import { SetAmount } from '#/components/input/SetAmount';
import { TextField } from '#/components/input/TextField';
import { ReaderField } from '#/devices/scanner/ReaderField';
import { deviceEvents } from '#/services/platform/deviceEvents';

declare const PART: number;
const onAndroid = PART === 0 && process.env.PHONE !== 'ios' ? test : test.skip;

const CODE = '6901234567892';
let now = 0;
/** How late the app hears of a key. */
let lag = 0;
beforeEach(() => {
  lag = 0;
  jest.useFakeTimers({ now: Date.now() });
  jest.spyOn(performance, 'now').mockImplementation(() => now + lag);
  jest.spyOn(Keyboard, 'addListener').mockReturnValue({ remove() {} } as never);
});

async function draw(element: React.JSX.Element): Promise<ReactTestRenderer> {
  let drawn!: ReactTestRenderer;
  await act(async () => {
    drawn = create(element);
  });
  return drawn;
}

interface Typist {
  /** Milliseconds between two keys. */
  pause: number;
  /** The keys arrive while the app is busy, and are reported together. */
  isLate?: boolean;
  /** The app is busy from the second key on. */
  hangs?: boolean;
  end?: 'Enter' | 'Tab';
}

/** Reports a text with the two calls of React Native. */
function report({ onChange, onChangeText }: TextInputProps, text: string): void {
  onChange?.({ nativeEvent: { text }, timeStamp: now } as never);
  onChangeText?.(text);
}

/** Types into the focused field, replacing the selected text, with the events of Android. */
async function type(drawn: ReactTestRenderer, keys: string, { pause, isLate, hangs, end = 'Enter' }: Typist) {
  const field = () => drawn.root.findByType(TextInput).props as TextInputProps;
  const events: (() => void)[] = [];
  let text = field().value ?? '';
  let selected = { start: field().selectTextOnFocus ? 0 : text.length, end: text.length };
  const select = (selection: typeof selected) => () =>
    field().onSelectionChange?.({ nativeEvent: { selection }, timeStamp: now } as never);
  act(select(selected));
  now += 1000;
  for (const key of keys) {
    const next = text.slice(0, selected.start) + key + text.slice(selected.end);
    selected = { start: selected.start + 1, end: selected.start + 1 };
    events.push(select(selected));
    // A key that changes nothing isn't reported.
    if (next !== text) events.push(() => report(field(), next));
    if (hangs) events.push(() => (lag = 300));
    text = next;
  }
  const isLeft = end === 'Tab' || field().submitBehavior === 'blurAndSubmit';
  if (end === 'Enter') events.push(() => field().onSubmitEditing?.({ timeStamp: now } as never));
  if (isLeft) events.push(() => field().onBlur?.({ timeStamp: now } as never));

  const step = pause / 2;
  const tell = (event: () => void) => {
    now += step;
    event();
  };
  if (isLate) act(() => events.forEach(tell));
  else for (const event of events) act(() => tell(event));
  // The app draws between two turns.
  for (const wait of [0, 1, 200]) await act(() => jest.advanceTimersByTimeAsync(wait));
}

const submitted = jest.fn();
function Quantity({ first = 3 }: { first?: number }) {
  const [value, setValue] = useState(first);
  return <NumberInput selectTextOnFocus value={value} onChangeText={setValue} onSubmitEditing={submitted} />;
}
function Words() {
  const [value, setValue] = useState('');
  return <TextField value={value} onChangeText={setValue} onSubmitEditing={submitted} />;
}

const reader: Typist = { pause: 8 };
const hand: Typist = { pause: 300 };

onAndroid.each<[string, React.JSX.Element, string, Typist, boolean, string, string[]]>([
  ['a reader leaves a quantity alone', <Quantity key="" />, CODE, reader, true, '3', [CODE]],
  ['also one that is the first digit of the code', <Quantity key="" first={6} />, CODE, reader, true, '6', [CODE]],
  ['also while the app is busy', <Quantity key="" />, CODE, { pause: 0, isLate: true }, true, '3', [CODE]],
  ['also when the app hangs meanwhile', <Quantity key="" />, CODE, { ...reader, hangs: true }, true, '3', [CODE]],
  ['also with letters, which no number has', <Quantity key="" />, 'DB-0012', reader, true, '3', ['DB-0012']],
  ['also when it ends with Tab', <Quantity key="" />, CODE, { ...reader, end: 'Tab' }, true, '3', [CODE]],
  ['a hand changes it', <Quantity key="" />, '1200', hand, true, '1200', []],
  ['also while the app is busy', <Quantity key="" />, '1200', { pause: 0, isLate: true }, true, '1200', []],
  ['also with decimals', <Quantity key="" />, '12.345', { pause: 0, isLate: true }, true, '12.345', []],
  ['a text keeps the code where no screen waits for one', <Words key="" />, CODE, reader, false, CODE, []],
  ['and not where one does', <Words key="" />, CODE, reader, true, '', [CODE]],
])('%s', async (_, field, keys, typist, isWaiting, text, scanned) => {
  const codes: string[] = [];
  const stop = deviceEvents.listen(
    'onScanSuccess',
    (code) => codes.push(code),
    () => isWaiting,
  );
  submitted.mockClear();
  const drawn = await draw(field);
  await type(drawn, keys, typist);
  expect([drawn.root.findByType(TextInput).props.value, codes]).toEqual([text, scanned]);
  expect(submitted).toHaveBeenCalledTimes(scanned.length ? 0 : 1);
  act(() => drawn.unmount());
  stop();
});

onAndroid.each([
  [CODE, { pause: 0, isLate: true }, []],
  ['12', hand, [[12, 'input']]],
])('%s typed into the quantity of a line reports %j', async (keys, typist, reported) => {
  const onChange = jest.fn();
  const drawn = await draw(<SetAmount value={3} onChange={onChange} />);
  act(() => drawn.root.findByProps({ children: 3 }).props.onPress());
  await type(drawn, keys, typist);
  expect(drawn.root.findAllByType(TextInput)).toEqual([]);
  expect(onChange.mock.calls).toEqual(reported);
  act(() => drawn.unmount());
});

onAndroid('without a field a reader is heard all the same, and no keyboard opens', async () => {
  const codes: string[] = [];
  const stop = deviceEvents.listen('onScanSuccess', (code) => codes.push(code));
  const drawn = await draw(<ReaderField />);
  const field = drawn.root.findByType(TextInput).props as TextInputProps;
  const read = (code: string, before = '') => {
    now += 1000;
    for (let length = 1; length <= code.length; length++) {
      now += 5;
      report(field, before + code.slice(0, length));
    }
    field.onSubmitEditing?.({ timeStamp: now } as never);
  };
  read('A 12 B');
  // Android reports keys together that the app was too busy to hear.
  now += 1000;
  report(field, CODE.slice(0, 1));
  now += 150;
  report(field, CODE);
  field.onSubmitEditing?.({ timeStamp: now } as never);
  // The second code arrives before the field is empty.
  read('12345678', CODE);
  expect(codes).toEqual(['A 12 B', CODE, '12345678']);
  expect(field).toMatchObject({ showSoftInputOnFocus: false, submitBehavior: 'submit' });
  act(() => drawn.unmount());
  stop();
});
