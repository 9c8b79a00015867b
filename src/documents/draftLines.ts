import type { PayloadAction } from '@reduxjs/toolkit';
import { uuid } from '#/services/platform/uuid';

interface Rules<State, Line> {
  /** Where the draft keeps its lines. */
  lines: (state: State) => Line[];
  /** Whether the second takes the place of the first. */
  same: (line: Line, other: Line) => boolean;
  /** The new line's fields are laid over the old one's; without it the old line is gone. */
  merge?: boolean;
  /** A line that says nothing takes the old one away instead of its place. */
  isEmpty?: (line: Line) => boolean;
  /** Adds an empty line where there was none before, instead of ignoring it. */
  addsEmpty?: boolean;
}

/** Tells lines apart by fields; an absent one, which stored lines may call null, equals only an absent one. */
export const by =
  <Line>(...fields: (keyof Line)[]) =>
  (line: Line, other: Partial<Line>): boolean =>
    fields.every((field) => (line[field] ?? undefined) === (other[field] ?? undefined));

/** What drafts do with their lines. Each draft gives these its own names and rules. */
export function draftLines<State, Line extends object>(rules: Rules<State, Line>) {
  const { lines, same, merge, isEmpty = () => false, addsEmpty } = rules;

  const put = (state: State, line: Line): void => {
    const list = lines(state);
    const at = list.findIndex((each) => same(each, line));
    if (at < 0) {
      if (!isEmpty(line) || addsEmpty) list.push(line);
    } else if (isEmpty(line)) list.splice(at, 1);
    else list[at] = merge ? { ...list[at]!, ...line } : line;
  };

  /** Takes the first line out that fits; says whether there was one. */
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

/** A save carries the name of what it saves; reducers can't make names, so it comes with the action. */
export type NamedAction<Payload> = PayloadAction<Payload, string, { uuid: string }>;
export const withUuid = <Payload>(payload: Payload) => ({ payload, meta: { uuid: uuid() } });
