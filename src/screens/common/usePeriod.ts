import dayjs from 'dayjs';
import { useState } from 'react';

/** All texts of a period are written alike, so that they stand in the order of time. */
interface Period {
  start: string;
  end: string;
}

interface Bounds {
  min?: string;
  max?: string;
}
export type PeriodBounds = { [End in keyof Period]?: Bounds };

const within = (text: string, { min = text, max = text }: Bounds = {}): string => {
  if (text < min) return min;
  return text > max ? max : text;
};

/** A start that is moved past the end takes it along, and the other way round, as far as the bounds of both go. */
export function movePeriod({ start, end }: Period, moved: keyof Period, bounds: PeriodBounds = {}): Period {
  if (start <= end) return { start, end };
  if (moved === 'start') {
    const last = within(start, bounds.end);
    return { start: start < last ? start : last, end: last };
  }
  const first = within(end, bounds.start);
  return { start: first, end: end > first ? end : first };
}

/** The two ends of a period, now unless given, and never outside their bounds. */
export function usePeriod({ start, end }: Partial<Period>, format: string, bounds: PeriodBounds = {}) {
  const [period, setPeriod] = useState<Period>(() => {
    const now = dayjs().format(format);
    const given = { start: within(start || end || now, bounds.start), end: within(end || start || now, bounds.end) };
    return movePeriod(given, 'start', bounds);
  });
  return {
    ...period,
    setStart: (next: string) => setPeriod(movePeriod({ ...period, start: next }, 'start', bounds)),
    setEnd: (next: string) => setPeriod(movePeriod({ ...period, end: next }, 'end', bounds)),
  };
}
