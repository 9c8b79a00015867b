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

/** What a new value changes in a record. */
type Follow<Draft, Value> = (draft: Draft, value: Value) => Partial<Draft>;

interface Look {
  /** Unique in its group. */
  title: string;
  required?: boolean;
  /** False leaves the row out: the user may not see it, or it says nothing about this record. */
  visible?: boolean;
  /** The value is shown and can't be changed. */
  locked?: boolean;
  /** Explains the title when it is pressed. */
  help?: string;
  /** What is wrong with the value, in red below it. */
  error?: string;
}

/** A row is about one field. `follow` changes more than that; with `value` it is about something within a field. */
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
    /** A password, which nobody can read: the user's own in use, one that is being chosen, or one that isn't the user's. */
    masked?: 'current' | 'new' | 'foreign';
    /** Such as a user's name, which no keyboard may correct. */
    asTyped?: boolean;
    /** Offers the camera, whose code takes the place of the text. */
    scan?: boolean;
    /** Called with a changed text when the user has finished it. */
    onDone?: (text: string) => void;
  };

type NumberRow<Draft> = Look &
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
     * What an emptied field leaves; 0 unless given. "before" keeps the value. "nothing" has no value; where the back office
     * keeps what isn't sent, that is null.
     */
    emptyAs?: 'before' | 'nothing' | null;
    /**
     * The least and the greatest value, or what becomes of any other. They count when the field is left, so that 10 can be
     * typed above 5. When a form is handed back while a field has the keyboard, `isTyped` tells that one from the others:
     * of two fields that bound each other, only the typed one gives way.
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
    /** The form of the value where it is another one. */
    format?: string;
    /** The wheel offers to leave it empty. */
    clearable?: boolean;
  };

/** What is chosen on another screen; `picked` makes the answer of a picker a change. */
type ChoiceRow<Draft> = Look & {
  type: 'choice';
  /** The name of what is chosen. */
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
  /** That screen can also show the part without letting anybody change it. Others are left out of a form to be read. */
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
  /** Tells the group apart where its title changes, such as one that shows a balance. */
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
 * What the record has learnt meanwhile, such as the short code of a name, stays.
 */
export const handedBack = <Draft extends object>(
  opened: Draft,
  answer: Promise<Draft | undefined>,
): Promise<Change<Draft> | undefined> => picked(answer, (_, held) => changesIn(opened, held));

export const valueIn = <Draft extends object>(draft: Draft, row: FormRow<Draft>): unknown => {
  if (row.type === 'choice' || row.type === 'link') return undefined;
  return row.field ? draft[row.field] : row.value;
};

/** What a new value changes in a record. */
export const changeBy = <Draft extends object>(draft: Draft, row: FormRow<Draft>, value: unknown): Partial<Draft> => {
  const { field, follow } = row as { field?: string; follow?: Follow<Draft, unknown> };
  return follow ? follow(draft, value) : ({ [field!]: value } as Partial<Draft>);
};

/** Rows about a part of a record, such as one of its steps, as rows of the record. `put` changes that part in it. */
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
