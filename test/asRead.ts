import { withoutNulls } from '#/services/http/withoutNulls';
import { withNulls } from '#backoffice/nulls';

/** What the app reads of a stored record. To services, null and nothing are the same. */
export const asRead = (stored: unknown): unknown => withoutNulls(withNulls(stored));
