import { withoutNulls } from '#/services/http/withoutNulls';
import { withNulls } from '#backoffice/nulls';

/** Returns a stored record as the app reads it. Services treat null and missing fields alike. */
export const asRead = (stored: unknown): unknown => withoutNulls(withNulls(stored));
