import { formFacts } from '#/components/form/formFacts';
import type { FormRow } from '#/components/form/formRows';
import { byKey, byValue, isSameRecord, layOver, type Moments, type Parts } from '#/services/documents/changes';
import type { MallOption } from '#/services/mall/mall';
import {
  type Activity,
  type ActivityGoods,
  goodsKey,
  hasBegun,
  isRunning,
  isSameLine,
  type Named,
} from '#/trade/mall/activity/activity';
import type { ActivityBody } from '#/trade/mall/activity/activityCalls';
import type { GoodsScope } from '#/trade/mall/activity/goodsScope';
import type { FullDiscountLevel } from '#/trade/mall/activity/rewards';

/** A text is shown and stops the save. */
type Problem = string | false | 0 | null | undefined;

interface Rules {
  /** The field can change while the activity runs. All others are locked then, aren't checked, and aren't sent. */
  isOpen?: boolean;
  /** Other fields that change with this one. */
  also?: readonly string[];
  /** The name of the field in questions; its title unless given. */
  name?: string;
  check?: () => Problem | Promise<Problem>;
  /** The field is checked after all others, those of the goods included. */
  isCheckedLast?: true;
  /** Returns what is sent instead of the field. */
  sent?: () => ActivityBody;
  /** Sent while the activity runs, as the mall needs the field, although it can't change. */
  isAlwaysSent?: boolean;
  /** The field holds a picture or a film. `none` is stored when it is removed. */
  picture?: { title: string; kind?: 'video'; none?: '' };
}

/** The rows of a field, and all else that a kind of activity declares about it, for the present record. */
export type ActivityField<Draft> = Rules & (FormRow<Draft> | { type?: undefined; rows?: readonly FormRow<Draft>[] });

/** Some kinds keep a few of their fields in one that is called `param`. */
type Within<Draft> = Draft extends { param: infer Param } ? keyof Param : never;
export type FieldName<Draft> = (keyof Draft | Within<Draft>) & string;
/** The order of the fields is the order in which a save checks them. */
export type Fields<Draft> = { [Name in FieldName<Draft>]?: ActivityField<Draft> };

/** An activity in its editor. */
export interface HeldActivity<Draft> {
  record: Draft;
  /** The activity as it was opened. */
  opened: Draft;
  /** Names of records that the activity only holds by id, where they have been read. */
  names?: { levels?: readonly MallOption[]; templates?: readonly MallOption[] };
}

/** The rules of one list of goods. */
export interface LineRules<Draft, Line> {
  /** The settings of a line. */
  fields: (line: Line, held: HeldActivity<Draft>) => Fields<Line>;
  /** Settings that can't change for goods that a running activity already had. */
  fixed?: readonly (keyof Line & string)[];
  /** Returns whether these settings are fixed before the activity begins, too. Such goods are new when picked again. */
  isSettled?: (line: Line) => boolean;
  /** Goods that a running activity already had can't be removed. */
  stays?: true;
  /** The question before goods are removed that a running activity already had. */
  removalQuestion?: () => string;
  /** Checks the whole list, before its lines are checked. */
  check?: (record: Draft) => Problem;
  /** Completes a new line. */
  fresh?: (line: ActivityGoods, held: HeldActivity<Draft>) => Line;
}
export type ListName = 'products' | 'accessory_products';
export type LineIn<Draft, List extends ListName> = Draft extends { [Name in List]?: readonly (infer Line)[] }
  ? Line
  : never;

/** The fields and lists of a kind. */
export interface Table<Draft> {
  fields: (held: HeldActivity<Draft>) => Fields<Draft>;
  goods?: { [List in ListName]?: LineRules<Draft, LineIn<Draft, List>> };
}

/** Treats all lists alike, whatever the lines of a kind hold. */
const listsOf = <Draft>({ goods = {} }: Table<Draft>) =>
  Object.entries(goods) as unknown as [ListName, LineRules<Draft, ActivityGoods>][];
export const listIn = <Draft>(table: Table<Draft>, list: ListName) => Object.fromEntries(listsOf(table))[list]!;
export const linesIn = (record: object, list: ListName): readonly ActivityGoods[] =>
  (record as { [Name in ListName]?: ActivityGoods[] | null })[list] ?? [];
const entriesOf = <Part>(fields: Fields<Part>) =>
  Object.entries(fields).filter(([, field]) => field) as [keyof Part & string, ActivityField<Part>][];

