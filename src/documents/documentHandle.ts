import type { UnknownAction } from '@reduxjs/toolkit';
import { type DocumentStore, type SliceOf, useDocumentState } from '#/documents/documentStore';
import { useDocument } from '#/documents/openDocument';
import { withMembers } from '#/services/session/slice';

interface LineActions<Line, Gone> {
  set: (line: Line) => UnknownAction;
  remove: (line: Gone) => UnknownAction;
}

/** Changes the header of a document. Changes that make no difference don't count as edits. */
export function changeOrder<State extends { order: object }>(
  document: DocumentStore<State>,
  changes: Partial<State['order']>,
): void {
  const state = document.get();
  const order = withMembers(state.order, changes);
  if (order !== state.order) document.set({ ...state, order });
}

/** Functions with which screens read and change documents of a kind, which exports them under its own names. */
export const documentHandle = <State extends { order: object }, Line, Gone>(
  slice: SliceOf<State>,
  lines: LineActions<Line, Gone>,
) => ({
  /** The document that the screen is about. */
  useDocument: (): DocumentStore<State> => useDocument(slice),
  useOrder: (document: DocumentStore<State>): State['order'] => useDocumentState(document, ({ order }) => order),
  changeOrder: changeOrder<State>,
  saveLine: (document: DocumentStore<State>, line: Line): void => document.dispatch(lines.set(line)),
  removeLine: (document: DocumentStore<State>, line: Gone): void => document.dispatch(lines.remove(line)),
});
