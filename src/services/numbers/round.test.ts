import Big from 'big.js';
import { product, type RoundMode, round, sum, toMultiple } from '#/services/numbers/round';

test.each<[number, number, RoundMode, number]>([
  [1.005, 2, 'half', 1.01],
  [-1.005, 2, 'half', -1.01],
  [-1.005, 2, 'halfUp', -1],
  [1.005, 2, 'halfUp', 1.01],
  [-1.006, 2, 'halfUp', -1.01],
  [12.5, 0, 'halfUp', 13],
  [-12.5, 0, 'halfUp', -12],
  [1.001, 2, 'up', 1.01],
  [-1.001, 2, 'up', -1.01],
  [1.009, 2, 'down', 1],
  [-1.009, 2, 'down', -1],
])('%p with %p digits, %s, is %p', (value, digits, mode, rounded) => {
  expect(round(value, digits, mode)).toBe(rounded);
});

test.each<[number, number, 'up' | 'down', number]>([
  [2.1, 0.7, 'up', 2.1],
  [2.2, 0.7, 'up', 2.8],
  [2.2, 0.7, 'down', 2.1],
  [2.2, 0, 'up', 2.2],
  [1, 0.33333333, 'up', 1],
  [0.00000001, 0.33333333, 'up', 0],
])('%p as a multiple of %p, %s, is %p', (value, multiple, mode, allowed) => {
  expect(toMultiple(value, multiple, mode)).toBe(allowed);
});

test('figures that arrive as texts or not at all are added as numbers', () => {
  expect(sum([0.1, '0.2', null, undefined, '', '--', Number.NaN])).toBe(0.3);
});

test('what is worked out the quick way is exact, whatever the size and the decimals', () => {
  const figures = Array.from({ length: 400 }, (_, i) =>
    Number((((i * 7919) % 1009) * 10 ** ((i % 9) - 3) * (i % 3 ? 1.37 : -0.83)).toFixed(i % 7)),
  );
  const exact = (work: (a: Big, b: Big) => Big) =>
    figures.map((figure, i) => work(new Big(figure), new Big(figures.at(-i)!)).toNumber());
  expect(figures.map((figure, i) => product(figure, figures.at(-i)!))).toEqual(exact((a, b) => a.times(b)));
  expect(figures.map((figure, i) => sum([figure, figures.at(-i)]))).toEqual(exact((a, b) => a.plus(b)));
  expect(figures.map((figure) => round(figure, 2))).toEqual(exact((a) => a.round(2, 1)));
});
