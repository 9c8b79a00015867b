import { scaleSize } from '#/components/theme/sizeScale';
import { font_size_sm, whitespace_xs } from '#/components/theme/themeTokens';

export interface TableRow {
  key: string;
  /** What the first column says. */
  name: string;
  /** Stands before the name. */
  place?: number;
  /** Called when the name is pressed. */
  onPress?: () => void;
  /** The texts of the other columns, in their order. */
  cells: readonly string[];
  /** How deep the row lies in a tree. Deeper rows have a stronger colour. */
  level?: number;
  /** Whether the rows under this one are shown; absent without such rows. */
  isOpen?: boolean;
}

/** In design units. */
export interface TableSizes {
  name: number;
  cell: number;
  row: number;
  /** Of the letters, where there is room for larger ones than usual. */
  text?: number;
}

/** So many rows come and go together: more cost a quick thumb a frame, and fewer too much for each row. */
export const BLOCK = 3;

/** What is drawn of a table. */
export interface MountedRows {
  rows: readonly TableRow[];
  /** The blocks of rows, each in its slot: a block that comes in takes the place of one that has left. */
  blocks: readonly number[];
  /** The columns beside the first one. */
  from: number;
  to: number;
  sizes: TableSizes;
  /** Those of the figures of each column. */
  figureSizes: readonly number[];
  /** Called with the key of a pressed row that can be opened. */
  onFold?: (key: string) => void;
}

/** The rows of a block, each with its index in the table. */
export const rowsOf = (rows: readonly TableRow[], block: number): [TableRow, number][] =>
  rows.slice(block * BLOCK, (block + 1) * BLOCK).map((row, place) => [row, block * BLOCK + place]);

/** Returns what a press on the name of a row does. */
export const pressOf = ({ key, isOpen, onPress }: TableRow, onFold?: (key: string) => void) =>
  isOpen === undefined ? onPress : () => onFold?.(key);

/** Mixes amber with white. The first column covers the cells that scroll under it, so its colour lets nothing through. */
export const tint = (level = 0): string => {
  const strength = Math.min(level * 0.1, 1);
  const [red, green, blue] = [252, 202, 4].map((part) => Math.round(255 - (255 - part) * strength));
  return `rgb(${red}, ${green}, ${blue})`;
};

/** The width of a digit, in parts of the text size. A Chinese letter is as wide as the text is high. */
const DIGIT = 0.56;

const isWords = (text: string): boolean => /[^ -~]/.test(text);

/** About how wide a text is, in parts of its size. */
export const textWidth = (text: string): number =>
  isWords(text) ? [...text].reduce((sum, letter) => sum + (letter <= '~' ? DIGIT : 1), 0) : text.length * DIGIT;

/** The text size of names. */
export const nameSize = ({ text = 20 }: TableSizes): number => scaleSize(text);

/** The text size of a cell, at most `size`. A text that lacks room becomes smaller: with digits cut off it would be another. */
export const cellSize = (size: number, { cell }: TableSizes, text = ''): number =>
  Math.min(size, (scaleSize(cell) - 2 * whitespace_xs) / textWidth(text));

/** The text size of each column. Its figures become smaller together, or the largest amount would look like the smallest. */
export function figureSizesOf(rows: readonly TableRow[], columns: number, sizes: TableSizes): number[] {
  const usual = sizes.text ? scaleSize(sizes.text) : font_size_sm;
  return Array.from({ length: columns }, (_, column) =>
    rows.reduce(
      (size, { cells: { [column]: text = '' } }) => (isWords(text) ? size : cellSize(size, sizes, text)),
      usual,
    ),
  );
}
