import { isSameRecord } from '#/services/documents/changes';
import { lineMoney } from '#/services/documents/lineMoney';
import { startLine } from '#/services/documents/lineRules';
import type { OrderLine } from '#/services/goods/records';
import { isRecord } from '#/services/http/outbound';

/**
 * Marks that the device sets on lines that were ticked, counted or priced by hand. They aren't contents of the
 * document.
 */
const UNMARKED = { confirmed: undefined, isCounted: undefined, hasOwnPrice: undefined };

/** Returns the line with the fields that editors fill in by themselves, such as its money and empty free goods. */
function inFull(line: object): Record<string, unknown> {
  const full = startLine({ itemPresentUnit: '', ...line } as OrderLine);
  return { ...full, itemMoney: full.itemMoney ?? lineMoney(full), ...UNMARKED };
}

/** Whether two lines, or records with lines, are equal, so that there is nothing to save. */
export function isSameEntry(one: unknown, other: unknown): boolean {
  if (isSameRecord(one, other)) return true;
  if (Array.isArray(one) && Array.isArray(other))
    return one.length === other.length && one.every((each, i) => isSameEntry(each, other[i]));
  if (!isRecord(one) || !isRecord(other)) return false;
  const [was, is] = [inFull(one), inFull(other)];
  return Object.keys({ ...was, ...is }).every((name) => isSameEntry(was[name], is[name]));
}
