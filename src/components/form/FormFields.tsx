import { Fragment, useCallback, useEffect, useRef } from 'react';
import { Keyboard } from 'react-native';
import { FormRowView } from '#/components/form/FormRowView';
import {
  type Change,
  changeBy,
  type FormGroup,
  type FormRow,
  type NumberRow,
  valueIn,
} from '#/components/form/formRows';
import { type Made, type NumberTyping, typeNumber, unmade } from '#/components/form/typedNumber';
import { useLatest } from '#/components/hooks/useLatest';
import { List } from '#/components/list/List';
import { SwipeRow } from '#/components/list/SwipeRow';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { tellFailure } from '#/components/overlay/tellFailure';
import { WhiteSpace } from '#/components/page/WhiteSpace';

export interface FormFieldsProps<Draft extends object> {
  draft: Draft;
  /** Receives functions, like the setter of a state, as several changes may come before the next render. */
  onChange: (update: (draft: Draft) => Draft) => void;
  groups: readonly FormGroup<Draft>[];
  /** Shows the values as texts. Parts can still be opened, but not edited. */
  readOnly?: boolean;
  /**
   * Returns why a change is refused. The record stays as it is, and the text is shown. Of a refused number the digits
   * typed before have no effect either.
   */
  refuse?: (changes: Partial<Draft>) => string | undefined;
}

const between = (value: number, [min, max = Number.POSITIVE_INFINITY]: readonly [number, number?]): number =>
  Math.min(Math.max(value, min), max);

const keyOf = ({ name, title }: Pick<FormGroup<never>, 'name' | 'title'>, index: number): string =>
  `${index} ${name ?? title ?? ''}`;
/** The number field that was typed into and still has the focus. Only one screen has the keyboard. */
let typedNumber: string | undefined;

/** Returns a number within its bounds, and other values unchanged. */
function inside<Draft extends object>(draft: Draft, row: FormRow<Draft>, isTyped: boolean): unknown {
  const value = valueIn(draft, row);
  if (row.type !== 'number' || !row.bounds || row.locked || typeof value !== 'number') return value;
  return typeof row.bounds === 'function' ? row.bounds(value, isTyped) : between(value, row.bounds);
}
function bounded<Draft extends object>(draft: Draft, row: FormRow<Draft>, isTyped: boolean): Partial<Draft> {
  const value = inside(draft, row, isTyped);
  return value === valueIn(draft, row) ? {} : changeBy(draft, row, value);
}

const rowsById = <Draft extends object>(groups: readonly FormGroup<Draft>[]): Map<string, FormRow<Draft>> =>
  new Map(
    groups.flatMap((group, index) =>
      group.rows.flatMap((row) =>
        row && row.visible !== false ? [[`${keyOf(group, index)}/${row.title}`, row] as const] : [],
      ),
    ),
  );

/**
 * Returns the record as if its fields had lost the focus, or the same record if that changes nothing. On phones a press
 * on a button leaves the focus in the field. With `opened`, stored values outside their bounds stay until the user
 * changes them.
 */
export function settleFields<Draft extends object>(
  draft: Draft,
  groups: (draft: Draft) => readonly FormGroup<Draft>[],
  opened?: Draft,
): Draft {
  const before = opened && rowsById(groups(opened));
  let held = draft;
  for (const [id, row] of rowsById(groups(draft))) {
    const isTyped = typedNumber === id;
    const was = before?.get(id);
    const isUntouched =
      was &&
      valueIn(opened!, was) === valueIn(held, row) &&
      inside(opened!, was, isTyped) === inside(held, row, isTyped);
    const changes = isUntouched ? {} : bounded(held, row, isTyped);
    if (Object.keys(changes).length > 0) held = { ...held, ...changes };
  }
  return held;
}

