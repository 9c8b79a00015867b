import { tellFailure } from '#/components/overlay/tellFailure';
import { checkDataQuery } from '#/services/dates/earliestDate';

/** Returns whether the user may query the day, and shows a message when not. */
export function maySee(start: string): boolean {
  try {
    checkDataQuery(start);
    return true;
  } catch (error) {
    tellFailure(error);
    return false;
  }
}
