import {
  type ActionReducerMapBuilder,
  createSlice,
  isDraft,
  original,
  type PayloadAction,
  type Reducer,
  type SliceCaseReducers,
  type ValidateSliceCaseReducers,
} from '@reduxjs/toolkit';
import { enableMapSet } from 'immer';
import { isRecord } from '#/services/http/outbound';
import { resetState } from '#/services/session/appActions';
import type { Work } from '#/services/session/work';

enableMapSet();

/** Converts a stored slice to plain JSON and back. Members that `read` leaves out get their initial values. */
export interface Conversion<State> {
  write: (state: State) => unknown;
  read: (stored: Record<string, unknown>) => Partial<State>;
}

/** JSON has no maps: those of the named fields are stored as lists of pairs. */
export const mapsAsPairs = <State extends object>(...fields: (keyof State & string)[]): Conversion<State> => ({
  write: (state) => {
    const pairs = fields.flatMap((field) => (state[field] instanceof Map ? [[field, [...state[field]]]] : []));
    return { ...state, ...Object.fromEntries(pairs) };
  },
  read: (stored) => {
    const maps = fields.flatMap((field) => (field in stored ? [[field, new Map(stored[field] as [])]] : []));
    return { ...stored, ...Object.fromEntries(maps) };
  },
});

/** Converts records of earlier versions. */
export const upgraded = <State extends object>(read: Conversion<State>['read']): Conversion<State> => ({
  write: (state) => state,
  read,
});

interface SliceDeclaration<State, Cases extends SliceCaseReducers<State>, Key extends string> {
  /** The slice's place in the state tree. */
  key: Key;
  /** The prefix of its action types, where it differs from the key. */
  name?: string;
  initialState: State;
  reducers: ValidateSliceCaseReducers<State, Cases>;
  extraReducers?: (builder: ActionReducerMapBuilder<State>) => void;
  /** False for slices that stay after a logout. */
  reset?: boolean;
  /** Stored on the device under "persist:" and the key. */
  stored?: boolean | Conversion<NoInfer<State>>;
  /** The time of its last change is stored in `_persistedAt`. */
  stamped?: boolean;
  /** For unfinished documents: returns the work that must not be dropped without a question. */
  work?: (state: NoInfer<State>) => Work;
}

/** The members that the store needs of any slice. */
export interface AnySlice {
  key: string;
  reducer: Reducer;
  initialState: unknown;
  stored: boolean;
  conversion?: { write: (state: never) => unknown; read: Conversion<object>['read'] };
  stamped: boolean;
  work?: (state: never) => Work;
}

/** Returns the record of a state for the device. */
export const toStored = ({ conversion }: AnySlice, state: unknown): object =>
  (conversion ? conversion.write(state as never) : state) as object;

/** Replaces null, and a value that should be a list or a record and isn't, with the default, at any depth. */
function readable(stored: unknown, usual: unknown): unknown {
  if (stored === null) return usual;
  if (Array.isArray(usual)) return Array.isArray(stored) ? stored : usual;
  if (!isRecord(usual)) return stored;
  if (!isRecord(stored)) return usual;
  return Object.fromEntries(Object.entries(stored).map(([name, value]) => [name, readable(value, usual[name])]));
}

/**
 * Adds lists and records with their defaults to a document of an earlier version, as screens read them without a test.
 */
function withLists(state: unknown, usual: unknown): unknown {
  if (!isRecord(state) || !isRecord(usual)) return state;
  const lists = Object.entries(usual).filter(([, value]) => Array.isArray(value) || isRecord(value));
  const filled = lists.map(([name, value]) => [name, name in state ? withLists(state[name], value) : value]);
  return { ...state, ...Object.fromEntries(filled) };
}

/**
 * Members that are new since the record was written get their defaults. At deeper levels only lists and records are
 * added: a save that is tried again after a restart must find the document unchanged.
 */
export function toState({ initialState, conversion }: Pick<AnySlice, 'initialState' | 'conversion'>, stored: object) {
  const filled = readable(stored, initialState) as Record<string, unknown>;
  const state = { ...(initialState as object), ...(conversion ? conversion.read(filled) : filled) };
  return withLists(state, initialState) as object;
}

/** The state tree of a list of slices. */
export type StateOf<Slices extends readonly AnySlice[]> = {
  [Slice in Slices[number] as Slice['key']]: Slice['initialState'];
};

/** Creates every slice: its state, its actions, and whether it is reset, stored and stamped. */
export function defineSlice<State, Cases extends SliceCaseReducers<State>, Key extends string>(
  declaration: SliceDeclaration<State, Cases, Key>,
) {
  const {
    key,
    name = key,
    initialState,
    reducers,
    extraReducers,
    reset = true,
    stored = false,
    stamped = false,
    work,
  } = declaration;
  const slice = createSlice({
    name,
    initialState,
    reducers,
    extraReducers: (builder) => {
      if (reset) resetState(builder, initialState);
      extraReducers?.(builder);
    },
  });
  return {
    key,
    initialState,
    reducer: slice.reducer,
    actions: slice.actions,
    stored: stored !== false,
    conversion: typeof stored === 'object' ? stored : undefined,
    stamped,
    work,
  };
}

/** Returns the record with these members, or the same object if they change nothing. */
export const withMembers = <Members extends object>(record: Members, changes: Partial<Members>): Members =>
  (Object.keys(changes) as (keyof Members)[]).some((key) => !Object.is(record[key], changes[key]))
    ? { ...record, ...changes }
    : record;

/** Merges the record into the state. Returns the same object if it changes nothing. */
export const merge = <State extends object>(state: State, { payload }: PayloadAction<Partial<State>>): State =>
  withMembers(isDraft(state) ? (original(state as never) as unknown as State) : state, payload);

/** Replaces the state with the record. */
export const replaceState = <State>(_: State, { payload }: PayloadAction<State>): State => payload;
