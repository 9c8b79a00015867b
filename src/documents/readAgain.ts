import { Stopped } from '#/components/overlay/ask';
import { confirmKnowing } from '#/documents/auditQuestion';
import { withoutLive } from '#/documents/readings';
import type { DocumentCheck, Press } from '#/documents/savedKind';
import { isSameRecord, layOver, type Moments } from '#/services/documents/changes';
import { pick } from '#/services/http/pick';
import { $t } from '#/services/text/intl';

type How = Partial<Press> | undefined | void;

/**
 * The contents of a record, to compare it. Null, empty texts and empty lists count as missing fields. A `key` only
 * tells blocks apart on the screen.
 */
const said = (record: object): unknown =>
  JSON.parse(
    JSON.stringify(withoutLive(record, ['key']), (_, value) =>
      value === null || value.length === 0 ? undefined : value,
    ),
  );

/** Stops an audit where others have changed the record, so that the user sees it first. */
export const nextAfterReading = (how: How, shown: object, sent: object): { next: 'goOn' | 'stop'; says?: string } =>
  !how?.audit || isSameRecord(said(shown), said(sent))
    ? { next: 'goOn' }
    : { next: 'stop', says: $t({ defaultMessage: '单据已被修改，请核对后再审核' }) };

/** How the changes of two users are merged in one record. */
export interface Joining<Whole> {
  /** Merges the changes; field by field unless given. Also called with `held` and `now` exchanged. */
  lay?: (moments: Moments<Whole>) => Whole;
  /** The fields that users read, with their names. The user is asked about those that both have changed. */
  facts: (record: Whole) => readonly (readonly [name: string, value: string | number | undefined])[];
}

/** Sorts the entries of a text, as lists are equal in any order. */
const inAnyOrder = (text = ''): string =>
  text
    .split(/[、，,\s]/)
    .sort()
    .join();

/** Asks before changes of others are replaced, with both values. */
const mayReplace = (changes: readonly (readonly [name: string, now?: string, held?: string])[]): Promise<boolean> =>
  confirmKnowing($t({ defaultMessage: '您打开后，以下内容已在别处修改。是否以您填写的为准？' }), {
    facts: changes.map(([name, now, held]) =>
      $t(
        { defaultMessage: '{name}：现为{now}，保留您的修改则为{held}' },
        { name, now: now || '--', held: held || '--' },
      ),
    ),
  });

interface Tried<Whole> {
  /** The record that `held` was compared with to find the changes made here. */
  before: Whole;
  /** The record on the screen, and the one that was sent. */
  held: Whole;
  joined: Whole;
  /** Values that aren't asked about again: those that the user has agreed to replace, and those that were sent. */
  known: readonly string[];
}

/** The last try to save a record, by the record as it was opened. It may have been stored without a reply. */
const tries = new WeakMap<object, Tried<object>>();

/**
 * Returns the record as it was opened, with the fields that earlier tries have stored since, as these are no changes of
 * others. A field is stored where the record holds it as it was sent, or where merging the try again changes nothing.
 */
function withArrived<Whole extends object>(opened: Whole, now: Whole, lay: NonNullable<Joining<Whole>['lay']>): Whole {
  const last = tries.get(opened) as Tried<Whole> | undefined;
  if (!last) return opened;
  const { before, held, joined } = last;
  const [stored, ...sent] = [now, joined, lay({ opened: before, held, now })].map(said) as [Whole, ...Whole[]];
  const hasArrived = (name: keyof Whole) => sent.some((each) => isSameRecord(each[name], stored[name]));
  return { ...before, ...pick(held, (Object.keys(held) as (keyof Whole)[]).filter(hasArrived)) };
}

/**
 * Returns the record as it is now, with the changes made here. Where that replaces a change of others, a question first
 * names both values. Throws `Stopped` when the user declines.
 */
export async function joinChanges<Whole extends object>(
  { opened, held, now }: Moments<Whole>,
  { lay = layOver, facts }: Joining<Whole>,
): Promise<Whole> {
  const factsOf = (record: Whole): Record<string, string> =>
    Object.fromEntries(facts(record).map(([name, value]) => [name, String(value ?? '').replaceAll('\n', ' ')]));
  const before = withArrived(opened, now, lay);
  const joined = lay({ opened: before, held, now });
  const [stored, own] = [factsOf(now), factsOf(joined)];
  // Facts that both have changed come out differently when the changes are merged the other way round.
  const others = factsOf(lay({ opened: before, held: now, now: held }));
  const { known = [] } = tries.get(opened) ?? {};
  const replaced = Object.keys({ ...others, ...own }).filter(
    (name) => inAnyOrder(own[name]) !== inAnyOrder(others[name]) && !known.includes(`${name} ${stored[name]}`),
  );
  if (replaced.length && !(await mayReplace(replaced.map((name) => [name, stored[name], own[name]]))))
    throw new Stopped();
  const sent = Object.keys(own).filter((name) => own[name] !== stored[name]);
  const answered = [
    ...replaced.map((name) => `${name} ${stored[name]}`),
    ...sent.map((name) => `${name} ${own[name]}`),
  ];
  tries.set(opened, { before, held, joined, known: [...known, ...answered] });
  return joined;
}

/**
 * A check for records that others may change, too. It reads the record again and merges the changes made here into it;
 * the result is sent. A new record is sent as it is: it has no `opened`, or `read` finds nothing. When reading fails,
 * nothing is sent.
 */
export const readAgain =
  <Edited extends { record: object; opened?: object }>(
    read: (edited: Edited & { opened: NonNullable<Edited['opened']> }) => Promise<Edited['record'] | undefined>,
    joining: Joining<Edited['record']>,
  ): DocumentCheck<Edited, How> =>
  async (edited, how) => {
    const { opened, record: held } = edited;
    const now = opened && (await read({ ...edited, opened }));
    if (!now) return undefined;
    const record = await joinChanges<Edited['record']>({ opened, held, now }, joining);
    return { doc: { ...edited, record, opened: now }, ...nextAfterReading(how, held, record) };
  };
