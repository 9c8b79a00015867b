import { act, render } from '@testing-library/react';
import { TimeUntil } from '#/trade/mall/activity/TimeUntil';

test('the time until an activity ends goes on while its list stays open', () => {
  jest.useFakeTimers({ now: new Date('2026-07-01T08:00:00') });
  const { container } = render(<TimeUntil time="2026-07-02 10:00:59" />);
  expect(container.textContent).toBe('1天2小时0分');
  act(() => jest.advanceTimersByTime(60_000));
  expect(container.textContent).toBe('1天1小时59分');
  act(() => jest.advanceTimersByTime(2 * 86_400_000));
  expect(container.textContent).toBe('0天0小时0分');
  jest.useRealTimers();
});
