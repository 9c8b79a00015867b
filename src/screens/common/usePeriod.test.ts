import { act, renderHook } from '@testing-library/react';
import { movePeriod, type PeriodBounds, usePeriod } from '#/screens/common/usePeriod';

test('an end that is moved past the other takes it along', () => {
  const { result } = renderHook(() => usePeriod({ start: '2024-01-05', end: '2024-01-10' }, 'YYYY-MM-DD'));
  const ends = () => [result.current.start, result.current.end];
  act(() => result.current.setStart('2024-01-12'));
  expect(ends()).toEqual(['2024-01-12', '2024-01-12']);
  act(() => result.current.setEnd('2024-01-03'));
  expect(ends()).toEqual(['2024-01-03', '2024-01-03']);
  act(() => result.current.setEnd('2024-01-09'));
  expect(ends()).toEqual(['2024-01-03', '2024-01-09']);
});

const bounds: PeriodBounds = { start: { min: '2024-05-05', max: '2024-05-20' }, end: { max: '2024-05-25' } };

test.each([
  ['end', '2024-05-12', '2024-05-01', '2024-05-05~2024-05-05'],
  ['start', '2024-05-30', '2024-05-10', '2024-05-25~2024-05-25'],
] as const)('the %s is moved and stops at the bounds: %s to %s becomes %s', (moved, start, end, period) => {
  expect(Object.values(movePeriod({ start, end }, moved, bounds)).join('~')).toBe(period);
});

test('a period that begins outside its bounds is shown and returned within them', () => {
  const { result } = renderHook(() => usePeriod({ start: '2024-04-01', end: '2024-06-01' }, 'YYYY-MM-DD', bounds));
  expect([result.current.start, result.current.end]).toEqual(['2024-05-05', '2024-05-25']);
});
