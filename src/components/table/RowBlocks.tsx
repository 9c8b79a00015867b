import { type CSSProperties, memo, type ReactNode, useId } from 'react';
import { Touchable } from '#/components/button/Touchable';
import {
  BLOCK,
  cellText,
  type MountedRows,
  pressOf,
  rowsOf,
  type TableRow,
  textWidth,
  tint,
} from '#/components/table/tableRow';
import { Icon } from '#/components/text/Icon';
import { scaleSize } from '#/components/theme/sizeScale';
import {
  bottom_border_color,
  font_color_dark,
  font_size,
  font_size_sm,
  grey_color,
  primary_color,
  whitespace_xs,
} from '#/components/theme/themeTokens';

interface NameProps extends Pick<MountedRows, 'sizes' | 'onFold'> {
  /** Names the cell for its row. */
  id: string;
  row: TableRow;
}

const Name = memo(function Name({ id, row, sizes, onFold }: NameProps) {
  const { name, place, level, isOpen } = row;
  const onPress = pressOf(row, sizes, onFold);
  const fontSize = sizes.nameText;
  const isLong = isOpen !== undefined || textWidth(name) * fontSize > sizes.name;
  const title = (
    <>
      {place !== undefined && <div style={looks.place}>{place}</div>}
      <div style={{ ...looks.name, fontSize, ...(isLong && looks.long), ...(row.onPress && looks.link) }}>{name}</div>
      {isOpen !== undefined && <Icon name={isOpen ? 'arrow-up' : 'arrow-down'} size={font_size} color={grey_color} />}
    </>
  );
  return (
    // biome-ignore lint/a11y/useSemanticElements: a `th` outside of a `table` has no place of its own.
    // biome-ignore lint/a11y/useFocusableInteractive: only its name is pressed.
    <div role="rowheader" id={id} style={{ ...looks.head, height: sizes.row, backgroundColor: tint(level) }}>
      {onPress ? (
        <Touchable aria-expanded={isOpen} onPress={onPress} style={press}>
          {title}
        </Touchable>
      ) : (
        title
      )}
    </div>
  );
});

interface FiguresProps extends Pick<MountedRows, 'sizes' | 'figureSizes' | 'from' | 'to'> {
  /** The id of the row's name. */
  name: string;
  row: TableRow;
  index: number;
}

const Figures = memo(function Figures({ name, row, index, sizes, figureSizes, from, to }: FiguresProps) {
  const [width, height] = [sizes.cell, sizes.row];
  const style: CSSProperties = {
    ...looks.row,
    gridAutoColumns: width,
    height,
    lineHeight: `${height}px`,
    paddingLeft: sizes.name + from * width,
    backgroundColor: tint(row.level),
  };
  return (
    // biome-ignore lint/a11y/useSemanticElements: neither has a `tr`.
    // biome-ignore lint/a11y/useFocusableInteractive: nothing happens to a row.
    <div role="row" aria-rowindex={index + 2} aria-owns={name} style={style}>
      {row.cells.slice(from, to).map((text, column) => {
        const { fontSize, lines, lineHeight } = cellText(figureSizes[from + column]!, sizes, text);
        const own = lines > 1 ? { ...looks.words, fontSize, lineHeight: `${lineHeight}px` } : { fontSize };
        return (
          // biome-ignore lint/a11y/useSemanticElements: nor has a `td`.
          <div
            key={from + column}
            role="cell"
            style={fontSize === font_size_sm && lines === 1 ? looks.figure : { ...looks.figure, ...own }}
          >
            {text}
          </div>
        );
      })}
    </div>
  );
});

/**
 * The mounted rows, as plain elements, which take a browser a third of the time of a `View`. All names lie in one
 * column that the browser keeps in place, as keeping each name separately would slow down scrolling.
 */
export function RowBlocks({ rows, blocks, sizes, figureSizes, onFold, from, to }: MountedRows) {
  const table = useId();
  const height = sizes.row;
  const inBlocks = (draw: (row: TableRow, index: number, name: string) => ReactNode) =>
    blocks.map((block, slot) => (
      <div key={slot} style={{ ...looks.block, top: block * BLOCK * height }}>
        {rowsOf(rows, block).map(([row, index]) => draw(row, index, `${table}${slot}-${index % BLOCK}`))}
      </div>
    ));
  return (
    <div style={{ position: 'relative', height: height * rows.length }}>
      {inBlocks((row, index, name) => (
        <Figures
          key={name}
          name={name}
          row={row}
          index={index}
          sizes={sizes}
          figureSizes={figureSizes}
          from={from}
          to={to}
        />
      ))}
      <div style={{ ...looks.names, width: sizes.name, height: height * rows.length }}>
        {inBlocks((row, _, name) => (
          <Name key={name} id={name} row={row} sizes={sizes} onFold={onFold} />
        ))}
      </div>
    </div>
  );
}

// The font family of `Text`.
const fontFamily = '-apple-system, BlinkMacSystemFont, "Segoe UI", Roboto, Helvetica, Arial, sans-serif';
/** The font of names. Each name sets it, as a button doesn't inherit that of its row. */
const words: CSSProperties = { fontFamily, fontSize: scaleSize(20), lineHeight: 1.4, textAlign: 'left' };
const cell: CSSProperties = { padding: `0 ${whitespace_xs}px`, borderRight: `1px solid ${bottom_border_color}` };
const line: CSSProperties = {
  // Browsers keep the picture of a block whose rows are layers, and draw only changed rows.
  position: 'relative',
  boxSizing: 'border-box',
  borderBottom: `1px solid ${bottom_border_color}`,
};
const press = { flex: 1, flexDirection: 'row', alignItems: 'center', gap: whitespace_xs, height: '100%' } as const;

const looks = {
  names: { position: 'sticky', left: 0, zIndex: 1 },
  block: { position: 'absolute', zIndex: 0, left: 0, right: 0 },
  // Styles that all figures share belong to the row, as the browser compares each figure's own styles while scrolling.
  row: {
    ...line,
    display: 'grid',
    gridAutoFlow: 'column',
    fontFamily,
    color: font_color_dark,
    fontSize: font_size_sm,
    textAlign: 'right',
    whiteSpace: 'pre',
  },
  figure: cell,
  words: { whiteSpace: 'normal', wordBreak: 'break-all' },
  head: {
    ...line,
    ...cell,
    display: 'flex',
    alignItems: 'center',
    gap: whitespace_xs,
  },
  name: { ...words, color: font_color_dark, overflowWrap: 'anywhere' },
  link: { color: primary_color },
  place: {
    ...words,
    flexShrink: 0,
    minWidth: scaleSize(30),
    textAlign: 'center',
    borderRadius: scaleSize(2),
    color: '#fff',
    backgroundColor: primary_color,
  },
  // Two lines. Shorter names don't get this style, as clipping costs time even where nothing is clipped.
  long: { overflow: 'hidden', display: '-webkit-box', WebkitBoxOrient: 'vertical', WebkitLineClamp: 2 },
} satisfies Record<string, CSSProperties>;
