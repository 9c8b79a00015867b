import { PRESET } from '#/services/dates/presets';
import { getSession } from '#/services/session/session';

/** What the user has stored for a list, by the names of its fields. */
export const storedFilter = (listKey: string): Record<string, unknown> =>
  (getSession().preferences.filter as Record<string, Record<string, unknown> | undefined>)[listKey] ?? {};

/** The preset of days with which the user wants a list of documents to open. Default: the last three days. */
export const storedPeriod = (listKey: string): number => Number(storedFilter(listKey).date) || PRESET.threeDays;
