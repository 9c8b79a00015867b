import { scaleFactor, toPoints } from '#/components/theme/scaleRules';

test.each([
  // width, height, scale, then lengths of 30 and 74 and a text of 32 design units
  [360, 640, 1, 15, 37, 16],
  [375, 667, 1, 15, 37, 16],
  [376, 800, 376 / 375, 15, 37, 16],
  [393, 851, 1.048, 16, 39, 17],
  [414, 896, 1.104, 17, 41, 18],
  [414, 736, 736 / 667, 17, 41, 18],
  [800, 1280, 1280 / 667, 29, 71, 31],
  [400, 600, 600 / 667, 13, 33, 14],
  // The sizes of a landscape window are cut to whole points.
  [731.4, 411.4, 731 / 667, 16, 41, 18],
])('a window of %d × %d points', (width, height, scale, ...lengths) => {
  const factor = scaleFactor({ width, height });
  expect(factor).toBeCloseTo(scale, 6);
  expect([30, 74, 32].map((units) => toPoints(units, factor))).toEqual(lengths);
});

test('halves go up', () => {
  expect(toPoints(25, 1)).toBe(13);
  expect(toPoints(-25, 1)).toBe(-12);
  expect(toPoints(-76, 1)).toBe(-38);
});

test('texts take back the enlargement of the system', () => {
  expect([32, 22].map((units) => toPoints(units, 1 / 1.3))).toEqual([12, 8]);
});
