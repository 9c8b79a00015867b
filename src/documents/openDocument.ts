import { useRoute } from '@react-navigation/native';
import { type ReactNode, useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { AppState } from 'react-native';
import { createDocument, type DocumentStore, draftOf, type SliceOf } from '#/documents/documentStore';
import { forgetTryOf } from '#/documents/lostReply';
import { holdsChanges, isSameReading, withChanges } from '#/documents/readings';
import {
  forDevice,
  forgetUnsaved,
  keepUnsaved,
  keptUnsaved,
  tellDropped,
  tellRestored,
} from '#/documents/unsavedChanges';
import type { Moments, Parts } from '#/services/documents/changes';
import { lockCenterOrder, unlockCenterOrder } from '#/services/documents/locks';
import type { Attempt } from '#/services/documents/orderFields';
import { isSameEntry } from '#/services/documents/sameEntry';
import { followPlace, getPlace } from '#/services/navigation/rootNavigation';
import { shownKey } from '#/services/navigation/shownKey';
import { createFollowers } from '#/services/platform/followers';
import type { DocumentLockType } from '#/services/session/lockOrder';

/** Takes a lock, and resolves to the function that gives it back. */
export type TakeLock = () => Promise<() => void>;

export interface Opening<State> {
  slice: SliceOf<State>;
  /** Names the document while it is open: its number, or the numbers of documents that are edited as one. */
  key: string;
  /** Reads the document with all that belongs to it, such as lines and pictures. */
  read: () => Promise<State>;
  lock?: TakeLock;
  /** Whether the document can be changed in this state. Only then it is locked, and typed changes are kept. */
  isEditable: (state: State) => boolean;
  /** How changes are merged with those of others, where the kind has its own lists, or fields that belong together. */
  parts?: Parts<State>;
  /** Whether the list showed it as editable. Then it is locked first; otherwise it is read, locked and read again. */
  wasEditable?: boolean;
}

/** The lock of the user centre. Several numbers are joined by ",". `seconds` limits how long it may last. */
export const centerLock =
  (type: DocumentLockType, numbers: string, seconds?: number): TakeLock =>
  async () => {
    await lockCenterOrder(numbers, type, seconds);
    return () => void unlockCenterOrder(numbers, type).catch(console.warn);
  };

interface Opened extends Pick<Opening<never>, 'read' | 'isEditable' | 'parts'> {
  document: DocumentStore<never>;
  /** The state that the back office has. */
  stored: unknown;
  /** The state that a save without a reply has made. Typed changes are still compared with `stored`. */
  savedHere?: unknown;
  unlock?: () => void;
  /** Whether a screen has shown it by now. */
  wasShown: boolean;
}

const opened = new Map<string, Opened>();
const opening = new Map<string, Promise<Opened>>();
const { follow, tell } = createFollowers();
const nameOf = (slice: SliceOf<never>, key: string): string => `${slice.key}/${key}`;

const isShown = (key: string | undefined): boolean =>
  !!getPlace()?.routes.some(({ params }) => shownKey(params) === key);

function close(name: string): void {
  opened.get(name)?.unlock?.();
  opened.delete(name);
  tell();
}

/** A document stays open as long as one of the open screens names it. */
function closeLeft(): void {
  for (const [name, entry] of opened) {
    if (isShown(entry.document.key)) entry.wasShown = true;
    else if (entry.wasShown) {
      forgetUnsaved(name);
      close(name);
    }
  }
}
followPlace(closeLeft);

/**
 * Gives a document the changes that were typed before the system ended the app, or says that they can't be saved any
 * more. Returns the state that it is compared with: the next save must see what a colleague has changed since that was
 * read.
 */
function restoreChanges<State>(document: DocumentStore<State>, { parts, isEditable }: Opening<State>): State {
  const kept = keptUnsaved(nameOf(document.slice as never, document.key!), document.slice);
  const now = document.get();
  const changed = kept && (withChanges({ ...kept, now }, parts) as State);
  if (!changed || isSame(now as Members, changed as Members)) return now;
  // A save without a reply may have worked. New pictures, which are `local`, are sent after it.
  if (holdsChanges({ ...kept, now }, parts) && !JSON.stringify(changed).includes('"local":')) return now;
  if (!isEditable(now)) {
    tellDropped();
    return now;
  }
  document.set(changed);
  tellRestored();
  return isSameReading(kept.opened, now) ? now : kept.opened;
}

async function take<State>(request: Opening<State>): Promise<Opened> {
  const { slice, key, read, lock, isEditable, parts, wasEditable } = request;
  let unlock = wasEditable ? await lock?.() : undefined;
  try {
    let state = await read();
    if (isEditable(state) && !unlock && lock) {
      unlock = await lock();
      // A colleague may have changed the document before it was locked.
      state = await read();
    }
    if (!isEditable(state)) {
      unlock?.();
      unlock = undefined;
    }
    const document = createDocument(slice, key, state);
    return {
      document: document as never,
      stored: restoreChanges(document, request),
      read: read as Opened['read'],
      isEditable,
      parts: parts as Opened['parts'],
      unlock,
      wasShown: isShown(key),
    };
  } catch (error) {
    unlock?.();
    throw error;
  }
}

/**
 * Opens a saved document to work on it: locks it where the user could change it, reads it and gives it a store of its
 * own. A document that is open already is the same one. Whatever fails, the lock is given back.
 */
export async function openDocument<State>(request: Opening<State>): Promise<DocumentStore<State>> {
  const name = nameOf(request.slice as never, request.key);
  const known = opened.get(name);
  if (known) return known.document as unknown as DocumentStore<State>;
  let taking = opening.get(name);
  if (!taking) {
    taking = take(request).then((entry) => {
      opened.set(name, entry);
      forgetTryOf(request.slice, entry.stored as State);
      tell();
      return entry;
    });
    opening.set(name, taking);
    const end = () => void opening.delete(name);
    taking.then(end, end);
  }
  return (await taking).document as unknown as DocumentStore<State>;
}

/** The opened document of a key. */
export const openedDocument = <State>(slice: SliceOf<State>, key: string): DocumentStore<State> | undefined =>
  opened.get(nameOf(slice as never, key))?.document as unknown as DocumentStore<State> | undefined;

/** Whether a screen with these parameters is about an opened document that has been closed since. */
export const lacksDocument = (params: object | undefined): boolean => {
  const { doc } = (params ?? {}) as { doc?: string };
  return !!doc && ![...opened.values()].some(({ document }) => document.key === doc);
};

/** Closes a document whose opener has gone while it was read, unless a screen shows it. */
function closeUnlessShown({ slice, key }: DocumentStore<never>): void {
  if (key !== undefined && !isShown(key)) close(nameOf(slice, key));
}

const entryOf = <State>({ slice, key }: DocumentStore<State>): Opened | undefined =>
  key === undefined ? undefined : opened.get(nameOf(slice as never, key));

/** Whether it was saved before it was opened here. */
export const isOpened = <State>(document: DocumentStore<State>): boolean => !!entryOf(document);

/** Reads an opened document without changing it. Nothing for an unfinished one. */
export const readOpened = async <State>(document: DocumentStore<State>): Promise<State | undefined> =>
  (await entryOf(document)?.read()) as State | undefined;

/** Marks the present state as the stored one, so that the document has no unsaved changes. */
export function markStored<State>(document: DocumentStore<State>): void {
  const entry = entryOf(document);
  if (!entry) return;
  entry.stored = document.get();
  forgetUnsaved(nameOf(document.slice as never, document.key!));
  tell();
}

/** Returns an opened document as it was last read, without typed changes. */
export const storedState = <State>(document: DocumentStore<State>): State =>
  (entryOf(document)?.stored as State | undefined) ?? document.get();

type Members = Record<string, unknown>;

const isUnsure = (attempt: unknown): boolean => (attempt as Attempt | undefined)?.state === 'sent';

/** Whether two states say the same. Notes of attempts and the id of the next one don't count, unless a reply is missing. */
const isSame = (one: Members, other: Members): boolean =>
  Object.keys({ ...one, ...other }).every((name) => {
    const [was, is] = [one[name], other[name]];
    if (was === is || name === 'orderUuid' || (name === 'attempt' && !isUnsure(is))) return true;
    if (name === 'order' && was && is) return isSame(was as Members, is as Members);
    return isSameEntry(was, is);
  });

/** Whether an opened document has unsaved changes. False for unfinished documents, which the device keeps. */
export function hasUnsavedChanges<State>(document: DocumentStore<State>): boolean {
  const entry = entryOf(document);
  return !!entry && !isSame(entry.stored as Members, document.get() as Members);
}

AppState.addEventListener('change', (state) => {
  if (state !== 'background' || !opened.size) return;
  const changesOf = ({ document, stored, isEditable }: Opened) =>
    isEditable(stored as never) && hasUnsavedChanges(document)
      ? { opened: forDevice(document.slice, stored as never), held: forDevice(document.slice, document.get()) }
      : undefined;
  keepUnsaved(Object.fromEntries(Array.from(opened, ([name, entry]) => [name, changesOf(entry)])));
});

/** Whether nobody else has changed an opened document until `now`. */
const isUntouched = ({ stored, savedHere = stored }: Opened, now: unknown): boolean =>
  isSameReading(stored, now) || isSameReading(savedHere, now);

/**
 * Returns who has changed an opened document since it was read: "us" for a save without a reply that has `sent` it,
 * "others" where the next save would overwrite their work. Undefined where there is nothing to compare. A document that
 * can't be changed any more counts as changed by "nobody": the back office refuses it and says why. Throws where the
 * document can't be read, as the changes of others would then be overwritten.
 */
export async function changedBy<State>(
  document: DocumentStore<State>,
  sent?: State,
): Promise<'nobody' | 'us' | 'others' | undefined> {
  const entry = entryOf(document);
  if (!entry) return undefined;
  const now = await entry.read();
  if (now === undefined || !entry.isEditable(now) || isUntouched(entry, now)) return 'nobody';
  if (sent && holdsChanges({ opened: entry.stored, held: sent, now }, entry.parts)) {
    entry.savedHere = now;
    return 'us';
  }
  // What differs between two readings in a row, such as signed addresses, is no change of others.
  return isSameReading(now, await entry.read()) ? 'others' : 'nobody';
}

/** Whether an opened document, as it is now, is without the changes that were `sent`. */
export async function lacksChanges<State>(document: DocumentStore<State>, sent?: State): Promise<boolean> {
  const entry = entryOf(document);
  if (!entry || !sent || isSameReading(entry.stored, sent)) return false;
  return !holdsChanges({ opened: entry.stored, held: sent, now: await entry.read() }, entry.parts);
}

/**
 * Reads an opened document again, since a step or another user may have changed it. The document takes over its new
 * state, and keeps what was typed here as long as that can be saved. Where both have changed it, returns the document
 * as it was opened, as it is held here, and as it is now.
 */
export async function renewOpened<State>(document: DocumentStore<State>): Promise<Moments<State> | undefined> {
  const entry = entryOf(document);
  if (!entry) return undefined;
  const held = document.get();
  // A deleted document can't be read; the next step says so.
  const now = (await entry.read().catch(() => undefined)) as State | undefined;
  if (now === undefined || document.get() !== held) return undefined;
  const moments = { opened: entry.stored as State, held, now };
  const isTyped = hasUnsavedChanges(document);
  if (isTyped && isUntouched(entry, now)) return undefined;
  entry.stored = now;
  const keeps = isTyped && entry.isEditable(now as never);
  document.set(keeps ? (withChanges(moments, entry.parts) as State) : now);
  tell();
  return isTyped ? { ...moments, held: document.get() } : undefined;
}

/**
 * The document that a screen or its header is about: the opened one that the route names, else the unfinished one of the
 * kind. Nothing while the named one is not open yet.
 */
function useDocumentIfOpen<State>(slice: SliceOf<State>): DocumentStore<State> | undefined {
  const key = shownKey(useRoute().params);
  const current = useSyncExternalStore(follow, () => (key === undefined ? draftOf(slice) : openedDocument(slice, key)));
  // A screen that slides away still shows its document.
  const last = useRef(current);
  if (current) last.current = current;
  return current ?? last.current;
}

interface Expected<State> {
  slice: SliceOf<State>;
  children: (document: DocumentStore<State>) => ReactNode;
}

/** Draws what a header shows of its document, such as what can be done with it, once the document is open. */
export function WhenOpen<State>({ slice, children }: Expected<State>): ReactNode {
  const document = useDocumentIfOpen(slice);
  return document && children(document);
}

/** Returns the document that the screen is about. Throws when it isn't open: such screens open after their document. */
export function useDocument<State>(slice: SliceOf<State>): DocumentStore<State> {
  const document = useDocumentIfOpen(slice);
  if (!document) throw new Error(`no open document for ${slice.key}`);
  return document;
}

/** Opens documents for a component, and closes what arrives after the component has gone. */
export function useOpening(): <State>(request: Opening<State>) => Promise<DocumentStore<State>> {
  const isGone = useRef(false);
  useEffect(() => {
    isGone.current = false;
    return () => {
      isGone.current = true;
    };
  }, []);
  const [open] = useState(() => async <State>(request: Opening<State>) => {
    const document = await openDocument(request);
    if (isGone.current) closeUnlessShown(document as never);
    return document;
  });
  return open;
}
