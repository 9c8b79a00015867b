import { restore } from '#/services/session/appActions';
import { dispatch, getSession } from '#/services/session/session';
import type { AnySlice } from '#/services/session/slice';

/** The part of the persistor that lending needs. */
interface Writing {
  pause: (key: string) => void;
  resume: (key: string) => void;
}

let writing: Writing = { pause: () => {}, resume: () => {} };
export function bindWriting(persistor: Writing): void {
  writing = persistor;
}

/** What a slice held before it was lent, and when that had last changed. */
interface Loan {
  draft: unknown;
  changedAt: number | undefined;
}

/** Open loans by slice, the newest last: screens stack, and one document is opened from another. */
const loans = new Map<string, Loan[]>();

function put(key: string, state: unknown, changedAt: number | undefined): void {
  const { [key]: _, ...others } = getSession()._persistedAt;
  const _persistedAt = changedAt === undefined ? others : { ...others, [key]: changedAt };
  dispatch(restore({ [key]: state, _persistedAt }));
}

/**
 * Lends a draft slice to a saved document. Until the returned function is called, the device keeps the unfinished
 * document that was there; then the slice holds it again, exactly as it was. A second call does nothing.
 */
export function lend({ key, initialState }: AnySlice, document?: object): () => void {
  const state = getSession();
  const loan: Loan = { draft: state[key as keyof typeof state], changedAt: state._persistedAt[key] };
  const open = loans.get(key) ?? [];
  loans.set(key, open);
  open.push(loan);
  writing.pause(key);
  // Nothing of the draft may shine through.
  if (document) put(key, { ...(initialState as object), ...document }, loan.changedAt);

  return () => {
    const at = open.indexOf(loan);
    if (at < 0) return;
    open.splice(at, 1);
    const above = open[at];
    // Screens below may close first: then the one above gives the draft back.
    if (above) Object.assign(above, loan);
    else put(key, loan.draft, loan.changedAt);
    writing.resume(key);
  };
}

/** Whoever was signed in is gone, and so are their documents: nothing comes back. */
export function endLoans(): void {
  for (const open of loans.values()) open.length = 0;
}
