import dayjs from 'dayjs';
import { useState } from 'react';

/** Both texts have the same format, so they can be compared. */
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

/**
 * Moves one end of a period. If the start would follow the end, the other one moves along, within the bounds of both.
 */
export function movePeriod({ start, end }: Period, moved: keyof Period, bounds: PeriodBounds = {}): Period {
  if (start <= end) return { start, end };
  if (moved === 'start') {
    const last = within(start, bounds.end);
    return { start: start < last ? start : last, end: last };
  }
  const first = within(end, bounds.start);
  return { start: first, end: end > first ? end : first };
}

/** Returns the two ends of a period, now unless given, and always within their bounds. */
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
