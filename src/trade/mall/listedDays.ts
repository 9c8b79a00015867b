import { getDuration, quietDuration } from '#/components/filter/getDuration';
import type { DatePreset } from '#/services/dates/duration';

/**
 * Returns the first and the last time for a page of a list. Says only on the first page that the earliest days are left
 * out, and not when the list renews itself.
 */
export const listedDays = (preset: DatePreset, page: number, isRenewal?: true, format?: string) =>
  (isRenewal || page > 1 ? quietDuration : getDuration)(preset, format);
