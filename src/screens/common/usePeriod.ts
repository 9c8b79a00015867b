import { useState } from 'react';

interface Period {
  /** Both written alike, so that their texts stand in the order of time. */
  start: string;
  end: string;
}

/** The two ends of a period. One that is moved past the other takes it along. */
export function usePeriod({ start = '', end = '' }: Partial<Period>) {
  const [period, setPeriod] = useState<Period>({ start, end });
  return {
    ...period,
    setStart: (next: string) => setPeriod({ start: next, end: next > period.end ? next : period.end }),
    setEnd: (next: string) => setPeriod({ start: next < period.start ? next : period.start, end: next }),
  };
}
