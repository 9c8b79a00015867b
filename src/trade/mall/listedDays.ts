import { getDuration, quietDuration } from '#/components/filter/getDuration';
import type { DatePreset } from '#/services/dates/duration';

/**
 * From when to when a page of a list asks. That the earliest days are cut off is said once: not with each further page, nor
 * when the list renews itself.
 */
export const listedDays = (preset: DatePreset, page: number, isRenewal?: true, format?: string) =>
  (isRenewal || page > 1 ? quietDuration : getDuration)(preset, format);
