import { useState } from 'react';
import { TextInput, type TextInputProps } from 'react-native';
import { act, create, type ReactTestRenderer } from 'react-test-renderer';
import { NumberInput } from '#/components/input/NumberInput';
import { TextField } from '#/components/input/TextField';
import { ReaderField } from '#/devices/scanner/ReaderField';
import { deviceEvents } from '#/services/platform/deviceEvents';

declare const PART: number;
const onAndroid = PART === 0 && process.env.PHONE !== 'ios' ? test : test.skip;

let now = 0;
beforeEach(() => void jest.spyOn(performance, 'now').mockImplementation(() => now));

/** A hand or a reader types into the field with the focus, so many milliseconds between the keys, and presses Enter. */
function type(drawn: ReactTestRenderer, text: string, pause: number): void {
  const field = () => drawn.root.findByType(TextInput).props as TextInputProps;
  let shown = field().value ?? '';
  now += 1000;
  for (const key of text) {
    now += pause;
    shown += key;
    act(() => field().onChangeText?.(shown));
  }
  now += pause;
  act(() => field().onSubmitEditing?.({} as never));
}

async function draw(element: React.JSX.Element): Promise<ReactTestRenderer> {
  let drawn!: ReactTestRenderer;
  await act(async () => {
    drawn = create(element);
  });
  return drawn;
}

const submitted = jest.fn();
function Quantity() {
  const [value, setValue] = useState(3);
  return <NumberInput value={value} onChangeText={setValue} onSubmitEditing={submitted} />;
}
function Words() {
  const [value, setValue] = useState('');
  return <TextField value={value} onChangeText={setValue} onSubmitEditing={submitted} />;
}

onAndroid.each([
  ['a reader leaves a quantity alone', <Quantity key="" />, 8, true, '3', ['6901234567892']],
  ['a hand changes it', <Quantity key="" />, 150, true, '36901234567892', []],
  ['a text keeps the code where no screen waits for one', <Words key="" />, 8, false, '6901234567892', []],
  ['and not where one does', <Words key="" />, 8, true, '', ['6901234567892']],
] as const)('%s', async (_, field, pause, isWaiting, text, scanned) => {
  const codes: string[] = [];
  const stop = deviceEvents.listen(
    'onScanSuccess',
    (code) => codes.push(code),
    () => isWaiting,
  );
  submitted.mockClear();
  const drawn = await draw(field);
  type(drawn, '6901234567892', pause);
  expect([drawn.root.findByType(TextInput).props.value, codes]).toEqual([text, scanned]);
  expect(submitted).toHaveBeenCalledTimes(scanned.length ? 0 : 1);
  act(() => drawn.unmount());
  stop();
});

onAndroid('without a field a reader is heard all the same, and no keyboard opens', async () => {
  const codes: string[] = [];
  const stop = deviceEvents.listen('onScanSuccess', (code) => codes.push(code));
  const drawn = await draw(<ReaderField />);
  type(drawn, 'A 12 B', 8);
  type(drawn, '6901234567892', 8);
  expect(codes).toEqual(['A 12 B', '6901234567892']);
  expect(drawn.root.findByType(TextInput).props).toMatchObject({
    showSoftInputOnFocus: false,
    submitBehavior: 'submit',
  });
  act(() => drawn.unmount());
  stop();
});
