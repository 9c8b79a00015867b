import { Toast } from '#/components/overlay/Toast';
import { drawnWith, scaleSize } from '#/components/theme/sizeScale';
import { font_size_sm, whitespace_xs } from '#/components/theme/themeTokens';

export interface TableRow {
  key: string;
  /** The text of the first column. */
  name: string;
  /** Stands before the name. */
  place?: number;
  /** Called when the name is pressed. */
  onPress?: () => void;
  /** The texts of the other columns, in their order. */
  cells: readonly string[];
  /** The depth of the row in a tree. Deeper rows have a stronger colour. */
  level?: number;
  /** Whether the rows under this one are shown; absent without such rows. */
  isOpen?: boolean;
}

/** In design units. */
export interface TableSizes {
  name: number;
  cell: number;
  row: number;
  /** The text size, for tables with room for larger letters. */
  text?: number;
}

/** In points, as the table is drawn. */
export interface DrawnSizes {
  name: number;
  cell: number;
  row: number;
  /** The text size of names. */
  nameText: number;
  /** The text size of figures that have room. */
  figureText: number;
}

/**
 * Returns the sizes of a table with this `width`, which is 0 until it is known. Where not all columns fit, they become
 * a little wider or narrower, so that whole columns fill the screen: a partly hidden amount looks like another amount.
 */
export function drawnSizes({ name, cell, row, text }: TableSizes, columns: number, width: number): DrawnSizes {
  const [held, usual] = [scaleSize(name), scaleSize(cell)];
  const shown = Math.max(1, Math.round((width - held) / usual));
  const fills = width > held && columns >= shown;
  const fitted = fills ? Math.floor((width - held) / shown) : usual;
  return {
    // The rest of rounding goes to the column of names.
    name: fills ? width - fitted * shown : held,
    cell: fitted,
    row: scaleSize(row),
    nameText: scaleSize(text ?? 20),
    figureText: text ? scaleSize(text) : font_size_sm,
  };
}

/** The number of rows that are mounted together. More would delay a frame, and fewer cost too much for each row. */
export const BLOCK = 3;

/** The mounted part of a table. */
export interface MountedRows {
  rows: readonly TableRow[];
  /** The blocks of rows, by slot. A new block takes the slot of one that has left. */
  blocks: readonly number[];
  /** The columns beside the first one. */
  from: number;
  to: number;
  sizes: DrawnSizes;
  /** The text size of the figures of each column. */
  figureSizes: readonly number[];
  /** Called with the key of a pressed row that can be opened. */
  onFold?: (key: string) => void;
}

/** The rows of a block, each with its index in the table. */
export const rowsOf = (rows: readonly TableRow[], block: number): [TableRow, number][] =>
  rows.slice(block * BLOCK, (block + 1) * BLOCK).map((row, place) => [row, block * BLOCK + place]);

/** Mixes amber with white. The colour is opaque, as the first column covers cells that scroll under it. */
export const tint = (level = 0): string => {
  const strength = Math.min(level * 0.1, 1);
  const [red, green, blue] = [252, 202, 4].map((part) => Math.round(255 - (255 - part) * strength));
  return `rgb(${red}, ${green}, ${blue})`;
};

/** The width of a digit, in parts of the text size. A Chinese letter is as wide as the text is high. */
const DIGIT = 0.56;

const isWords = (text: string): boolean => /[^ -~]/.test(text);

/** The estimated width of a text, in parts of its size. */
export const textWidth = (text: string): number =>
  isWords(text) ? [...text].reduce((sum, letter) => sum + (letter <= '~' ? DIGIT : 1), 0) : text.length * DIGIT;

/** Whether a name doesn't fit. Words don't fill their lines, so two lines hold less than twice the width. */
function isCut({ name, place }: TableRow, sizes: DrawnSizes): boolean {
  const room = sizes.name - 2 * whitespace_xs - (place === undefined ? 0 : scaleSize(30) + whitespace_xs);
  return textWidth(name) * sizes.nameText > 1.7 * drawnWith(room);
}

/** Returns the action of a press on a row's name, which shows a cut name whole unless the row opens something. */
export function pressOf(row: TableRow, sizes: DrawnSizes, onFold?: (key: string) => void): (() => void) | undefined {
  const { key, name, isOpen, onPress } = row;
  if (isOpen !== undefined) return () => onFold?.(key);
  return onPress ?? (isCut(row, sizes) ? () => void Toast.info(name) : undefined);
}

/**
 * Returns the style of a text in a cell, at most `size` large. A text that doesn't fit becomes smaller, as a cut amount
 * would look like another. Words first get a second line.
 */
export function cellText(size: number, { cell, row }: DrawnSizes, text: string) {
  const [room, width] = [drawnWith(cell - 2 * whitespace_xs), textWidth(text)];
  const lines = width * size > room && isWords(text) ? 2 : 1;
  // The first of two lines may be a letter shorter.
  const fontSize = Math.min(size, (lines * room) / (width + lines - 1));
  return { fontSize, lines, lineHeight: drawnWith(row / lines) };
}

/** The text size of each column. Its figures share one size, or the largest amount would be the smallest text. */
export const figureSizesOf = (rows: readonly TableRow[], columns: number, sizes: DrawnSizes): number[] =>
  Array.from({ length: columns }, (_, column) => {
    let longest = '';
    for (const { cells } of rows) {
      const text = cells[column] ?? '';
      if (text.length > longest.length && !isWords(text)) longest = text;
    }
    return cellText(sizes.figureText, sizes, longest).fontSize;
  });