/** Whether a running activity already had this line. */
export const wasThere = <Draft extends Activity>(
  { record, opened }: HeldActivity<Draft>,
  list: ListName,
  line: ActivityGoods,
): boolean => hasBegun(record) && linesIn(opened, list).some((each) => isSameLine(each, line));

/** The rows of a field. A locked field with a screen of its own can still be opened to look at it. */
export const rowsOf = <Part>(field: ActivityField<Part>, isLocked = false): readonly FormRow<Part>[] => {
  const rows = field.type ? [field] : (field.rows ?? []);
  if (!isLocked) return rows;
  return rows.map((row) => (row.type === 'link' ? { ...row, open: () => row.open(false) } : { ...row, locked: true }));
};

export function lineRows<Draft extends Activity>(
  table: Table<Draft>,
  held: HeldActivity<Draft>,
  list: ListName,
  line: ActivityGoods,
): FormRow<ActivityGoods>[] {
  const { fields, fixed = [], isSettled } = listIn(table, list);
  const isFixed = wasThere(held, list, line) || isSettled?.(line);
  return entriesOf(fields(line, held)).flatMap(([name, field]) => rowsOf(field, isFixed && fixed.includes(name)));
}

/** The texts of an activity's forms, with its goods line by line. */
export function activityFacts<Draft extends Activity>(table: Table<Draft>, record: Draft): [string, string][] {
  const held = { record, opened: record };
  return [
    ...formFacts(
      record,
      entriesOf(table.fields(held)).flatMap(([, field]) => rowsOf(field as ActivityField<Draft>)),
    ),
    ...listsOf(table).flatMap(([list]) =>
      linesIn(record, list).flatMap((line) =>
        formFacts(line, lineRows(table, held, list, line)).map(([title, value]): [string, string] => [
          `${line.product_name ?? ''} ${title}`,
          value,
        ]),
      ),
    ),
  ];
}

/** Parts the fields that are checked last from the others. */
const inTurn = <Part>(fields: Fields<Part>) => {
  const entries = entriesOf(fields);
  return [
    entries.filter(([, { isCheckedLast }]) => !isCheckedLast),
    entries.filter(([, { isCheckedLast }]) => isCheckedLast),
  ] as const;
};

/** A fault that stops a save. */
export interface Fault {
  text: string;
  /** The field or the list of goods with the fault. */
  at: string;
}

/** Returns the first fault that the user can still mend. */
export async function faultIn<Draft extends Activity>(
  table: Table<Draft>,
  held: HeldActivity<Draft>,
): Promise<Fault | undefined> {
  const { record } = held;
  const [first, last] = inTurn(table.fields(held)).map((fields) =>
    fields.filter(([, { isOpen }]) => isOpen || !isRunning(record)).map(([at, { check }]) => ({ at, check })),
  );
  const ofGoods = listsOf(table).flatMap(([list, { fields, fixed = [], check: checkAll }]) => [
    { at: list, check: () => checkAll?.(record) },
    ...linesIn(record, list).flatMap((line) =>
      inTurn(fields(line, held))
        .flat()
        .filter(([name]) => !fixed.includes(name) || !wasThere(held, list, line))
        .map(([, { check }]) => ({ at: list, check })),
    ),
  ]);
  for (const { at, check } of [...first!, ...ofGoods, ...last!]) {
    const text = await check?.();
    if (text) return { at, text };
  }
  return undefined;
}

/** The lines that have prices of their own. */
export const pricedLines = <Draft extends Activity>(
  table: Table<Draft>,
  held: HeldActivity<Draft>,
): readonly ActivityGoods[] =>
  listsOf(table).flatMap(([list, { fields }]) => linesIn(held.record, list).filter((line) => fields(line, held).price));

const sentOf = <Part>(record: Part, name: keyof Part, { sent }: ActivityField<Part> = {}): ActivityBody =>
  sent?.() ?? { [name]: record[name] };

/** Returns the whole activity, or the fields that can change while it runs. The mall clears fields that are missing. */
export function bodyOf<Draft extends Activity>(
  table: Table<Draft>,
  held: HeldActivity<Draft>,
  isWhole = true,
): ActivityBody {
  const { record } = held;
  // While the activity runs, changes made in this editor don't decide which fields are sent.
  const fields = entriesOf(table.fields(isWhole ? held : { record, opened: record }));
  const replaced: string[] = fields.flatMap(([name, { sent }]) => (sent ? [name] : []));
  const others = Object.entries(record).filter(([name]) => (isWhole ? !replaced.includes(name) : name === 'id'));
  const said = fields.filter(([, { isOpen, isAlwaysSent }]) => isWhole || isOpen || isAlwaysSent);
  return Object.assign(Object.fromEntries(others), ...said.map(([name, field]) => sentOf(record, name, field)));
}

