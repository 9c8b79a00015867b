import dayjs from 'dayjs';
import { useState } from 'react';

interface Period {
  /** Both written alike, so that their texts stand in the order of time. */
  start: string;
  end: string;
}

/** The two ends of a period, now unless given. One that is moved past the other takes it along. */
export function usePeriod({ start, end }: Partial<Period>, format: string) {
  const [period, setPeriod] = useState<Period>(() => {
    const now = dayjs().format(format);
    return { start: start || end || now, end: end || start || now };
  });
  return {
    ...period,
    setStart: (next: string) => setPeriod({ start: next, end: next > period.end ? next : period.end }),
    setEnd: (next: string) => setPeriod({ start: next < period.start ? next : period.start, end: next }),
  };
}
