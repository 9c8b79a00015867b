import { inGroupsOf } from '#/services/platform/inGroupsOf';

/** How a data block is drawn. */
export enum DataBlockType {
  Rect = 1,
  Line = 2,
  Big = 3,
}

/** The shapes of cards. A card alone in its row is a line, and cards that share a row are rectangles. */
export const Shape = { Rect: DataBlockType.Rect, Line: DataBlockType.Line } as const;
export type CardShape = (typeof Shape)[keyof typeof Shape];

type Rows<Card> = readonly (readonly Card[])[];

export interface Cell<Card> {
  card: Card;
  row: number;
  shape: CardShape;
  left: number;
  top: number;
  width: number;
  height: number;
}

/** Returns the rows without empty ones. Cards that don't fit into a row start a new one below. */
export const normalised = <Card>(rows: Rows<Card>, columns: number): Card[][] =>
  rows.flatMap((row) => inGroupsOf(columns, row));

/** Returns the positions of the cards. */
export function layOut<Card>(
  rows: Rows<Card>,
  { width, columns, heightOf }: { width: number; columns: number; heightOf: (shape: CardShape) => number },
): { cells: Cell<Card>[]; height: number } {
  const cellWidth = width / columns;
  let top = 0;
  const cells = rows.flatMap((cards, row) => {
    const shape = cards.length === 1 ? Shape.Line : Shape.Rect;
    const height = heightOf(shape);
    const placed = cards.map((card, i) => ({
      card,
      row,
      shape,
      left: i * cellWidth,
      top,
      width: cards.length === 1 ? width : cellWidth,
      height,
    }));
    top += height;
    return placed;
  });
  return { cells, height: top };
}

interface Point {
  x: number;
  y: number;
}

/**
 * Returns the rows after a card was dropped. Near the upper or lower edge of another card, within `band`, it gets a new
 * row, and so it does below all cards. Elsewhere on the card it is placed to its left or right. Beside all cards it
 * doesn't move.
 */
export function dropped<Card>(
  rows: Rows<Card>,
  { cells, height }: { cells: readonly Cell<Card>[]; height: number },
  card: Card,
  { x, y }: Point,
  band: number,
): Rows<Card> {
  const without = rows.map((row) => row.filter((each) => each !== card));
  const inserted = (at: number) => [...without.slice(0, at), [card], ...without.slice(at)];
  if (y >= height - band) return inserted(rows.length);
  const target = cells.find(
    (cell) => x >= cell.left && x < cell.left + cell.width && y >= cell.top && y < cell.top + cell.height,
  );
  if (!target) return rows;
  if (y <= target.top + band) return inserted(target.row);
  if (y >= target.top + target.height - band) return inserted(target.row + 1);
  if (target.card === card) return rows;
  const isBefore = x <= target.left + target.width / 2;
  return without.map((row, index) =>
    index === target.row
      ? row.flatMap((each) => (each !== target.card ? [each] : isBefore ? [card, each] : [each, card]))
      : row,
  );
}
