import { PRESET } from '#/services/dates/presets';
import { getSession } from '#/services/session/session';

/** Returns the stored filter of a list, by the names of its fields. */
export const storedFilter = (listKey: string): Record<string, unknown> =>
  (getSession().preferences.filter as Record<string, Record<string, unknown> | undefined>)[listKey] ?? {};

/** Returns the preset of days with which a list of documents opens. Default: the last three days. */
export const storedPeriod = (listKey: string): number => Number(storedFilter(listKey).date) || PRESET.threeDays;
