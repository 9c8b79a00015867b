import { framesOf, intakeOf } from '#/services/diagnostics/crashEnvelope';

test.each([
  ['    at save (https://x/app.js:3:14)', { function: 'save', filename: 'https://x/app.js', lineno: 3, colno: 14 }],
  ['    at https://x/app.js:3:14', { function: undefined, filename: 'https://x/app.js', lineno: 3, colno: 14 }],
  ['    at async Promise.all (index 0)', undefined],
  [
    '    at save (address at index.android.bundle:1:99)',
    { function: 'save', filename: 'index.android.bundle', lineno: 1, colno: 99 },
  ],
  ['save@https://x/app.js:3:14', { function: 'save', filename: 'https://x/app.js', lineno: 3, colno: 14 }],
  ['@https://x/app.js:3:14', { function: undefined, filename: 'https://x/app.js', lineno: 3, colno: 14 }],
  ['Error: at noon', undefined],
])('reads "%s"', (line, frame) => {
  expect(framesOf(line)).toEqual(frame ? [frame] : []);
});

test.each([
  ['', undefined],
  ['https://host/1', undefined],
  ['https://ab@host/deep/1', 'https://host/deep/api/1/envelope/?sentry_key=ab&sentry_version=7'],
])('finds the intake of "%s"', (dsn, expected) => {
  expect(intakeOf(dsn)).toBe(expected);
});
