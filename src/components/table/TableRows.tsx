import { type Ref, startTransition, useImperativeHandle, useRef, useState } from 'react';
import { useSteady } from '#/components/hooks/useSteady';
import { RowBlocks } from '#/components/table/RowBlocks';
import { BLOCK, type DrawnSizes, figureSizesOf, type TableRow } from '#/components/table/tableRow';

/** The blocks and columns mounted beyond the edges of the screen. */
const SPARE = { blocks: 3, columns: 2 };

/** The number of blocks that may be late before the thumb reaches the last spare ones. */
const LATE = 2;

/** The blocks drawn before the table is measured: more than fit on a screen, and far fewer than a report has. */
const UNMEASURED = 20;

const first = (distance: number, size: number, spare: number): number =>
  Math.max(0, Math.floor(distance / size) - spare);

/** The scrolled distance. */
interface Offset {
  x?: number;
  y?: number;
}

export interface Follower {
  follow: (offset: Offset) => void;
}

interface Props {
  /** The rows follow the thumb by themselves, as drawing the whole table again would drop frames. */
  ref: Ref<Follower>;
  rows: readonly TableRow[];
  /** The number of columns beside the first one. */
  columns: number;
  sizes: DrawnSizes;
  /** The size of the whole table. */
  screen: { width: number; height: number };
  onFold?: (key: string) => void;
}

/** The rows of a table. Only the cells around the visible part are mounted. */
export function TableRows({ ref, rows, columns, sizes, screen, onFold }: Props) {
  const [start, setStart] = useState({ block: 0, column: 0 });
  const [width, height] = [sizes.cell, sizes.row * BLOCK];
  const asked = useRef(start);
  const follow = ({ x, y }: Offset) => {
    const { current: before } = asked;
    const next = {
      block: y === undefined ? before.block : first(y, height, SPARE.blocks),
      column: x === undefined ? before.column : first(x, width, SPARE.columns),
    };
    if (next.block === before.block && next.column === before.column) return;
    asked.current = next;
    // Scrolling goes first while there are spare cells ahead of the thumb, and new cells once they run out.
    const isLate = Math.abs(next.block - start.block) > LATE || Math.abs(next.column - start.column) >= SPARE.columns;
    if (isLate) setStart(next);
    else startTransition(() => setStart(next));
  };
  useImperativeHandle(ref, () => ({ follow }));
  // Drawn rows stay as they are while further rows don't change the text sizes.
  const figureSizes = useSteady(figureSizesOf(rows, columns, sizes));

  const isMeasured = screen.width > 0;
  const across = Math.ceil((screen.width - sizes.name) / width) + 1 + SPARE.columns;
  const all = Math.ceil(rows.length / BLOCK);
  const down = isMeasured ? Math.ceil(screen.height / height) + 1 + 2 * SPARE.blocks : UNMEASURED;
  // The table may have got fewer rows while its end was visible.
  const top = Math.max(0, Math.min(start.block, all - down));
  const left = Math.max(0, Math.min(start.column, columns - across));
  // A block that leaves at one end is reused at the other, which is quicker than mounting a new one. Each block keeps
  // its slot, so that none has to be moved.
  const blocks = Array.from({ length: Math.min(down, all) }, (_, slot) => slot + down * Math.ceil((top - slot) / down));
  return (
    <RowBlocks
      rows={rows}
      blocks={blocks}
      from={left}
      to={isMeasured ? left + across + Math.min(left, SPARE.columns) : columns}
      sizes={sizes}
      figureSizes={figureSizes}
      onFold={onFold}
    />
  );
}
