import { fireEvent } from '@testing-library/react';
import { listenToKeyboardReader } from '#/devices/scanner/keyboardReader';
import { deviceEvents } from '#/services/platform/deviceEvents';

const scans: string[] = [];
let stops: (() => void)[];
let field: HTMLInputElement;

beforeEach(() => {
  scans.length = 0;
  document.body.innerHTML = '<input value="3">';
  field = document.querySelector('input')!;
  stops = [listenToKeyboardReader(), deviceEvents.listen('onScanSuccess', (code) => scans.push(code))];
});
afterEach(() => {
  for (const stop of stops) stop();
});

let now = 0;
/**
 * Types into the field with a pause between the keys, in milliseconds. Returns whether the last key still had its usual
 * effect.
 */
function type(text: string, pause: number, { end = 'Enter', late = '', isChinese = false } = {}): boolean {
  const press = (key: string) => {
    now += key === late ? 70 : pause;
    const taken = isChinese && key !== end && { key: 'Process', code: `Digit${key}` };
    const event = new KeyboardEvent('keydown', { key, ...taken, bubbles: true, cancelable: true });
    Object.defineProperty(event, 'timeStamp', { value: now });
    return field.dispatchEvent(event);
  };
  now += 1000;
  for (const key of text) if (press(key)) fireEvent.input(field, { target: { value: field.value + key } });
  return press(end);
}

test.each([{}, { end: 'Tab' }, { late: '5' }, { isChinese: true }])(
  'a reader’s code goes to the screen, and the field gets its text back: %j',
  (how) => {
    expect(type('6901234567892', 8, how)).toBe(false);
    expect(scans).toEqual(['6901234567892']);
    expect(field.value).toBe('3');
  },
);

test('a count that refuses the long number of a code, and so loses the focus, gets both back', () => {
  document.body.innerHTML = '<input value="7" data-quantity="true"><button type="button">确定</button>';
  const count = document.querySelector('input')!;
  field = count;
  count.addEventListener('input', () => {
    if (count.value.length < 7) return;
    count.value = '';
    field = document.querySelector('button') as unknown as HTMLInputElement;
  });
  type('6901234567892', 8);
  expect([count.value, scans, document.activeElement]).toEqual(['7', ['6901234567892'], count]);
});

test.each(['<button type="button">搜索</button>', '<input value="苹果">'])(
  'a line that opens while the next code is being typed into %s keeps its quantity',
  (html) => {
    document.body.innerHTML = `${html}<input value="7" data-quantity="true">`;
    const [begun, count] = document.body.children as unknown as HTMLInputElement[];
    field = begun!;
    begun!.addEventListener('keydown', (event) => {
      event.preventDefault();
      field = count!;
    });
    type('6901234567892', 8);
    expect([count!.value, scans, document.activeElement]).toEqual(['7', ['6901234567892'], count]);
  },
);

test('a line feed behind Enter belongs to the code', () => {
  type('6901234567892', 8);
  now -= 1000;
  expect(type('', 8)).toBe(false);
});

test('what a hand types stays in the field, however it ends', () => {
  expect(type('6901234567892', 90)).toBe(true);
  expect(type('', 8, { end: 'Tab' })).toBe(true);
  expect(type('12', 8)).toBe(true);
  expect(scans).toEqual([]);
  expect(field.value).toBe('3690123456789212');
});

test.each([
  ['a field keeps the code, and its Enter', '<input value="3">', true, '36901234567892', 0],
  [
    'a field of a question keeps the code alone',
    '<div aria-modal="true"><input value="3"></div>',
    false,
    '36901234567892',
    0,
  ],
  ['a quantity stays as it is', '<input value="3" data-quantity="true">', false, '3', 1],
])('where no screen waits for scans %s', (_, html, enters, text, refused) => {
  stops[1]!();
  stops.push(
    deviceEvents.listen(
      'onScanSuccess',
      (code) => scans.push(code),
      () => false,
    ),
  );
  document.body.innerHTML = html;
  field = document.querySelector('input')!;
  expect([type('6901234567892', 8), field.value, scans.length]).toEqual([enters, text, refused]);
});

test.each([
  ['1200', true],
  ['12.345', true],
  ['6901234567892', false],
])('%s, typed as fast as a reader does, stays in a quantity: %s', (text, stays) => {
  document.body.innerHTML = '<input value="" data-quantity="true">';
  field = document.querySelector('input')!;
  type(text, 8);
  expect([field.value, scans]).toEqual(stays ? [text, []] : ['', [text]]);
});

test.each([
  ['a reader', 'A 12 B', 8, [], ['A 12 B']],
  ['two keys hit together', '1', 8, [], []],
  ['a hand', ' ', 300, [' ', 'Enter'], []],
])('%s presses only the buttons that it means', (_, text, pause, pressed, read) => {
  document.body.innerHTML = '<button type="button">确定</button>';
  field = document.querySelector('button') as unknown as HTMLInputElement;
  const arrived: string[] = [];
  field.addEventListener('keydown', ({ key }) => arrived.push(key));
  type(text, pause);
  expect(arrived.filter((key) => [' ', 'Enter'].includes(key))).toEqual(pressed);
  expect(scans).toEqual(read);
});
