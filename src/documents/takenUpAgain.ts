import { confirm, Stopped } from '#/components/overlay/ask';
import { mayBeStored } from '#/documents/attempt';
import { isSameReading } from '#/documents/readings';
import type { DocumentCheck } from '#/documents/savedKind';
import type { Countable } from '#/documents/ticks';
import { goodsNamed } from '#/documents/unusual';
import { changesIn, isChanged } from '#/services/documents/changes';
import type { OrderLine } from '#/services/goods/records';
import { pick } from '#/services/http/pick';
import { $t } from '#/services/text/intl';

/** Lines by their keys. */
type Keyed<Line> = ReadonlyMap<string, Line>;

interface Receipt<Line> {
  /** Its lines as they were when it was begun, as they are held here since, and as they would begin now. */
  begun: Keyed<Line>;
  held: Keyed<Line>;
  now: Keyed<Line>;
}

interface Meaning<Line> {
  /** What a line was counted against. Where it has changed, nobody can tell what the count still stands for. */
  expected: readonly (keyof Line)[];
  /**
   * What a count consists of. It stays as a whole, also where a colleague has counted the same line. A tick says that all has
   * come unless somebody has counted it, so it gives way to a colleague's count.
   */
  count: readonly (keyof Line)[];
}

/** The lines as others have left them, with what was counted and typed here. `lost` are counts that no longer hold. */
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

/** Unfinished work as others have left it. */
export interface LeftWork<Doc> {
  doc: Doc;
  /** Documents of it that others have received or taken back. */
  closed: readonly string[];
  /** Counts that no longer hold. */
  lost: readonly OrderLine[];
}

/** Asks before counts are dropped because of what others have done. Returns whether there was something to ask about. */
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

/** The work as others have left it, unless the user would rather keep counts that no longer hold. */
export async function takenUp<Doc>(left: LeftWork<Doc>): Promise<Doc> {
  await asksAboutLoss(left);
  return left.doc;
}

/** `showsOthersWork` for receipts, whose counts may be lost by what others have done. */
export const showsWhatIsLeft =
  <Doc>(
    readNow: (held: Doc) => Promise<LeftWork<Doc>>,
    othersWorkIn: (doc: Doc) => unknown,
    changedByBoth: (held: Doc, now: Doc) => (string | false)[] = () => [],
  ): DocumentCheck<Doc> =>
  async (held) => {
    if (mayBeStored(held)) return true;
    const left = await readNow(held);
    // The question has told what has changed.
    if (await asksAboutLoss(left)) return { doc: left.doc, next: 'stop' };
    const both = changedByBoth(held, left.doc).filter(Boolean);
    if (!both.length && isSameReading([othersWorkIn(held)], [othersWorkIn(left.doc)])) return true;
    const says = [$t({ defaultMessage: '单据已在别处修改，请核对后再提交' }), ...both].join('\n');
    return { doc: left.doc, next: 'stop', says };
  };

/**
 * A check for unfinished work on saved documents: what others have made of them since they were read is shown first, and
 * stays. After a save of one's own without a reply nobody can tell whose work there is.
 */
export const showsOthersWork = <Doc>(
  readNow: (held: Doc) => Doc | Promise<Doc>,
  othersWorkIn: (doc: Doc) => unknown,
  /** Names what would be changed again by this save. */
  changedByBoth?: (held: Doc, now: Doc) => (string | false)[],
): DocumentCheck<Doc> =>
  showsWhatIsLeft(async (held) => ({ doc: await readNow(held), closed: [], lost: [] }), othersWorkIn, changedByBoth);
