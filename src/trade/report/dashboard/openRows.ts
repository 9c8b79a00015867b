import { useState } from 'react';
import type { TableRow } from '#/components/table/tableRow';

/** Returns the keys of the open rows, and a function that opens or closes a row. */
export function useOpenRows() {
  const [open, setOpen] = useState<ReadonlySet<string>>(new Set());
  const onFold = (key: string) =>
    setOpen((before) => new Set(before.has(key) ? [...before].filter((each) => each !== key) : [...before, key]));
  return { open, onFold };
}

/** Returns the visible rows. The children of an open row follow it, one level below. `rowOf` draws each row. */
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
