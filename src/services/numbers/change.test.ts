import { changeOf, compareFigure } from '#/services/numbers/change';

test('a figure that is unknown has neither change nor rate', () => {
  expect(compareFigure({ value: Number.NaN, prevValue: 3 })).toMatchObject({
    value: '--',
    difference: '--',
    rate: '--',
    direction: undefined,
  });
});

test('a figure that comes as text counts, and null is 0', () => {
  const texts = { value: '7.5', prevValue: null } as never;
  expect(compareFigure(texts)).toEqual({ value: '7.50', difference: '7.50', rate: '--', direction: 'up' });
});

test.each([
  [5, -10, 15, 150, 'up'],
  // A smaller loss.
  [-2126, -2206, 80, 3.63, 'up'],
  [-3, -2, -1, -50, 'down'],
  [7, 7, 0, 0, 'same'],
  [7, 0, 7, undefined, 'up'],
])('%d after %d is a change of %d, or %d percent: %s', (now, before, difference, rate, direction) => {
  const change = changeOf(now, before);
  expect(change).toMatchObject({ difference, direction });
  expect(change.rate && Number(change.rate.toFixed(2))).toBe(rate);
});