/** The rows of a form, drawn from a table. The README beside it has an example. */
export function FormFields<Draft extends object>({
  draft,
  onChange,
  groups,
  readOnly = false,
  refuse,
}: FormFieldsProps<Draft>) {
  const shown = groups
    .map((group, index) => ({
      ...group,
      key: keyOf(group, index),
      rows: group.rows.flatMap((row) =>
        row && row.visible !== false && !(readOnly && row.type === 'link' && !row.readable) ? [row] : [],
      ),
    }))
    .filter(({ rows, below }) => rows.length > 0 || below);

  const latest = useLatest({
    draft,
    onChange,
    readOnly,
    refuse,
    rows: new Map<string, FormRow<Draft>>(
      shown.flatMap(({ key, rows }) => rows.map((row) => [`${key}/${row.title}`, row])),
    ),
  });
  /** What was typed into fields that still have the focus. */
  const typed = useRef(new Map<string, { text?: string; number?: NumberTyping<Draft> }>());

  /** The last choice, and the record after it. */
  const choice = useRef<Made<Draft> & { id: string; after?: Draft }>(undefined);
  useEffect(() => {
    if (choice.current) choice.current.after ??= draft;
  }, [draft]);

  const apply = useCallback(
    (change: Change<Draft>) => latest.current.onChange((held) => ({ ...held, ...change(held) })),
    [latest],
  );
  /** A choice that is corrected at once leaves no trace of the first one. */
  const choose = useCallback(
    (id: string, change: Change<Draft>) => {
      const { draft, onChange } = latest.current;
      const last = choice.current?.id === id && choice.current.after === draft ? choice.current : undefined;
      choice.current = { id, draft: last?.draft ?? draft, change };
      onChange((held) => {
        const from = { ...held, ...(last && unmade(held, last)) };
        return { ...from, ...change(from) };
      });
    },
    [latest],
  );
  const setNumber = useCallback(
    (id: string, row: NumberRow<Draft>, value: number | null) => {
      const { draft, refuse } = latest.current;
      const last = typed.current.get(id)?.number;
      const next = typeNumber(row, value, { draft, last });
      const problem = refuse?.(next.change(draft));
      if (problem) {
        if (last) apply((held) => unmade(held, last));
        // Without the focus the field shows the number that counts.
        Keyboard.dismiss();
        // A dialog would close the keyboard.
        return void Toast.fail(problem);
      }
      typed.current.set(id, { number: next.typing });
      typedNumber = id;
      apply(next.change);
    },
    [latest, apply],
  );
  const set = useCallback(
    (id: string, value: unknown) => {
      const row = latest.current.rows.get(id);
      if (!row || row.type === 'choice' || row.type === 'link') return;
      if (row.type === 'number') return setNumber(id, row, value as number | null);
      const change: Change<Draft> = (held) => changeBy(held, row, value);
      const problem = latest.current.refuse?.(change(latest.current.draft));
      // Typing shows a toast, as a dialog would close the keyboard.
      if (problem) return void (row.type === 'text' ? Toast.fail(problem) : Modal.error(problem));
      if (row.type === 'options') return choose(id, change);
      if (row.type === 'text') typed.current.set(id, { text: value as string });
      apply(change);
    },
    [latest, apply, choose, setNumber],
  );
  const finish = useCallback(
    (id: string) => {
      const row = latest.current.rows.get(id);
      const last = typed.current.get(id);
      if (!last) return;
      typed.current.delete(id);
      if (row?.type === 'text') row.onDone?.(last.text!);
      if (row?.type !== 'number') return;
      apply((held) => bounded(held, row, true));
      typedNumber = undefined;
    },
    [latest, apply],
  );
  const open = useCallback(
    async (id: string) => {
      const row = latest.current.rows.get(id);
      if (row?.type !== 'choice' && row?.type !== 'link') return;
      try {
        const change = await row.open(!latest.current.readOnly);
        if (!change) return;
        if (row.type === 'link') apply(change);
        else choose(id, change);
      } catch (error) {
        tellFailure(error);
      }
    },
    [latest, apply, choose],
  );

  return shown.map(({ key, title, rows, below, swipe }, index) => {
    const group = (
      <List renderHeader={title}>
        {rows.map((row) => (
          <FormRowView
            key={row.title}
            id={`${key}/${row.title}`}
            row={row as FormRow<object>}
            value={valueIn(draft, row)}
            readOnly={readOnly}
            set={set}
            finish={finish}
            open={open}
          />
        ))}
        {below}
      </List>
    );
    return (
      <Fragment key={key}>
        {!title && index > 0 && <WhiteSpace />}
        {swipe ? <SwipeRow actions={swipe}>{group}</SwipeRow> : group}
      </Fragment>
    );
  });
}
