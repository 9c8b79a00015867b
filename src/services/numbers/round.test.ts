import { type RoundMode, round } from '#/services/numbers/round';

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
