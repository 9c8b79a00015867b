import { changeRate, compareFigure } from '#/services/numbers/change';

test('a figure that is unknown has neither change nor rate', () => {
  expect(compareFigure({ value: Number.NaN, prevValue: 3 })).toMatchObject({
    value: '--',
    difference: '--',
    rate: '--',
  });
});

test('a loss that has turned into a gain has a negative rate', () => expect(changeRate(5, -10)).toBe(-150));
