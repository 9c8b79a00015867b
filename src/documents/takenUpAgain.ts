import { confirm } from '#/components/overlay/ask';
import { goodsNamed } from '#/documents/unusual';
import { changesIn, isChanged } from '#/services/documents/changes';
import type { OrderLine } from '#/services/goods/records';
import { pick } from '#/services/http/pick';
import { $t } from '#/services/text/intl';

/** Lines by what tells them apart. */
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
  /** What a count consists of. It stays as a whole, also where a colleague has counted the same line. */
  count: readonly (keyof Line)[];
}

/** The lines as others have left them, with what was counted and typed here. `lost` are counts that no longer hold. */
export function withCounts<Line extends object>(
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
    else lines.set(key, { ...is, ...changes, ...(isCounted && pick(line, count)) });
  }
  return { lines: [...lines.values()], lost };
}

/** Asked before counts are dropped because others have received the goods, or have taken the orders back. */
export async function agreesToLose(closed: readonly string[], lost: readonly OrderLine[]): Promise<boolean> {
  const numbers = closed.join($t({ defaultMessage: '、' }));
  const changes = [
    closed.length > 0 && $t({ defaultMessage: '单据{numbers}已收货或作废，不能再收货。' }, { numbers }),
    lost.length > 0 &&
      $t({ defaultMessage: '待收数量有变化，已清点的数量不再有效：{goods}' }, { goods: goodsNamed(lost) }),
  ].filter(Boolean);
  return !changes.length || confirm(changes.join('\n'), { ok: $t({ defaultMessage: '继续操作' }) });
}
