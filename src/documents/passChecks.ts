import type { DocumentCheck, Verdict } from '#/documents/savedKind';

/** "end" leaves the document as it is. The caller shows what a refusal `says`. */
export type Checked<Doc> = { doc: Doc; next: 'goOn' | 'again' | 'stop' | 'end'; says?: string };

/** Applies the verdict of a check to the document. */
export function resultOf<Doc>(verdict: Verdict<Doc>, doc: Doc): Checked<Doc> {
  if (typeof verdict === 'object') return verdict;
  if (typeof verdict === 'string') return { doc, next: 'end', says: verdict };
  return { doc, next: verdict === false ? 'end' : 'goOn' };
}

/** Makes the checks in their order, until one doesn't let the document pass. */
export async function passChecks<Doc, How>(
  checks: readonly DocumentCheck<Doc, How>[],
  doc: Doc,
  how: How,
): Promise<Checked<Doc>> {
  let checked: Checked<Doc> = { doc, next: 'goOn' };
  for (const check of checks) {
    checked = resultOf(await check(checked.doc, how), checked.doc);
    if (checked.next !== 'goOn') break;
  }
  return checked;
}

/** The last check of documents whose screen may show empty lines. Only the other lines are sent. */
export const sendsLines =
  <Line, State extends { order: { details: Line[] } }>(
    counts: (line: Line) => boolean,
  ): DocumentCheck<State, unknown> =>
  (state) => {
    const details = state.order.details.filter(counts);
    return { doc: { ...state, order: { ...state.order, details } }, next: 'goOn' };
  };
