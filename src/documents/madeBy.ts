import { ownAmong } from '#/documents/alike';
import type { DocumentStore } from '#/documents/documentStore';
import type { SavedKind } from '#/documents/savedKind';
import type { Attempt } from '#/services/documents/orderFields';
import { RequestError } from '#/services/http/reply';
import { toState } from '#/services/session/slice';

/**
 * Returns undefined where the records can't tell what has made them, or the user may not read them. Throws other
 * failures of requests, as a later try may succeed.
 */
export function undefinedIfHidden(error: unknown): undefined {
  if (error instanceof RequestError && error.response?.status !== 403) throw error;
}

/**
 * Finds the record that a try has made. An empty text means that there is none, undefined that it can't be told. `doc`
 * is used where the try hasn't kept what it sent.
 */
export async function madeBy<Doc>(
  { find, pieces, read }: Pick<SavedKind<Doc, never>, 'find' | 'pieces' | 'read'>,
  { slice }: Pick<DocumentStore<Doc>, 'slice'>,
  { tried, others, at }: Attempt,
  doc: Doc,
): Promise<string | undefined> {
  const sent = tried ? (toState(slice, tried) as Doc) : doc;
  if (!others || !find) return undefined;
  const made = await find(sent, at)
    .then((alike) => ownAmong(alike, others, !!read))
    .catch(undefinedIfHidden);
  return made && (!made.length || made.length === (pieces?.(sent) ?? 1)) ? made.join() : undefined;
}
