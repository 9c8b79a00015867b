import type { ReactNode } from 'react';
import type { KeyboardTypeOptions } from 'react-native';
import type { SwipeAction } from '#/components/list/SwipeRow';
import type { DateLimits } from '#/components/wheel/dateWheels';
import { changesIn } from '#/services/documents/changes';
import type { Option } from '#/services/text/sharedEnums';

/** The fields of a record that hold such values. */
type FieldOf<Draft, Value> = {
  [Name in keyof Draft]-?: NonNullable<Draft[Name]> extends Value ? Name : never;
}[keyof Draft] &
  string;

/** Returns the changes that follow from a new value. */
type Follow<Draft, Value> = (draft: Draft, value: Value) => Partial<Draft>;

interface Look {
  /** Unique in its group. */
  title: string;
  required?: boolean;
  /** False leaves the row out, as the user may not see it or it doesn't apply to this record. */
  visible?: boolean;
  /** The value is shown and can't be changed. */
  locked?: boolean;
  /** Explains the title when it is pressed. */
  help?: string;
  /** The fault of the value, shown in red below it. */
  error?: string;
}

/** A row edits one field. `follow` changes further fields; with `value` the row edits something within a field. */
type Held<Draft, Value> =
  | { field: FieldOf<Draft, Value>; value?: undefined; follow?: Follow<Draft, Value> }
  | { field?: undefined; value: Value | undefined; follow: Follow<Draft, Value> };

type TextRow<Draft> = Look &
  Held<Draft, string> & {
    type: 'text';
    placeholder?: string;
    maxLength?: number;
    keyboard?: KeyboardTypeOptions;
    /** Takes the focus when the form opens. */
    autoFocus?: boolean;
    /** The focus selects the text, so that typing replaces it. */
    selectsOnFocus?: boolean;
    /** Hides the text: "current" is the user's own password, "new" a chosen one, "foreign" that of another account. */
    masked?: 'current' | 'new' | 'foreign';
    /** Turns off corrections by the keyboard, such as for a user's name. */
    asTyped?: boolean;
    /** Offers the camera, whose code replaces the text. */
    scan?: boolean;
    /** Called with a changed text when the user has finished it. */
    onDone?: (text: string) => void;
  };

export type NumberRow<Draft> = Look &
  Held<Draft, number> & {
    type: 'number';
    /** Takes the focus when the form opens. */
    autoFocus?: boolean;
    /** The largest number of decimals. */
    precision?: number;
    placeholder?: string;
    /** Stands behind the number. */
    unit?: string;
    /** Negative numbers are refused unless it is set. */
    signed?: boolean;
    /**
     * The value of an emptied field; 0 unless given, or none if it had none. "before" restores the value from before the
     * typing, "nothing" removes it, and null is for fields that the back office keeps when they aren't sent.
     */
    emptyAs?: 'before' | 'nothing' | null;
    /** A larger number counts as an emptied field, so that the digits typed before it have no effect either. */
    most?: number;
    /**
     * The least and the greatest value, or a function that corrects any other. Applied when the field loses the focus,
     * so that 10 can be typed above 5. When a form is handed back while a field has the focus, `isTyped` marks that
     * field: of two fields that limit each other, only the typed one is corrected.
     */
    bounds?: readonly [min: number, max?: number] | ((value: number, isTyped: boolean) => number);
  };

type SwitchRow<Draft> = Look & Held<Draft, boolean> & { type: 'switch' };

/** One of a few options, on a wheel. */
type OptionsRow<Draft> = Look &
  Held<Draft, string | number> & {
    type: 'options';
    options: readonly Option<string | number>[];
    /** Shown while nothing is chosen. */
    placeholder?: string;
  };

/**
 * A day as "YYYY-MM-DD"; with "month" a month as "YYYY-MM", with "datetime" a minute as "YYYY-MM-DD HH:mm", with "time" one
 * of any day as "HH:mm".
 */
