import { confirm, Stopped } from '#/components/overlay/ask';
import { mayBeStored } from '#/documents/attempt';
import { isSameReading } from '#/documents/readings';
import type { DocumentCheck } from '#/documents/savedKind';
import { goodsNamed } from '#/documents/unusual';
import { changesIn, isChanged } from '#/services/documents/changes';
import type { OrderLine } from '#/services/goods/records';
import { pick } from '#/services/http/pick';
import { $t } from '#/services/text/intl';

/** A line of goods that are received. */
export interface Countable extends OrderLine {
  /**
   * Whether the quantity was scanned, weighed or typed, even as 0. False while it is only the expected one, also with a
   * tick. Absent in lines that never expected anything, and in those of earlier versions.
   */
  isCounted?: boolean;
}

/** Lines by their keys. */
type Keyed<Line> = ReadonlyMap<string, Line>;

interface Receipt<Line> {
  /** The lines when the receipt was begun, as they are held here, and as a new receipt would have them now. */
  begun: Keyed<Line>;
  held: Keyed<Line>;
  now: Keyed<Line>;
}

interface Meaning<Line> {
  /** The fields that a line was counted against. Once they change, its count no longer holds. */
  expected: readonly (keyof Line)[];
  /**
   * The fields of a count. They stay together, also where a colleague has counted the same line. A quantity that only
   * comes from a tick gives way to a colleague's count.
   */
  count: readonly (keyof Line)[];
}

/** Returns the present lines, with what was counted and typed here. `lost` are counts that no longer hold. */
export function withCounts<Line extends Countable>(
  { begun, held, now }: Receipt<Line>,
  { expected, count }: Meaning<Line>,
): { lines: Line[]; lost: Line[] } {
  const lines = new Map(now);
  const lost: Line[] = [];
  for (const [key, line] of held) {
    const [was, is] = [begun.get(key), now.get(key)];
    if (!isChanged(was, line)) continue;
    const changes = changesIn<Line>(was ?? {}, line);
    const isCounted = count.some((field) => field in changes);
    if (!is || (isCounted && expected.some((field) => is[field] !== was?.[field]))) lost.push(line);
    else {
      const counted = isCounted && (line.isCounted !== false || !is.isCounted) ? line : is;
      lines.set(key, { ...is, ...changes, ...pick(counted, count) });
    }
  }
  return { lines: [...lines.values()], lost };
}

/** An unfinished document, with the changes of others. */
export interface LeftWork<Doc> {
  doc: Doc;
  /** Numbers of its documents that others have received or made void. */
  closed: readonly string[];
  /** Counts that no longer hold. */
  lost: readonly OrderLine[];
}

/** Asks before counts are dropped because of changes of others. Returns whether there was anything to ask about. */
async function asksAboutLoss({ closed, lost }: Omit<LeftWork<unknown>, 'doc'>): Promise<boolean> {
  const numbers = closed.join($t({ defaultMessage: '、' }));
  const changes = [
    closed.length > 0 && $t({ defaultMessage: '单据{numbers}已收货或作废，不能再收货。' }, { numbers }),
    lost.length > 0 &&
      $t({ defaultMessage: '待收数量有变化，已清点的数量不再有效：{goods}' }, { goods: goodsNamed(lost) }),
  ].filter(Boolean);
  if (!changes.length) return false;
  if (await confirm(changes.join('\n'), { ok: $t({ defaultMessage: '查看最新单据' }) })) return true;
  throw new Stopped();
}

/** Returns the document with the changes of others. Asks first where that drops counts. */
export async function takenUp<Doc>(left: LeftWork<Doc>): Promise<Doc> {
  await asksAboutLoss(left);
  return left.doc;
}

/** `showsOthersWork` for receipts, where changes of others may drop counts. */
export const showsWhatIsLeft =
  <Doc>(
    readNow: (held: Doc) => Promise<LeftWork<Doc>>,
    othersWorkIn: (doc: Doc) => unknown,
    changedByBoth: (held: Doc, now: Doc) => (string | false)[] = () => [],
  ): DocumentCheck<Doc> =>
  async (held) => {
    if (mayBeStored(held)) return true;
    const left = await readNow(held);
    // The question has named the changes.
    if (await asksAboutLoss(left)) return { doc: left.doc, next: 'stop' };
    const both = changedByBoth(held, left.doc).filter(Boolean);
    if (!both.length && isSameReading([othersWorkIn(held)], [othersWorkIn(left.doc)])) return true;
    const says = [$t({ defaultMessage: '单据已在别处修改，请核对后再提交' }), ...both].join('\n');
    return { doc: left.doc, next: 'stop', says };
  };

/**
 * A check for unfinished work on saved documents. Where others have changed these since they were read, it shows the
 * changes and sends nothing. It is skipped after a save without a reply, whose work can't be told from that of others.
 */
export const showsOthersWork = <Doc>(
  readNow: (held: Doc) => Doc | Promise<Doc>,
  othersWorkIn: (doc: Doc) => unknown,
  /** Names the changes of others that this save would replace. */
  changedByBoth?: (held: Doc, now: Doc) => (string | false)[],
): DocumentCheck<Doc> =>
  showsWhatIsLeft(async (held) => ({ doc: await readNow(held), closed: [], lost: [] }), othersWorkIn, changedByBoth);
