import { useState } from 'react';
import type { TableRow } from '#/components/table/tableRow';

/** The keys of the rows whose branches are shown. A press on a row opens or closes it. */
export function useOpenRows() {
  const [open, setOpen] = useState<ReadonlySet<string>>(new Set());
  const onFold = (key: string) =>
    setOpen((before) => new Set(before.has(key) ? [...before].filter((each) => each !== key) : [...before, key]));
  return { open, onFold };
}

/** The rows in sight: those under an open one follow it, a level below. `rowOf` draws each. */
export const rowsInSight = <Node extends { children?: readonly Node[] }>(
  nodes: readonly Node[],
  open: ReadonlySet<string>,
  rowOf: (node: Node, level: number) => TableRow & { level: number },
  level = 0,
): TableRow[] =>
  nodes.flatMap((node) => {
    const row = rowOf(node, level);
    if (!node.children?.length) return [row];
    const isOpen = open.has(row.key);
    return [{ ...row, isOpen }, ...(isOpen ? rowsInSight(node.children, open, rowOf, row.level + 1) : [])];
  });
