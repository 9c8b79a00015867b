import type { PayloadAction } from '@reduxjs/toolkit';
import { uuid } from '#/services/platform/uuid';

interface Rules<State, Line> {
  /** Returns the lines of the draft. */
  lines: (state: State) => Line[];
  /** Whether the second line replaces the first. */
  same: (line: Line, other: Line) => boolean;
  /** Merges the fields of the new line into the old one, which is replaced otherwise. */
  merge?: boolean;
  /** Whether a line holds nothing. Such a line removes the old one, `before`. */
  isEmpty?: (line: Line, before?: Line) => boolean;
  /** Adds an empty line where there was none before, instead of ignoring it. */
  addsEmpty?: boolean;
}

/** Compares lines by fields. An absent field, which stored lines may hold as null, equals only an absent one. */
export const by =
  <Line>(...fields: (keyof Line)[]) =>
  (line: Line, other: Partial<Line>): boolean =>
    fields.every((field) => (line[field] ?? undefined) === (other[field] ?? undefined));

/** The actions of drafts on their lines. Each draft gives these its own names and rules. */
export function draftLines<State, Line extends object>(rules: Rules<State, Line>) {
  const { lines, same, merge, isEmpty = () => false, addsEmpty } = rules;

  const put = (state: State, line: Line): void => {
    const list = lines(state);
    const at = list.findIndex((each) => same(each, line));
    if (at < 0) {
      if (!isEmpty(line) || addsEmpty) list.push(line);
    } else if (isEmpty(line, list[at])) list.splice(at, 1);
    else list[at] = merge ? { ...list[at]!, ...line } : line;
  };

  /** Removes and returns the first line that fits. */
  const take = (state: State, fits: (line: Line) => boolean): Line | undefined => {
    const list = lines(state);
    const at = list.findIndex(fits);
    return at < 0 ? undefined : list.splice(at, 1)[0];
  };

  return {
    put,
    take,
    setItem: (state: State, { payload }: PayloadAction<Line>): void => put(state, payload),
    setItems: (state: State, { payload }: PayloadAction<Line[]>): void => {
      lines(state).splice(0, Number.POSITIVE_INFINITY, ...payload);
    },
    removeBy:
      <Payload>(fits: (line: Line, payload: Payload) => boolean) =>
      (state: State, { payload }: PayloadAction<Payload>): void =>
        void take(state, (line) => fits(line, payload)),
    clearItems: (state: State): void => {
      lines(state).length = 0;
    },
  };
}

/** Adds a new id to an action, as reducers must not generate one. */
export type NamedAction<Payload> = PayloadAction<Payload, string, { uuid: string }>;
export const withUuid = <Payload>(payload: Payload) => ({ payload, meta: { uuid: uuid() } });
