import { act, renderHook } from '@testing-library/react';
import { usePeriod } from '#/screens/common/usePeriod';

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
