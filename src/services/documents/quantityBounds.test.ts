import { type BoundedKind, quantityBounds, quantityProblem } from '#/services/documents/quantityBounds';
import { speakChinese } from '#test/wire';

beforeAll(speakChinese);

test.each<[BoundedKind, boolean, number, string | undefined]>([
  ['count', false, 999_999, undefined],
  ['count', false, 1_000_000, '盘点数量输入过大'],
  ['transfer', false, 9_999_999, undefined],
  ['transfer', false, 99_999_999, '盘点数量输入过大'],
  ['transfer', false, -4, '不允许录入负数'],
  ['adjustment', false, -5, undefined],
  ['adjustment', true, -5, '不允许录入负数'],
  ['adjustment', false, -99_999_999, '盘点数量输入过小'],
])('%s, negatives forbidden %p: %p', (kind, orderForbidNegative, quantity, problem) =>
  expect(quantityProblem(quantity, quantityBounds(kind, { orderForbidNegative }), '盘点数量')).toBe(problem),
);

test('a line that has arrived below 0 may stay there', () =>
  expect(quantityBounds('wholesale', { orderForbidNegative: true }, -4).min).toBe(-4));