type DateRow<Draft> = Look &
  Held<Draft, string> &
  DateLimits & {
    type: 'date';
    mode?: 'month' | 'datetime' | 'time';
    /** The format of the value, if it isn't the usual one. */
    format?: string;
    /** The wheel has a button that empties the field. */
    clearable?: boolean;
  };

/** A value that is chosen on another screen. `picked` turns the answer of a picker into a change. */
type ChoiceRow<Draft> = Look & {
  type: 'choice';
  /** The name of the chosen value. */
  text?: string;
  /** Shown while nothing is chosen. */
  placeholder?: string;
  open: () => Promise<Change<Draft> | undefined>;
};

/** A part of the record with a screen of its own. */
type LinkRow<Draft> = Look & {
  type: 'link';
  text?: string;
  /** Shown while the part holds nothing. */
  placeholder?: string;
  /** The screen can also show the part read-only. Links without it are hidden in read-only forms. */
  readable?: boolean;
  open: (isEditable: boolean) => Promise<Change<Draft> | undefined>;
};

export type FormRow<Draft> =
  | TextRow<Draft>
  | NumberRow<Draft>
  | SwitchRow<Draft>
  | OptionsRow<Draft>
  | DateRow<Draft>
  | ChoiceRow<Draft>
  | LinkRow<Draft>;

export interface FormGroup<Draft> {
  title?: string;
  /** Identifies a group whose title changes, such as one that shows a balance. */
  name?: string;
  rows: readonly (FormRow<Draft> | false | undefined)[];
  /** Drawn below the rows, such as a button that removes the group. */
  below?: ReactNode;
  /** Appear when the group is pulled to the left. */
  swipe?: SwipeAction[];
}

export type Change<Draft> = (draft: Draft) => Partial<Draft>;

/** `open: () => picked(pickGoodsDepartment({ value }), (_, itemDepartment) => ({ itemDepartment }))` */
export async function picked<Draft, Picked>(
  answer: Promise<Picked | undefined>,
  follow: Follow<Draft, Picked>,
): Promise<Change<Draft> | undefined> {
  const value = await answer;
  return value === undefined ? undefined : (draft) => follow(draft, value);
}

/**
 * For a screen that gets the whole record and hands it back changed: `open: () => handedBack(item, editPrices(item))`.
 * Changes of other fields meanwhile, such as the short code of a name, are kept.
 */
export const handedBack = <Draft extends object>(
  opened: Draft,
  answer: Promise<Draft | undefined>,
): Promise<Change<Draft> | undefined> => picked(answer, (_, held) => changesIn(opened, held));

export const valueIn = <Draft extends object>(draft: Draft, row: FormRow<Draft>): unknown => {
  if (row.type === 'choice' || row.type === 'link') return undefined;
  return row.field ? draft[row.field] : row.value;
};

/** Returns the changes that follow from a new value. */
export const changeBy = <Draft extends object>(draft: Draft, row: FormRow<Draft>, value: unknown): Partial<Draft> => {
  const { field, follow } = row as { field?: string; follow?: Follow<Draft, unknown> };
  return follow ? follow(draft, value) : ({ [field!]: value } as Partial<Draft>);
};

/** Turns rows of a part of a record, such as one step, into rows of the record. `put` stores the changed part. */
export const rowsWithin = <Draft, Part extends object>(
  part: Part,
  rows: readonly (FormRow<Part> | false | undefined)[],
  put: (draft: Draft, change: Change<Part>) => Partial<Draft>,
): FormRow<Draft>[] =>
  rows.flatMap((row) => {
    if (!row) return [];
    if (row.type !== 'choice' && row.type !== 'link') {
      const follow = (draft: Draft, value: unknown) => put(draft, (held) => changeBy(held, row, value));
      return { ...row, field: undefined, value: valueIn(part, row), follow } as FormRow<Draft>;
    }
    const open = async (isEditable: boolean) => {
      const change = await row.open(isEditable);
      return change && ((draft: Draft) => put(draft, change));
    };
    return { ...row, open } as FormRow<Draft>;
  });