/** Copies some fields of another part. Returns the same object where nothing differs. */
const withFields = <Part>(part: Part, from: Part, names: readonly string[]): Part => {
  const changed = (names as (keyof Part)[]).filter((name) => part[name] !== from[name]);
  return changed.length ? { ...part, ...Object.fromEntries(changed.map((name) => [name, from[name]])) } : part;
};

const goods = byKey(goodsKey);
const named = byKey(({ id }: Named) => id);
const scope = (moments: Moments<GoodsScope>): GoodsScope =>
  layOver(moments, { included: goods, excepted: goods, groups: named }, [['type', 'included', 'excepted', 'groups']]);

const BY_PART = {
  products: goods,
  accessory_products: goods,
  param: layOver,
  scope,
  conditions: byKey(({ id }: { id: number }) => id),
  detail_params: byKey(({ full_money, full_amount }: FullDiscountLevel) => `${full_money} ${full_amount}`),
  branches: named,
  member_levels: byValue,
  member_labels: byValue,
  marked_member_labels: byValue,
  overlap_allowances: byValue,
  pay_types: byValue,
  pick_types: byValue,
};

/** Merges the changes made here into the activity as the mall has it now. Dependent fields change together. */
export function withChanges<Draft extends Activity>(table: Table<Draft>, moments: Moments<Draft>): Draft {
  const { opened, held: record } = moments;
  const together = entriesOf(table.fields({ record, opened })).map(([name, { also = [] }]) => [name, ...also]);
  return layOver(moments, BY_PART as Parts<Draft>, together as (keyof Draft)[][]);
}

/**
 * Puts back the fields that can't change once the activity runs, as they were `before`. Goods that aren't among those
 * `opened` are new.
 */
export function asBegun<Draft extends Activity>(
  table: Table<Draft>,
  held: Draft,
  before: Draft,
  opened = before,
): Draft {
  const open = entriesOf(table.fields({ record: held, opened: before })).filter(([, { isOpen }]) => isOpen);
  const openNames = open.flatMap(([name, { also = [] }]) => [name, ...also]);
  const begun = withFields(before, held, openNames);
  const restored = listsOf(table).flatMap(([list, { fixed = [], stays }]) => {
    if (!fixed.length && !stays) return [];
    const had = linesIn(before, list).filter((line) => wasThere({ record: begun, opened }, list, line));
    const lines = linesIn(begun, list);
    const left = stays ? had.filter((line) => !lines.some((each) => isSameLine(each, line))) : [];
    const kept = lines.map((line) => withFields(line, had.find((each) => isSameLine(each, line)) ?? line, fixed));
    const isSame = !left.length && kept.every((line, index) => line === lines[index]);
    return isSame ? [] : [[list, [...kept, ...left]]];
  });
  return restored.length ? { ...begun, ...Object.fromEntries(restored) } : begun;
}

/** Treats absent, null and an empty list as equal. */
const said = (value: unknown): unknown => (Array.isArray(value) && !value.length ? null : (value ?? null));

/** Names the changed fields that can't be saved any more. */
export function lostNames<Draft extends Activity>(table: Table<Draft>, held: Draft, opened: Draft): string {
  const now = { record: held, opened };
  const before = table.fields({ record: opened, opened });
  const own = entriesOf(table.fields(now)).filter(([name, field]) => {
    const [is, was] = [sentOf(held, name, field), sentOf(opened, name, before[name])];
    return (
      !field.isOpen && Object.keys({ ...is, ...was }).some((each) => !isSameRecord(said(is[each]), said(was[each])))
    );
  });
  const ofGoods = listsOf(table).flatMap(([list, { fields, fixed = [] }]) =>
    linesIn(held, list).flatMap((line) => {
      const was = linesIn(opened, list).find((each) => isSameLine(each, line)) ?? line;
      return entriesOf(fields(line, now)).filter(
        ([name]) => fixed.includes(name) && said(line[name]) !== said(was[name]),
      );
    }),
  );
  const names = [...own, ...ofGoods].map(
    ([, field]) => field.name ?? rowsOf<never>(field as ActivityField<never>)[0]?.title,
  );
  // Several fields may share a title, which is named once.
  return [...new Set(names)].filter(Boolean).join('、');
}
